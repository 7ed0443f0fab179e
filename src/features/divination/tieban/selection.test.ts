import { expect, test } from 'vitest'
import { getClauseDirections, SPECIFIC_DIRECTIONS, TIEBAN_CLAUSES } from './clauses'
import { computeDirectionWeights, computeTiebanResults } from './selection'

/** Two couplets, each with two lines of five or two of seven characters. */
const POEM = /^([^，。]{5}，[^，。]{5}。|[^，。]{7}，[^，。]{7}。){2}$/
/** One or two sentences. Between 28 and 52 characters, so that the ten clauses of a reading look alike. */
const INTERPRETATION = /^(?=.{28,52}$)[^。]+。([^。]+。)?$/

test('the 131 clauses are sorted and well-formed, and no two share a line or sentence', () => {
  const clauses = [...TIEBAN_CLAUSES]
  expect(clauses).toHaveLength(131)
  expect(clauses.map(([number]) => number)).toEqual([...TIEBAN_CLAUSES.keys()].sort())
  for (const [number, { poem, interpretation }] of clauses) {
    expect(poem, number).toMatch(POEM)
    expect(interpretation, number).toMatch(INTERPRETATION)
  }
  const sentences = clauses.flatMap(([, { poem, interpretation }]) => `${poem}${interpretation}`.match(/[^，。]+/g)!)
  // Phrases of up to four characters may repeat.
  const long = sentences.filter((sentence) => sentence.length > 4)
  expect(long.filter((sentence, index) => long.indexOf(sentence) !== index)).toEqual([])
})

test('assigns each clause to its directions, by default from its number', () => {
  const directions = [...TIEBAN_CLAUSES].flatMap(([number, clause]) => getClauseDirections(number, clause.directions))
  const count = (wanted: string) => directions.filter((direction) => direction === wanted).length
  // Other directions would change the clauses of every birth.
  expect([...SPECIFIC_DIRECTIONS, 'general'].map(count)).toEqual([18, 20, 34, 15, 19, 19, 27, 86])
  expect(getClauseDirections('6666')).toEqual(['general', 'relationship'])
  expect(getClauseDirections('x')).toEqual(['general'])
})

const at = (year: number, month: number, day: number, hour: number) => ({ year, month, day, hour, minute: 0 })

test.each([
  [at(2000, 1, 1, 12), 'family study career', '6601 6723 6752 6302 2121 6301 3737 2626 4848 4242'],
  [at(2000, 1, 3, 12), 'relationship travel family', '6502 6752 1616 3535 6101 6722 2221 6203 6665 6701'],
])('a birth at %j always gets the same directions and clauses', (moment, dominant, numbers) => {
  expect(computeDirectionWeights(moment).dominant.join(' ')).toBe(dominant)
  const results = computeTiebanResults(moment)
  expect(results.map(({ clauseNumber }) => clauseNumber).join(' ')).toBe(numbers)
})

test.each([at(1990, 1, 3, 2), at(-44, 3, 15, 12), at(19, 12, 31, 23)])(
  'a birth at %j gets three different directions and ten different clauses',
  (moment) => {
    expect(new Set(computeDirectionWeights(moment).dominant).size).toBe(3)
    expect(new Set(computeTiebanResults(moment).map(({ clauseNumber }) => clauseNumber)).size).toBe(10)
  },
)
