import { expect, test } from 'vitest'
import { noonOf, parseDateKey } from '@/utils/days'
import { getDietPlan } from './dietPlans'

test.each([
  ['2026-01-03', '冬季养生'],
  // The Mid-Autumn Festival has no plan of its own.
  ['2026-09-25', '秋季养生'],
  ['2026-12-22', '冬至安康'],
  ['2026-12-23', '冬季养生'],
  ['2027-02-05', '春季养生'],
  ['2027-02-06', '新春大吉'],
  ['2027-02-20', '元宵佳节'],
  ['2027-06-09', '端午安康'],
  // Also a solar term.
  ['2030-06-05', '端午安康'],
])('the plan for %s is %s', (dateKey, title) => {
  expect(getDietPlan(noonOf(parseDateKey(dateKey)!)).headerTitle).toBe(title)
})

test('the recommended foods of the Dragon Boat Festival lack the traditional realgar wine, which is poisonous', () => {
  const { foods } = getDietPlan(noonOf(parseDateKey('2027-06-09')!))
  expect(foods.filter((food) => food.includes('雄黄'))).toEqual([])
})
