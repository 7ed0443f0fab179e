import { expect, test, vi } from 'vitest'
import { LunarCalendar } from '@/utils/calendar/lunarCalendar'
import {
  buildAlmanacCandidates,
  buildDefaultAuspiciousGuide,
  getAlmanacDay,
  listMonthCells,
  parseJumpDate,
} from './almanac'

const NEW_YEAR = new Date(2026, 0, 1, 12)

const candidates = buildAlmanacCandidates(NEW_YEAR)
const { today, week, month } = buildDefaultAuspiciousGuide(NEW_YEAR, getAlmanacDay(NEW_YEAR), candidates)

test("derives the guide's hours and summary from the score, element and date of the day", () => {
  expect(today.summary).toBe('今日平，五行偏土，宜先做“动土”，避免“结婚”。')
  expect(today.goodHours.map(({ shichen }) => shichen).join('')).toBe('巳酉丑')
  expect(today.avoidHours?.map(({ shichen }) => shichen).join('')).toBe('未亥')
})

test('highlights the best days of the week and month, then the worst', () => {
  // From Monday, December 29, to Sunday, January 4.
  expect(candidates.week.map(({ score }) => score)).toEqual([81, 58, 66, 64, 80, 56, 93])
  const listDays = (highlights: typeof week.highlights) =>
    highlights.map(({ kind, date }) => `${kind} ${date.slice('2026-'.length)}`)
  expect(listDays(week.highlights)).toEqual(['good 01-04', 'good 12-29', 'good 01-02', 'avoid 01-03', 'avoid 12-30'])
  expect(listDays(month.highlights)).toEqual([
    'good 01-04',
    'good 01-28',
    'good 01-07',
    'good 01-18',
    'good 01-21',
    'avoid 01-13',
    'avoid 01-31',
    'avoid 01-03',
  ])
})

test('the calendar shows six weeks from the Sunday before the month', () => {
  const cells = listMonthCells(2026, 1)
  expect([cells[0]?.dateKey, cells.at(-1)?.dateKey]).toEqual(['2025-12-28', '2026-02-07'])
})

const JANUARY_31 = new Date(2026, 0, 31, 12)

test('a jump from January 31 to February selects its last day', () => {
  expect(parseJumpDate(JANUARY_31, '2026', '2')).toEqual(new Date(2026, 1, 28, 12))
})

test.each([
  ['999', '1', '请输入4位年份（1900-2100）。'],
  ['2101', '1', '年份需在 1900-2100 之间。'],
  ['2026', '13', '月份需在 1-12 之间。'],
  ['2026', '', '月份需在 1-12 之间。'],
])('rejects a jump to year "%s", month "%s"', (yearText, monthText, message) => {
  expect(parseJumpDate(JANUARY_31, yearText, monthText)).toBe(message)
})

test('a day without a lunar date still has its pillars', () => {
  const convert = vi.spyOn(LunarCalendar, 'solarToLunar').mockImplementation(() => {
    throw new RangeError('The platform has no Chinese calendar')
  })
  expect(getAlmanacDay(new Date(2060, 0, 1, 12))).toMatchObject({ lunarDate: '未知', ganzhiDay: '癸酉' })
  convert.mockRestore()
})
