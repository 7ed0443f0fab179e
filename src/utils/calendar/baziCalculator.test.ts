import { expect, test } from 'vitest'
import { BaziCalculator } from './baziCalculator'
import { LunarCalendar } from './lunarCalendar'
import { SimpleBaziCalculator } from './simpleBaziCalculator'

test.each([
  [[2000, 1, 1], '己卯 丙子 戊午 戊午', '兔'],
  [[2008, 8, 8], '戊子 庚申 庚辰 壬午', '鼠'],
  [[2024, 2, 10], '甲辰 丙寅 甲辰 庚午', '龙'],
  [[2024, 2, 2], '癸卯 乙丑 丙申 甲午', '兔'],
  // The year pillar changes at 立春, the animal only with the lunar year, on February 10
  [[2024, 2, 4], '甲辰 丙寅 戊戌 戊午', '兔'],
] as const)('without an hour, all calculators agree: %j has the pillars %s', ([year, month, day], pillars, zodiac) => {
  const quick = SimpleBaziCalculator.calculateBazi(year, month, day)
  const full = BaziCalculator.calculateBazi(year, month, day)
  const almanac = LunarCalendar.getFullGanzhi(new Date(year, month - 1, day))
  expect(quick.pillars.join(' ')).toBe(pillars)
  expect(full.pillars.join(' ')).toBe(pillars)
  expect(pillars).toContain([almanac.year, almanac.month, almanac.day].join(' '))
  const steps = [BaziCalculator.getYearPillar, BaziCalculator.getMonthPillar, BaziCalculator.getDayPillar]
  expect(pillars).toContain(steps.map((getPillar) => getPillar(year, month, day).full).join(' '))
  expect([quick.zodiac, full.zodiac]).toEqual([zodiac, zodiac])
})

test.each([
  [[1990, 1, 27, 8, 0], '己巳 丁丑 壬辰 甲辰'],
  // 立春 was at 20:40 in 2000, and at 16:27 in 2024
  [[2000, 2, 4, 10, 0], '己卯 丁丑 壬辰 乙巳'],
  [[2000, 2, 4, 20, 42], '庚辰 戊寅 壬辰 庚戌'],
  [[2024, 2, 4, 16, 0], '癸卯 乙丑 戊戌 庚申'],
  // 大雪 was at 23:16:47; the next term, 小寒, was in the next Gregorian year
  [[2024, 12, 6, 23, 15], '甲辰 乙亥 甲辰 丙子'],
  [[2024, 12, 6, 23, 18], '甲辰 丙子 甲辰 丙子'],
  [[2025, 1, 5, 10, 34], '甲辰 丁丑 甲戌 己巳'],
  // From 23:00, the hour pillar is the first of the next day, but the day pillar stays
  [[2024, 2, 10, 23, 30], '甲辰 丙寅 甲辰 丙子'],
] as const)('a birth at %j has the pillars %s', ([year, month, day, hour, minute], pillars) => {
  expect(SimpleBaziCalculator.calculateBazi(year, month, day, hour, minute).pillars.join(' ')).toBe(pillars)
  expect(BaziCalculator.calculateBazi(year, month, day, hour, minute).pillars.join(' ')).toBe(pillars)
})

test('with a longitude, the hour and day pillars follow true solar time', () => {
  const beijing = BaziCalculator.calculateBazi(2024, 2, 10, 12, 0, 116.4)
  expect(beijing.trueSolarTime).toMatchObject({ hour: 11, minute: 31, dayShift: 0 })
  expect(beijing.hour).toBe('庚午')
  expect(BaziCalculator.calculateTrueSolarTime(2024, 2, 10, 12, 0, 116.4)).toEqual(beijing.trueSolarTime)
  expect(BaziCalculator.getHourPillar(11, 0)).toEqual(beijing.details.hour)

  const west = BaziCalculator.calculateBazi(2024, 2, 10, 0, 30, 90)
  expect(west.trueSolarTime).toMatchObject({ hour: 22, minute: 15, dayShift: -1 })
  expect(west.trueSolarTime?.totalMinutes).toBeCloseTo(-104.5, 0)
  expect(west.pillars).toEqual(['甲辰', '丙寅', '癸卯', '癸亥'])
})

test('luck pillars run forwards for a man born in a yang year, backwards for a woman', () => {
  const chart = BaziCalculator.calculateBazi(2024, 2, 10)
  const [first, second] = BaziCalculator.calculateDaYun(chart, 'male')
  expect([first, second?.pillar]).toEqual([{ pillar: '丁卯', startAge: 5, endAge: 15 }, '戊辰'])
  const backwards = BaziCalculator.calculateDaYun(chart, 'female')
  expect(backwards.map(({ pillar }) => pillar).join(' ')).toBe('乙丑 甲子 癸亥 壬戌 辛酉 庚申 己未 戊午')
  expect(backwards.at(-1)?.endAge).toBe(85)
})

test('analyzeBazi weights stems, branches and hidden stems', () => {
  // 甲辰 丙寅 甲辰 庚午, calculated by hand
  const { fiveElements, elementPreference, tenGods } = BaziCalculator.analyzeBazi(
    BaziCalculator.calculateBazi(2024, 2, 10, 12),
  )
  expect(fiveElements.percentages).toEqual({ 金: 10, 木: 38, 水: 3, 火: 24, 土: 24 })
  expect(elementPreference).toMatchObject({
    dayElement: '木',
    strongest: '木',
    weakest: '水',
    useGod: '土',
    happyGods: ['土', '金'],
    avoidGods: ['木', '火'],
  })
  expect(tenGods.count).toMatchObject({ 比肩: 3.8, 食神: 1.6, 七杀: 1.5, 伤官: 0.8, 劫财: 0.6 })
})

test('lists each element to avoid only once, and no favourable ones', () => {
  const preferenceOf = (...birth: Parameters<typeof BaziCalculator.calculateBazi>) =>
    BaziCalculator.analyzeBazi(BaziCalculator.calculateBazi(...birth)).elementPreference
  // Fire would be avoided as the strongest element, but is favourable, as wood generates it.
  expect(preferenceOf(1990, 1, 15, 12)).toMatchObject({ happyGods: ['木', '火'], avoidGods: ['土'] })
  // Earth would be listed twice: as the strongest element, and as the one that wood overcomes.
  expect(preferenceOf(1990, 11, 2, 0)).toMatchObject({ happyGods: ['木', '火'], avoidGods: ['土'] })
})

test('the simple analysis calls a day element strong if stems and branches contain it three times', () => {
  const strong = SimpleBaziCalculator.analyzeBazi(SimpleBaziCalculator.calculateBazi(2024, 2, 10, 12, 0))
  expect(strong).toMatchObject({ dayMaster: '甲', strength: '强', favorableElements: ['金', '水'] })
  expect(strong.elementCounts).toEqual({ 木: 3, 火: 2, 土: 2, 金: 1, 水: 0 })
  const weak = SimpleBaziCalculator.analyzeBazi(SimpleBaziCalculator.calculateBazi(2024, 2, 2, 8, 0))
  expect(weak).toMatchObject({ dayMaster: '丙', strength: '弱', favorableElements: ['木', '火'] })
})
