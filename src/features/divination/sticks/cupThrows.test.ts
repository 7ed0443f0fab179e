import { expect, test } from 'vitest'
import { type Cups, judgeCups } from './cupThrows'
import { FORTUNE_STICKS } from './fortuneSticks'

// The faces of the cups: 0 is flat, 1 convex, 2 standing.
test.each<[string, Cups[]]>([
  [
    '圣杯',
    [
      [0, 1, 1],
      [0, 0, 1],
      [1, 0, 1],
    ],
  ],
  ['笑杯', [[0, 0, 0]]],
  ['阴杯', [[1, 1, 1]]],
  [
    '立杯',
    [
      [0, 1, 2],
      [2, 2, 2],
      [1, 1, 2],
    ],
  ],
])('judges cups as %s', (verdict, throws) => expect(throws.map(judgeCups)).toEqual(throws.map(() => verdict)))

/** Two short sentences, of about the same length on all sticks. */
const EXPLANATION = /^(?=.{21,28}$)([^。]+。){2}$/

test('each of the ten sticks has a poem of four lines with seven characters, and two short sentences', () => {
  expect(FORTUNE_STICKS.map(({ id }) => id)).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10])
  const lines = FORTUNE_STICKS.flatMap(({ poem, explanation }) => {
    expect(poem).toMatch(/^([^，。]{7}，[^，。]{7}。){2}$/)
    expect(explanation).toMatch(EXPLANATION)
    return [...poem.split(/[，。]/).filter(Boolean), explanation]
  })
  // No two sticks share a line or an explanation.
  expect(new Set(lines).size).toBe(lines.length)
})
