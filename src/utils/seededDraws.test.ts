import { expect, test } from 'vitest'
import { pickWeighted, SeededRandom } from './seededDraws'

// Each number is a fraction of 233,280, the modulus of the generator.
test.each([
  [0, [49_297, 165_494, 127_551]],
  [1_990_051_738, [67_955, 143_232, 221_329]],
])('the seed %i always gives the same sequence', (seed, numerators) => {
  const random = new SeededRandom(seed)
  expect(numerators.map(() => random.next())).toEqual(numerators.map((numerator) => numerator / 233_280))
})

// The weights are 1, 0.01 (for the score 0) and 3, so the items end at 0.249, 0.252 and 1.
test.each([
  [0.2, 1],
  [0.25, 0],
  [0.9999, 3],
])('with the random number %d, pickWeighted picks the score %i', (draw, score) => {
  const random = Object.assign(new SeededRandom(0), { next: () => draw })
  expect(pickWeighted([{ score: 1 }, { score: 0 }, { score: 3 }], random)).toEqual({ score })
})

test('an empty list uses up no random number', () => {
  const random = new SeededRandom(0)
  expect([pickWeighted([], random), random.seed]).toEqual([undefined, 0])
})
