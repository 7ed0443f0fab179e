import { expect, test } from 'vitest'
import { parseDateKey } from '../days'
import { BaziCalculator } from './baziCalculator'
import { getDayEvent, getLunarMonthDay } from './dayEvents'
import { LunarCalendar } from './lunarCalendar'
import { getMoonPhase, getMoonSign } from './moon'
import { SimpleBaziCalculator } from './simpleBaziCalculator'
import { getSeason, getSolarTerms } from './solarTerms'
import { computeBirthSolarTime, computeTrueSolarTime, getBirthMeridian, getEquationOfTime } from './trueSolarTime'

const toLunar = (text: string) => {
  const { year, month, day } = parseDateKey(text)!
  return LunarCalendar.solarToLunar(year, month, day)
}

// The new years and leap months of the published almanac; the platform's calendar is a day off in 2027 and 2030.
test.each([
  '1900-01-31',
  '1933-01-26',
  '1954-02-03',
  '1985-02-20',
  '2025-01-29',
  '2026-02-17',
  '2027-02-06',
  '2028-01-26',
  '2030-02-03',
  '2033-01-31',
  '2034-02-19',
])('%s is a lunar new year', (date) => {
  expect(toLunar(date)).toMatchObject({
    lunarYear: Number(date.slice(0, 4)),
    lunarMonthStr: '正月',
    lunarDayStr: '初一',
  })
})

test('leap months carry the month they follow, and convert back', () => {
  expect([2023, 2024, 2025, 2033].map(LunarCalendar.getLeapMonth)).toEqual([2, 0, 6, 11])
  expect(toLunar('2023-03-22').lunarFullStr).toBe('2023年 闰二月初一')
  expect(LunarCalendar.lunarToSolar(2023, 2, 1, true)).toEqual({ year: 2023, month: 3, day: 22 })
  expect(LunarCalendar.lunarToSolar(2024, 2, 1, true)).toEqual(LunarCalendar.lunarToSolar(2024, 2, 1))
})

test('years outside the table come from the platform', () => {
  expect(toLunar('2060-02-02')).toMatchObject({ lunarYear: 2060, lunarMonthStr: '正月', lunarDayStr: '初一' })
})

test.each([
  ['2000-01-01 12', '己卯 丙子 戊午 戊午'],
  ['2008-08-08 20', '戊子 庚申 庚辰 丙戌'],
  ['2024-02-10 12', '甲辰 丙寅 甲辰 庚午'],
  ['2024-02-02 12', '癸卯 乙丑 丙申 甲午'],
  ['1990-01-27 08', '己巳 丁丑 壬辰 甲辰'],
])('%s is %s in every calculator', (moment, pillars) => {
  const [date = '', hour] = moment.split(' ')
  const { year, month, day } = parseDateKey(date)!
  expect(SimpleBaziCalculator.calculateBazi(year, month, day, Number(hour)).pillars.join(' ')).toBe(pillars)
  expect(BaziCalculator.calculateBazi(year, month, day, Number(hour)).pillars.join(' ')).toBe(pillars)
  const almanac = LunarCalendar.getFullGanzhi(new Date(year, month - 1, day, 12))
  expect([almanac.year, almanac.month, almanac.day].join(' ')).toBe(pillars.slice(0, 8))
})

test('solar terms fall on their computed days', () => {
  const find = (year: number, name: string) => getSolarTerms(year).find((term) => term.name === name)
  expect(find(2000, '立春')).toMatchObject({ month: 2, day: 4 })
  expect(find(2021, '冬至')).toMatchObject({ month: 12, day: 21 })
  expect(find(2026, '雨水')).toMatchObject({ month: 2, day: 18 })
  expect(find(2100, '春分')).toMatchObject({ month: 3, day: 20 })
  for (const year of [1900, 1999, 2100]) expect(getSolarTerms(year)).toHaveLength(24)
})

test.each([
  [new Date(2027, 1, 5), '除夕'],
  [new Date(2027, 1, 6), '春节'],
  [new Date(2025, 0, 28), '除夕'],
  [new Date(2026, 11, 22), '冬至'],
  [new Date(2026, 11, 25), '圣诞节'],
  [new Date(2026, 11, 23), undefined],
])('%s: %s', (date, name) => {
  expect(getDayEvent(date)?.name).toBe(name)
})

test('the day is named as the almanac names it', () => {
  expect(getLunarMonthDay(new Date(2026, 11, 23))).toEqual({ month: '冬月', day: '十五' })
  expect(getSeason(new Date(2026, 11, 23))).toBe('冬')
})

test('true solar time follows the sun and the clocks of the place', () => {
  expect(getEquationOfTime(2024, 2, 11)).toBeCloseTo(-14.5, 0)
  expect(getEquationOfTime(2024, 11, 3)).toBeCloseTo(16.4, 0)
  const moment = { year: 2024, month: 1, day: 1, hour: 0, minute: 10 }
  expect(computeTrueSolarTime({ ...moment, longitude: 100 })).toMatchObject({
    year: 2023,
    month: 12,
    day: 31,
    dayShift: -1,
    formattedTime: '22:46',
  })
  // China had summer time from 1986 to 1991.
  const birth = { year: 1988, month: 7, day: 1, hour: 12, minute: 0 }
  expect([getBirthMeridian(birth, 116.4), getBirthMeridian({ ...birth, year: 1995 }, 116.4)]).toEqual([135, 120])
  expect(getBirthMeridian(birth, -74)).toBe(-75)
  expect(computeBirthSolarTime('2000-06-21', '12:00', 121.49)).toBe('12:04')
  expect(computeBirthSolarTime('2000-06-21', '9:30', 121.49)).toBeUndefined()
})

test('a birth after the solar midnight belongs to the day before', () => {
  expect(BaziCalculator.calculateBazi(2024, 2, 10, 0, 30, 90).pillars[2]).toBe('癸卯')
})

test('the moon stands where it was seen', () => {
  expect(getMoonSign(new Date('2024-04-08T18:21:00Z'))).toBe('白羊座')
  expect(getMoonSign(new Date('2025-03-14T06:55:00Z'))).toBe('处女座')
  expect(getMoonPhase(new Date('2024-04-08T18:21:00Z')).name).toBe('新月')
  expect(getMoonPhase(new Date('2025-03-14T06:55:00Z')).name).toBe('满月')
})
