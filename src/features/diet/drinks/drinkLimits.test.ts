/*
 * Checks the daily caffeine and sugar limits, what advised limits do to them, and the text that
 * assesses a day's intake. The first table derives limits from age and constitution alone. The
 * next test adds advice on top of those defaults, and the last table reads status, remainder and
 * next-day goal out of the finished text.
 */
import { expect, test } from 'vitest'
import { assessDrinkStatus, getCaffeineLimitMg, getDayLimits, getSugarLimitG } from './drinkLimits'

test.each([
  ['an empty profile', {}, 400, 25],
  ['a minor, whatever the constitution', { age: 17, bodyType: 'tebing' }, 100, 15],
  ['an adult with a constitution, ignoring spaces around it', { age: 40, bodyType: ' tebing ' }, 200, 25],
  ['an adult whose constitution is stored by its name', { age: 40, bodyType: '特禀质' }, 200, 25],
  ['an adult with damp heat', { age: 40, bodyType: 'shire' }, 250, 15],
  ['an adult with phlegm-dampness', { age: 40, bodyType: 'tanshi' }, 300, 15],
  ['an age of 0, which counts as unknown', { age: 0 }, 400, 25],
  ['an unknown constitution', { age: 40, bodyType: 'YINXU' }, 400, 25],
  ['a constitution named like an inherited property', { age: 40, bodyType: 'constructor' }, 400, 25],
])('the limits for %s', (_, drinker, caffeineMg, sugarG) => {
  expect([getCaffeineLimitMg(drinker), getSugarLimitG(drinker)]).toEqual([caffeineMg, sugarG])
})

test('the AI changes the limits of an adult within a safe range, and only lowers those of a child', () => {
  const advise = (recommendedMaxCaffeineMg: number, recommendedMaxSugarG: number) => ({
    recommendedMaxCaffeineMg,
    recommendedMaxSugarG,
  })
  const child = { age: 15 }
  // Without advice, 200 mg and 25 g. An advised limit of 0 g counts as missing.
  const sensitive = { age: 40, bodyType: 'tebing' }
  // Exactly at the adult ceiling of 400 mg and 50 g: only a higher value counts as capped.
  expect(getDayLimits(sensitive, advise(400, 50))).toEqual({ caffeineMg: 400, sugarG: 50, isCapped: false })
  expect(getDayLimits(sensitive, advise(800, 0))).toEqual({ caffeineMg: 400, sugarG: 25, isCapped: true })
  // One value above its ceiling is enough for `isCapped`: 120 g becomes 50 g, while 300 mg stays.
  expect(getDayLimits(sensitive, advise(300, 120))).toEqual({ caffeineMg: 300, sugarG: 50, isCapped: true })
  expect(getDayLimits(child, advise(800, 10))).toEqual({ caffeineMg: 100, sugarG: 10, isCapped: true })
  // The missing sugar limit falls back to the child's own 15 g, which equals the ceiling and so
  // isn't capped.
  expect(getDayLimits(child, advise(50, 0))).toEqual({ caffeineMg: 50, sugarG: 15, isCapped: false })
})

type Day = [caffeineMg: number, caffeineLimitMg: number, sugarG: number, sugarLimitG: number]

// 359 / 400 is 0.8975, just below the 0.9 where 接近上限 begins. Goals are 75 % of the limits, then
// bounded: 400 mg gives 300, cut to 150, and 15 g gives 11.25, rounded to 11.3.
test.each<[name: string, day: Day, caffeine: string, sugar: string, goal: string]>([
  [
    'less than 90 % of the limits',
    [359, 400, 0, 25],
    '尚有余量（剩余41mg额度）。',
    '摄入合理（剩余25g额度）。',
    '150mg以下，糖控制在15g',
  ],
  [
    '90 % of the limits',
    [360, 400, 22.5, 25],
    '接近上限（剩余40mg额度）。',
    '接近上限（剩余2.5g额度）。',
    '150mg以下，糖控制在15g',
  ],
  ['all of the limits', [100, 100, 15, 15], '已超标。', '已超标。', '75mg以下，糖控制在11.3g'],
  [
    'limits of 0, which count as 1 mg and 0.1 g',
    [0, 0, 0, 0],
    '尚有余量（剩余1mg额度）。',
    '摄入合理（剩余0.1g额度）。',
    '50mg以下，糖控制在0.1g',
  ],
])('assesses a day: %s', (_, day, caffeine, sugar, goal) => {
  const [caffeineMg, caffeineLimitMg, sugarG, sugarLimitG] = day
  const intake = { bodyTypeId: 'yinxu', caffeineMg, caffeineLimitMg, sugarG, sugarLimitG }
  const lines = assessDrinkStatus(intake).split('\n')
  // The form has the same lines for all values.
  expect(lines).toHaveLength(16)
  // Caffeine comes before sugar in the text, so the order of the two status lines matters here.
  expect(lines.filter((line) => line.startsWith('当前状态'))).toEqual([`当前状态：${caffeine}`, `当前状态：${sugar}`])
  expect(lines.find((line) => line.startsWith('明日小目标'))).toContain(goal)
})
