/** Computes when a repeating to-do is due. Dates are date keys, which can be compared as strings. */

import { addDays, type CalendarDay, dayNumber, formatDay, noonOf, parseDateKey, WEEKDAYS } from '@/utils/days'
import { clamp, mod } from '@/utils/numbers'
import type { TodoRecurrence } from './todos'

const getWeekday = (day: CalendarDay) => noonOf(day).getDay()
const startOfNextMonth = ({ year, month }: CalendarDay): CalendarDay =>
  month === 12 ? { year: year + 1, month: 1, day: 1 } : { year, month: month + 1, day: 1 }

/** The nth weekday of a month, such as its second Monday, or the last one if there are fewer. */
export function resolveMonthlyDate(year: number, month: number, nth: number, weekday: number): string {
  const first = { year, month, day: 1 }
  const daysToFirstMatch = mod(weekday - getWeekday(first), 7)
  const day = addDays(first, daysToFirstMatch + (Math.max(1, nth) - 1) * 7)
  const last = addDays(startOfNextMonth(first), -1)
  if (dayNumber(day) <= dayNumber(last)) return formatDay(day)
  return formatDay(addDays(last, -mod(getWeekday(last) - weekday, 7)))
}

/**
 * The occurrence in the month of `date`. Only imported rules have no nth weekday. These can begin on any day, and then
 * repeat on the 1st, which `findNext` passes as `date`. For another date, the result is `date` itself or, without
 * `monthly`, the first day of the month with the same weekday.
 */
function getMonthlyOccurrence(date: CalendarDay, { monthly }: TodoRecurrence): string {
  if (monthly && monthly.mode !== 'nthWeekday') return formatDay(date)
  return resolveMonthlyDate(date.year, date.month, monthly?.nth ?? 1, monthly?.weekday ?? getWeekday(date))
}

/** The first date from `from` on that is one of the rule's weekdays; `undefined` if it has none. */
function findWeekday(from: CalendarDay, { daysOfWeek = [] }: TodoRecurrence): string | undefined {
  const daysAhead = daysOfWeek
    .filter((weekday) => WEEKDAYS[weekday])
    .map((weekday) => mod(weekday - getWeekday(from), 7))
  return daysAhead.length > 0 ? formatDay(addDays(from, Math.min(...daysAhead))) : undefined
}

/** The next occurrence after a date; `undefined` if the repetition has ended. */
export function getNextOccurrence(start: string, rule: TodoRecurrence): string | undefined {
  const day = parseDateKey(start)
  if (!day) return undefined
  const next = findNext(day, rule)
  return next && isAfterEnd(next, rule) ? undefined : next
}

/** An invalid end is ignored. */
function isAfterEnd(date: string, { until }: TodoRecurrence): boolean {
  return until !== undefined && parseDateKey(until) !== undefined && date > until
}

function findNext(day: CalendarDay, rule: TodoRecurrence): string | undefined {
  if (rule.frequency === 'daily') return formatDay(addDays(day, 1))
  if (rule.frequency === 'monthly') return getMonthlyOccurrence(startOfNextMonth(day), rule)
  return rule.daysOfWeek?.length ? findWeekday(addDays(day, 1), rule) : formatDay(addDays(day, 7))
}

/** The first occurrence on a date or after it. */
export function getFirstOccurrence(start: string, rule: TodoRecurrence): string {
  const day = parseDateKey(start)
  if (!day || rule.frequency === 'daily') return start
  if (rule.frequency === 'weekly') return findWeekday(day, rule) ?? start
  const inThisMonth = getMonthlyOccurrence(day, rule)
  return inThisMonth >= start ? inThisMonth : getMonthlyOccurrence(startOfNextMonth(day), rule)
}

export function formatRecurrenceLabel({ frequency, daysOfWeek = [], monthly }: TodoRecurrence): string {
  if (frequency === 'daily') return '每天'
  if (frequency === 'monthly') {
    // Only imported rules: the form always saves an nth weekday.
    if (monthly?.mode !== 'nthWeekday') return '每月1日'
    return `每月 第${clamp(monthly.nth, 1, 5)}个周${WEEKDAYS[monthly.weekday] ?? monthly.weekday}`
  }
  const days = [...WEEKDAYS].filter((_, weekday) => daysOfWeek.includes(weekday))
  return ['每周', days.join('')].filter(Boolean).join(' ')
}
