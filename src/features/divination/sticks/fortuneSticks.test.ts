import { expect, test } from 'vitest'
import { FORTUNE_STICKS } from './fortuneSticks'

/** Four lines with seven characters each. */
const POEM = /^([^，。]{7}，[^，。]{7}。){2}$/
/** Two short sentences, of about the same length on all sticks. */
const EXPLANATION = /^(?=.{21,28}$)([^。]+。){2}$/

test('the ten sticks are well-formed, and no two share a line or an explanation', () => {
  expect(FORTUNE_STICKS.map(({ id }) => id)).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10])
  for (const { poem, explanation } of FORTUNE_STICKS) {
    expect(poem).toMatch(POEM)
    expect(explanation).toMatch(EXPLANATION)
  }
  const texts = FORTUNE_STICKS.flatMap(({ poem, explanation }) => [...poem.match(/[^，。]+/g)!, explanation])
  expect(new Set(texts).size).toBe(texts.length)
})
