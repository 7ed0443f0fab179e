import { addDays, formatDay, noonOf, parseDateKey } from '@/utils/days'
import type { Habit } from './habitStore'

/** Months are named YYYY-MM, as their date keys begin. */

const firstDay = (month: string) => parseDateKey(`${month}-01`)!

export function moveMonth(month: string, step: -1 | 1): string {
  const first = firstDay(month)
  return formatDay(addDays(first, step < 0 ? -1 : 31)).slice(0, 7)
}

/** How many days a month has, and on which day of the week (0 is Sunday) it begins. */
export function getMonthShape(month: string) {
  const first = firstDay(month)
  return { length: new Date(first.year, first.month, 0).getDate(), firstWeekday: noonOf(first).getDay() }
}

/** The days of a month on which a habit was done. */
export const getDaysDone = ({ completionDates }: Habit, month: string): number[] =>
  completionDates.filter((date) => date.startsWith(`${month}-`)).map((date) => Number(date.slice(-2)))

/** The week that holds a day, from its Saturday back to its Sunday. */
export function getWeekDates(dateKey: string): string[] {
  const day = parseDateKey(dateKey)!
  const saturday = addDays(day, 6 - noonOf(day).getDay())
  return Array.from({ length: 7 }, (_, index) => formatDay(addDays(saturday, -index)))
}
