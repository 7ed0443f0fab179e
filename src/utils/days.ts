import { twoDigits } from './numbers'

/**
 * Calendar days. A day is the person's own calendar day, so every count runs over calendar dates and never divides
 * milliseconds of local time, which are 23 or 25 hours long twice a year in many places.
 */

export const DAY_MS = 86_400_000
export const HOUR_MS = 3_600_000
export const MINUTE_MS = 60_000

export type CalendarDay = { year: number; month: number; day: number }

export const toCalendarDay = (date: Date): CalendarDay => ({
  year: date.getFullYear(),
  month: date.getMonth() + 1,
  day: date.getDate(),
})

/** The whole days from 1970-01-01 to a calendar day. */
export function dayNumber({ year, month, day }: CalendarDay) {
  // Date.UTC reads the years 0 to 99 as 1900 to 1999, setUTCFullYear takes every year as it is.
  return new Date(0).setUTCFullYear(year, month - 1, day) / DAY_MS
}

export function fromDayNumber(number: number): CalendarDay {
  const date = new Date(number * DAY_MS)
  return { year: date.getUTCFullYear(), month: date.getUTCMonth() + 1, day: date.getUTCDate() }
}

export const formatDay = ({ year, month, day }: CalendarDay) =>
  `${String(year).padStart(4, '0')}-${twoDigits(month)}-${twoDigits(day)}`

/** 20250615 for 2025-06-15: the seed of what stays the same all day. */
export const toDateNumber = ({ year, month, day }: CalendarDay) => year * 10_000 + month * 100 + day

/** The local date `YYYY-MM-DD` that keys every record and cache of a day. */
export const getDateKey = (date: Date = new Date()) => formatDay(toCalendarDay(date))

/** Reads `YYYY-MM-DD`; a text of another form, or a day that the calendar lacks, gives nothing. */
export function parseDateKey(text: string | undefined): CalendarDay | undefined {
  const match = /^(\d{4})-(\d{2})-(\d{2})$/.exec(text ?? '')
  if (!match) return undefined
  const day = { year: Number(match[1]), month: Number(match[2]), day: Number(match[3]) }
  return formatDay(fromDayNumber(dayNumber(day))) === text ? day : undefined
}

const WRITTEN_DAY = /^(\d{4})[-/.年](\d{1,2})[-/.月](\d{1,2})日?$/

/** Reads a day as spreadsheets write it: 2025-9-1, 2025/09/01, 2025.9.1 or 2025年9月1日. */
export function parseWrittenDay(text: string): CalendarDay | undefined {
  const [year, month = '', day = ''] = WRITTEN_DAY.exec(text.trim())?.slice(1) ?? []
  return parseDateKey(`${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`)
}

export const addDays = (day: CalendarDay, count: number) => fromDayNumber(dayNumber(day) + count)

/** The same for the key of a day that exists. */
export const moveDay = (dateKey: string, days: number) => formatDay(addDays(parseDateKey(dateKey)!, days))

/** The keys of so many days, of which the given one is the last. */
export const getDateKeyRange = (dateKey: string, count: number) =>
  Array.from({ length: count }, (_, index) => moveDay(dateKey, index + 1 - count))

/** Whole days from one calendar day to another, negative when the second lies earlier. */
export const daysBetween = (from: CalendarDay, to: CalendarDay) => dayNumber(to) - dayNumber(from)

/** 1 for January 1. */
export const dayOfYear = (day: CalendarDay) => daysBetween({ year: day.year, month: 1, day: 1 }, day) + 1

/** Full years of life; someone born on February 29 turns a year older on March 1 of a common year. */
export function fullYears(birth: CalendarDay, today: CalendarDay) {
  const hadBirthday = today.month > birth.month || (today.month === birth.month && today.day >= birth.day)
  return today.year - birth.year - (hadBirthday ? 0 : 1)
}

/** Noon of a calendar day on the device's clock: the local time farthest from any change of date. */
export function noonOf({ year, month, day }: CalendarDay) {
  const date = new Date(year, month - 1, day, 12)
  if (year < 100) date.setFullYear(year)
  return date
}

const CLOCK = /^([01]\d|2[0-3]):([0-5]\d)$/

/** Reads `HH:MM` of a 24-hour clock. */
export function parseClock(text: string | undefined): { hour: number; minute: number } | undefined {
  const match = CLOCK.exec(text ?? '')
  return match ? { hour: Number(match[1]), minute: Number(match[2]) } : undefined
}

export const formatClock = (hour: number, minute: number) => `${twoDigits(hour)}:${twoDigits(minute)}`

/** A local moment as the value of a date-time field, `YYYY-MM-DDThh:mm`. */
export const toDatetimeLocalValue = (moment: Date) =>
  `${getDateKey(moment)}T${formatClock(moment.getHours(), moment.getMinutes())}`

/** The same as people read it: 2025/03/07 14:05. */
export const formatDateTimeZh = (moment: Date) => toDatetimeLocalValue(moment).replaceAll('-', '/').replace('T', ' ')

/** Without the year: 03/07 14:05. */
export const formatShortDateTimeZh = (moment: Date) => formatDateTimeZh(moment).slice(-11)

/** The days of the week as they follow 周 or 星期, in the order of `getDay`. */
export const WEEKDAYS = '日一二三四五六'
