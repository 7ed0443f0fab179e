import { beforeEach, expect, test } from 'vitest'
import { readText, resetStoreForTests, storedKeys, writeText } from '@/platform/keyValueStore'
import { getDominantElement } from '@/utils/calendar/dayElement'
import { HEAVENLY_STEMS } from '@/utils/calendar/elements'
import { SimpleBaziCalculator } from '@/utils/calendar/simpleBaziCalculator'
import { getYiJiShortLabel } from './activities'
import { computeDailyFortune, computeFortuneOf } from './fortune'
import { computeDailyYiJi, getDefaultDailyYiJi, readDailyYiJiCache, writeDailyYiJiCache } from './yiJi'

const REQUEST = {
  dateKey: '2024-02-10',
  dayPillar: '甲辰',
  pillars: ['甲辰', '丙寅', '甲辰', '庚午'],
  signature: '甲辰|丙寅|甲辰',
}

beforeEach(resetStoreForTests)

test("activities depend on the pillars, and on the user's sleep and steps", async () => {
  expect(getDefaultDailyYiJi(REQUEST)).toMatchObject({ yi: ['规划学习', '整理归档'], ji: ['冲动消费', '口舌争执'] })
  const day = await computeDailyYiJi({ ...REQUEST, physioMetrics: { sleepHours: 5.5, steps: 2000 } })
  expect(day).toEqual({
    dateKey: '2024-02-10',
    yi: ['补觉', '拉伸', '午休', '规划学习'],
    ji: ['暴饮暴食', '高强度运动', '冲动消费', '长途驾驶'],
    meta: { dominantElement: '木', dayStemElement: '木', signature: '甲辰|丙寅|甲辰', source: 'computed' },
  })
})

test('if two elements are equally strong, the first of 木火土金水 dominates; invalid pillars are ignored', () => {
  expect(getDominantElement(['庚申', '丙午'], '水')).toBe('火')
  expect(getDominantElement(['??', ''], '水')).toBe('水')
})

test.each([
  ['做决定', '决策'],
  ['新鲜事物', '新鲜'],
  [' ', ''],
])('the activity "%s" is shortened to "%s"', (activity, label) => {
  expect(getYiJiShortLabel(activity)).toBe(label)
})

test('caches the activities of one day, and ignores cached ones that are invalid or of another date', () => {
  const day = getDefaultDailyYiJi(REQUEST)
  writeDailyYiJiCache(day)
  expect(readDailyYiJiCache('2024-02-10')).toEqual({ ...day, meta: { ...day.meta, source: 'cache' } })

  writeDailyYiJiCache({ ...day, dateKey: '2024-02-11' })
  expect(storedKeys()).toEqual(['dailyYiji_v2:2024-02-11'])

  void writeText('dailyYiji_v2:2024-02-12', readText('dailyYiji_v2:2024-02-11')!)
  void writeText('dailyYiji_v2:2024-02-13', '{"dateKey":"2024-02-13","yi":[]}')
  expect([readDailyYiJiCache('2024-02-12'), readDailyYiJiCache('2024-02-13')]).toEqual([undefined, undefined])
})

test('the fortune uses the day of birth in solar time, and 戊 without a birthday', () => {
  const describe = (city: string, longitude: number) =>
    computeFortuneOf({ birthday: '1985-07-01', birthTime: '00:30', birthPlace: { city, longitude } }).description
  expect(describe('上海', 121.5)).toContain('对辛命人')
  // In Ürümqi, it was still the evening of the day before.
  expect(describe('乌鲁木齐', 87.6)).toContain('对庚命人')
  expect(computeFortuneOf({ birthday: '' }).description).toContain('对戊命人')
})

test('fortune scores depend on the date and the birth stem, and stay within their limits', () => {
  const { stem: birthStem } = SimpleBaziCalculator.calculateBazi(1990, 1, 27, 8).details.day
  const scores = (date: Date, stem = birthStem) => {
    const fortune = computeDailyFortune({ details: { day: { stem } } }, date)
    const { overallScore, loveScore, workScore, careerScore, healthScore, wealthScore } = fortune
    return [overallScore, loveScore, workScore, careerScore, healthScore, wealthScore]
  }
  // Computed independently of the application.
  expect(scores(new Date(2026, 11, 23, 23, 59))).toEqual([72, 69, 80, 82, 61, 78])
  expect(scores(new Date(2024, 1, 10), '己')).toEqual([60, 58, 65, 57, 60, 58])

  for (const stem of HEAVENLY_STEMS)
    for (let day = 1; day <= 366; day++) {
      const [overall, ...areas] = scores(new Date(2024, 0, day), stem) as [number, ...number[]]
      expect(overall >= 35 && overall <= 98 && Math.min(...areas) >= 30 && Math.max(...areas) <= 100).toBe(true)
    }
})
