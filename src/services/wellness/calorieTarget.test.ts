import { expect, test } from 'vitest'
import { readText, writeText } from '@/platform/keyValueStore'
import { compareWithTarget, getDailyCalories, saveTargetCalories, targetCalories } from './calorieTarget'

const UNKNOWN_AGE = 0

test.each([
  [17, 'male', 2200],
  [35, 'female', 1800],
  [60, 'other', 1950],
  [61, 'male', 1900],
  [61, 'other', 1700],
  [UNKNOWN_AGE, 'male', 2100],
])('recommended calories at age %s, gender %s: %s', (age, gender, calories) => {
  expect(getDailyCalories({ age, gender })).toBe(calories)
})

test('compares amounts below and above the target', () => {
  expect(compareWithTarget(210, 300)).toEqual({ percent: 70, remaining: 90, over: 0 })
  expect(compareWithTarget(2000, 1800)).toEqual({ percent: 100, remaining: 0, over: 200 })
})

test('rounds the target, limits it to a plausible range, and ignores an invalid one', async () => {
  await saveTargetCalories(7000)
  expect(targetCalories.read()?.value).toBe(6000)
  await saveTargetCalories(999.6)
  expect(JSON.parse(readText(targetCalories.key)!)).toEqual({ value: 1000, updatedAt: expect.any(Number) })
  void writeText(targetCalories.key, '{"value":"2000"}')
  expect(targetCalories.read()).toBeNull()
})
