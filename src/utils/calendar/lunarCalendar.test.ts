import { expect, test } from 'vitest'
import { addDays, daysBetween, formatDay, noonOf, parseDateKey } from '../days'
import { getDayEvent, getDayEvents, getLunarMonthDay } from './dayEvents'
import { LunarCalendar } from './lunarCalendar'

const toLunar = (key: string) => {
  const { year, month, day } = parseDateKey(key)!
  return LunarCalendar.solarToLunar(year, month, day)
}

test.each([
  ['1900-01-31', '1900年 正月初一'],
  ['2023-03-22', '2023年 闰二月初一'],
  ['2023-04-20', '2023年 三月初一'],
  ['2025-01-29', '2025年 正月初一'],
  ['2025-07-25', '2025年 闰六月初一'],
  ['2026-02-17', '2026年 正月初一'],
  ['2027-02-06', '2027年 正月初一'],
  ['2028-01-26', '2028年 正月初一'],
  ['2030-02-03', '2030年 正月初一'],
  ['2033-01-31', '2033年 正月初一'],
  ['2033-12-22', '2033年 闰冬月初一'],
  ['2034-02-19', '2034年 正月初一'],
  ['2050-01-22', '2049年 腊月廿九'],
  // Outside the table, converted by `Intl`
  ['1900-01-30', '1899年 腊月三十'],
  ['2052-09-30', '2052年 闰八月初八'],
])('%s is %s', (key, lunar) => {
  expect(toLunar(key).lunarFullStr).toBe(lunar)
})

test('converts every day of the table to a lunar date and back', () => {
  const first = parseDateKey('1900-01-31')!
  const count = daysBetween(first, parseDateKey('2050-01-22')!)
  const lost: string[] = []
  for (let index = 0; index <= count; index++) {
    const day = addDays(first, index)
    const { lunarYear, lunarMonth, lunarDay, isLeap } = LunarCalendar.solarToLunar(day.year, day.month, day.day)
    const back = LunarCalendar.lunarToSolar(lunarYear, lunarMonth, lunarDay, isLeap)
    if (formatDay(back) !== formatDay(day)) lost.push(formatDay(day))
  }
  expect(lost).toEqual([])
})

test('returns the lengths of a lunar year and its months', () => {
  const { getLeapMonth, getLeapMonthDays, getLunarMonthDays, getLunarYearDays } = LunarCalendar
  expect([getLeapMonth(2023), getLeapMonthDays(2023), getLunarMonthDays(2023, 2)]).toEqual([2, 29, 30])
  expect([getLeapMonth(2024), getLeapMonthDays(2024)]).toEqual([0, 0])
  expect([getLunarYearDays(2023), getLunarYearDays(2024)]).toEqual([384, 354])
})

test('formats a lunar date, and converts a Gregorian one to epoch milliseconds', () => {
  const { formatLunarDate, formatFullLunarDate, toUtcMs } = LunarCalendar
  const date = toLunar('2023-03-22')
  expect([formatLunarDate(date), formatFullLunarDate(date)]).toEqual(['闰二月初一', '2023年 闰二月初一'])
  expect(toUtcMs(2023, 3, 22)).toBe(Date.UTC(2023, 2, 22))
})

test('lunarToSolar uses the regular month if the year has no such leap month', () => {
  expect(LunarCalendar.lunarToSolar(2023, 2, 1, true)).toEqual({ year: 2023, month: 3, day: 22 })
  expect(LunarCalendar.lunarToSolar(2024, 2, 1, true)).toEqual(LunarCalendar.lunarToSolar(2024, 2, 1))
})

test('midnight is in the first double-hour, which starts at 23:00', () => {
  const names = [22, 23, 0, 1].map((hour) => LunarCalendar.getShichen(hour).name)
  expect(names).toEqual(['亥时', '子时', '子时', '丑时'])
})

test.each([
  ['2024-10-01', '国庆节', undefined],
  ['2024-02-10', '春节', '正月初一'],
  // The last lunar month has 30 days in one year, 29 in the next
  ['2024-02-08', undefined, undefined],
  ['2024-02-09', '除夕', '腊月三十'],
  ['2025-01-28', '除夕', '腊月廿九'],
  ['2027-02-06', '春节', '正月初一'],
  // The 5th of a leap fifth month is no festival
  ['2009-06-27', undefined, undefined],
  // A solar term, which has no lunar date
  ['2024-04-04', '清明', undefined],
])('the first event of %s is %s', (key, name, lunarDate) => {
  const event = getDayEvent(noonOf(parseDateKey(key)!))
  expect([event?.name, event?.lunarDate]).toEqual([name, lunarDate])
})

test.each([
  ['2038-02-04', ['春节', '立春']],
  ['2030-06-05', ['端午节', '芒种']],
  ['2027-08-08', ['七夕节', '立秋']],
  ['2031-10-01', ['中秋节', '国庆节']],
  // A public holiday comes before this one festival.
  ['2012-01-01', ['元旦', '腊八节']],
  ['2020-01-02', ['腊八节']],
  ['1993-01-01', ['元旦']],
  ['2024-12-24', ['平安夜']],
])('the events of %s are %j', (key, names) => {
  expect(getDayEvents(noonOf(parseDateKey(key)!)).map(({ name }) => name)).toEqual(names)
})

test('getLunarMonthDay follows the local date at any hour', () => {
  expect(getLunarMonthDay(new Date(2027, 1, 6, 0, 0))).toEqual({ month: '正月', day: '初一' })
  expect(getLunarMonthDay(new Date(2027, 1, 6, 23, 59))).toEqual({ month: '正月', day: '初一' })
})
