import { expect, test } from 'vitest'
import { computePhysiologicalAge, FITNESS_ITEMS } from './fitnessAge'

/** Takes the measurements in the order of the test: balance (s), ruler drop (cm), pulse, reach (cm), push-ups. */
const measure = (values: readonly (number | null)[]) =>
  Object.fromEntries(FITNESS_ITEMS.map(({ input }, index) => [input, values[index]]))

test.each([
  [34, [30, 15, 70, 0, 20], 34, 0],
  [34, [10, 20, 80, -5, 10], 59, 25],
  [34, [9.9, 20.1, 81, -5.5, 9], 84, 50],
  // Ages are rounded, and limited to 1 to 120.
  [33.6, [30, 16, 70, 0, 20], 39, 5],
  [0, [30, 15, 70, 0, 20], 1, 0],
  [130, [30, 15, 70, 0, 20], 120, 0],
])('at the age of %s, %j gives a physiological age of %s', (age, values, physiologicalAge, totalDeltaYears) => {
  expect(computePhysiologicalAge(age, measure(values))).toMatchObject({
    physiologicalAge,
    totalDeltaYears,
    yearsOptimized: -totalDeltaYears,
  })
})

test('returns `undefined` if a measurement is missing', () => {
  expect(computePhysiologicalAge(34, measure([30, null, 70, 0, 20]))).toBeUndefined()
})
