/** A month key is `YYYY-MM`, the beginning of the date keys of its days. */

import { formatDay, parseDateKey } from '@/utils/days'
import { mod } from '@/utils/numbers'

export const getMonthKey = (dateKey: string) => dateKey.slice(0, 7)

export const parseMonthKey = (monthKey: string) => parseDateKey(`${monthKey}-01`)!

export function shiftMonth(monthKey: string, by: number) {
  const { year, month } = parseMonthKey(monthKey)
  const monthIndex = year * 12 + month - 1 + by
  return getMonthKey(formatDay({ year: Math.floor(monthIndex / 12), month: mod(monthIndex, 12) + 1, day: 1 }))
}

export function countDaysInMonth(monthKey: string) {
  const { year, month } = parseMonthKey(monthKey)
  // Day 0 is the last day of the month before, and `Date` counts months from 0.
  return new Date(year, month, 0).getDate()
}
