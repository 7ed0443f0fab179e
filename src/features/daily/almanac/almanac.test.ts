import { expect, test } from 'vitest'
import {
  buildAlmanacCandidates,
  buildDefaultAuspiciousGuide,
  getAlmanacDay,
  listMonthCells,
  parseJumpDate,
} from './almanac'

const NEW_YEAR = new Date(2026, 0, 1, 12)

test('derives the guide from the score, element and date of the day', () => {
  const candidates = buildAlmanacCandidates(NEW_YEAR)
  const { today, week, month } = buildDefaultAuspiciousGuide(NEW_YEAR, getAlmanacDay(NEW_YEAR), candidates)
  expect(today.summary).toBe('今日平，五行偏土，宜先做“动土”，避免“结婚”。')
  expect(today.goodHours.map(({ shichen }) => shichen).join('')).toBe('巳酉丑')
  expect(today.avoidHours?.map(({ shichen }) => shichen).join('')).toBe('未亥')
  expect(candidates.week.map(({ score }) => score)).toEqual([81, 58, 66, 64, 80, 56, 93])
  const days = (highlights: typeof week.highlights) => highlights.map(({ date }) => Number(date.slice(8)))
  expect(days(week.highlights)).toEqual([4, 29, 2, 3, 30])
  expect(days(month.highlights)).toEqual([4, 28, 7, 18, 21, 13, 31, 3])
})

test('the calendar shows six weeks from the Sunday before the month', () => {
  const cells = listMonthCells(2026, 1)
  expect([cells[0]?.dateKey, cells.at(-1)?.dateKey]).toEqual(['2025-12-28', '2026-02-07'])
})

test.each([
  ['999', '1', '请输入4位年份（1900-2100）。'],
  ['2101', '1', '年份需在 1900-2100 之间。'],
  ['2026', '13', '月份需在 1-12 之间。'],
  ['2026', '', '月份需在 1-12 之间。'],
  ['2026', '2', new Date(2026, 1, 28, 12)],
])('validates a jump from January 31 to year "%s", month "%s"', (year, month, result) => {
  expect(parseJumpDate(new Date(2026, 0, 31, 12), year, month)).toEqual(result)
})
