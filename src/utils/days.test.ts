import { expect, test } from 'vitest'
import { addDays, dayOfYear, daysBetween, formatDay, fullYears, parseDateKey, parseWrittenDay } from './days'

const day = (text: string) => {
  const parsed = parseDateKey(text)
  if (!parsed) throw new Error(text)
  return parsed
}

test('parseDateKey accepts only existing dates as YYYY-MM-DD', () => {
  expect(parseDateKey('2024-02-29')).toEqual({ year: 2024, month: 2, day: 29 })
  for (const text of ['2023-02-29', '2024-13-01', '2024-1-1', '', 'tomorrow'])
    expect(parseDateKey(text)).toBeUndefined()
})

test('parseWrittenDay accepts the date formats of spreadsheets', () => {
  for (const text of ['2025-09-01', '2025-9-1', '2025/9/1', '2025.9.1', ' 2025年9月1日 '])
    expect(parseWrittenDay(text), text).toEqual({ year: 2025, month: 9, day: 1 })
  for (const text of ['2025/2/30', '9/1/2025', '2025年9月', '']) expect(parseWrittenDay(text), text).toBeUndefined()
})

test('counts calendar days correctly across summer time changes', () => {
  // China's clocks went forward on 1986-05-04 and back on 1986-09-14.
  expect(daysBetween(day('1986-05-03'), day('1986-09-15'))).toBe(135)
})

test('counts February 29 in leap years', () => {
  expect(dayOfYear(day('2024-12-31'))).toBe(366)
  expect(formatDay(addDays(day('2024-02-28'), 2))).toBe('2024-03-01')
})

test.each([
  ['1990-01-27', '2026-01-26', 35],
  ['1990-01-27', '2026-01-27', 36],
  ['2000-02-29', '2025-02-28', 24],
  ['2000-02-29', '2025-03-01', 25],
])('with the birthday %s, the age on %s is %i', (birth, today, age) => {
  expect(fullYears(day(birth), day(today))).toBe(age)
})
