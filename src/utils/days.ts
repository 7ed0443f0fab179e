/**
 * A day is the user's local calendar day. Count days with these functions, never by dividing milliseconds: where clocks
 * change, two days a year have 23 and 25 hours.
 */

import { twoDigits } from './numbers'

export const DAY_MS = 86_400_000
export const HOUR_MS = 3_600_000
export const MINUTE_MS = 60_000
export const SECOND_MS = 1000

export type CalendarDay = { year: number; month: number; day: number }

export const toCalendarDay = (date: Date): CalendarDay => ({
  year: date.getFullYear(),
  month: date.getMonth() + 1,
  day: date.getDate(),
})

/** Days since 1970-01-01. */
export function dayNumber({ year, month, day }: CalendarDay) {
  // Unlike `setUTCFullYear`, `Date.UTC` treats the years 0 to 99 as 1900 to 1999.
  return new Date(0).setUTCFullYear(year, month - 1, day) / DAY_MS
}

export function fromDayNumber(number: number): CalendarDay {
  const date = new Date(number * DAY_MS)
  return { year: date.getUTCFullYear(), month: date.getUTCMonth() + 1, day: date.getUTCDate() }
}

export const formatDay = ({ year, month, day }: CalendarDay) =>
  `${String(year).padStart(4, '0')}-${twoDigits(month)}-${twoDigits(day)}`

/** 20250615 for 2025-06-15; the seed of random choices that stay the same all day. */
export const toDateNumber = ({ year, month, day }: CalendarDay) => year * 10_000 + month * 100 + day

/** The local date as `YYYY-MM-DD`, the key of all records and caches of a day. */
export const getDateKey = (date: Date = new Date()) => formatDay(toCalendarDay(date))

/** Parses `YYYY-MM-DD`; `undefined` for other formats, and for dates that don't exist, such as 2025-02-30. */
export function parseDateKey(text: string | undefined): CalendarDay | undefined {
  const match = /^(\d{4})-(\d{2})-(\d{2})$/.exec(text ?? '')
  if (!match) return undefined
  const day = { year: Number(match[1]), month: Number(match[2]), day: Number(match[3]) }
  return formatDay(fromDayNumber(dayNumber(day))) === text ? day : undefined
}

const WRITTEN_DAY = /^(\d{4})[-/.年](\d{1,2})[-/.月](\d{1,2})日?$/

/** Parses the date formats of spreadsheets: 2025-9-1, 2025/09/01, 2025.9.1 or 2025年9月1日. */
export function parseWrittenDay(text: string): CalendarDay | undefined {
  const match = WRITTEN_DAY.exec(text.trim())
  return match ? parseDateKey(`${match[1]}-${match[2]!.padStart(2, '0')}-${match[3]!.padStart(2, '0')}`) : undefined
}

export const addDays = (day: CalendarDay, count: number) => fromDayNumber(dayNumber(day) + count)

/** `addDays` for a date key, which must be valid. */
export const moveDay = (dateKey: string, days: number) => formatDay(addDays(parseDateKey(dateKey)!, days))

/** The date keys of `count` consecutive days, ending with `dateKey`. */
export const getDateKeyRange = (dateKey: string, count: number) =>
  Array.from({ length: count }, (_, index) => moveDay(dateKey, index + 1 - count))

/** Negative if `to` is the earlier day. */
export const daysBetween = (from: CalendarDay, to: CalendarDay) => dayNumber(to) - dayNumber(from)

/** 1 for January 1. */
export const dayOfYear = (day: CalendarDay) => daysBetween({ year: day.year, month: 1, day: 1 }, day) + 1

/** Age in full years. In common years, someone born on February 29 turns a year older on March 1. */
export function fullYears(birth: CalendarDay, today: CalendarDay) {
  const hadBirthday = today.month > birth.month || (today.month === birth.month && today.day >= birth.day)
  return today.year - birth.year - (hadBirthday ? 0 : 1)
}

/** Local noon. Midnight may not exist on a day on which clocks change. */
export function noonOf({ year, month, day }: CalendarDay) {
  const date = new Date(year, month - 1, day, 12)
  // The constructor treats the years 0 to 99 as 1900 to 1999.
  if (year < 100) date.setFullYear(year)
  return date
}

const CLOCK = /^([01]\d|2[0-3]):([0-5]\d)$/

/** Parses `HH:MM` (24 hours). */
export function parseClock(text: string | undefined): { hour: number; minute: number } | undefined {
  const match = CLOCK.exec(text ?? '')
  return match ? { hour: Number(match[1]), minute: Number(match[2]) } : undefined
}

export const formatClock = (hour: number, minute: number) => `${twoDigits(hour)}:${twoDigits(minute)}`

/** The local time as the value of a `datetime-local` input: `YYYY-MM-DDThh:mm`. */
export const toDatetimeLocalValue = (moment: Date) =>
  `${getDateKey(moment)}T${formatClock(moment.getHours(), moment.getMinutes())}`

/** The local time for users to read: 2025/03/07 14:05. */
export const formatDateTimeZh = (moment: Date) => toDatetimeLocalValue(moment).replaceAll('-', '/').replace('T', ' ')

/** Without the year: 03/07 14:05. */
export const formatShortDateTimeZh = (moment: Date) => formatDateTimeZh(moment).slice('2025/'.length)

/** The local day of a stored time, such as 2025/3/7; empty if the text is missing or invalid. */
export function formatLocaleDate(text = '') {
  const date = new Date(text)
  return Number.isNaN(date.getTime()) ? '' : date.toLocaleDateString('zh-CN')
}

/** The characters that follow 周 or 星期, by the index that `getDay` returns. */
export const WEEKDAYS = '日一二三四五六'
