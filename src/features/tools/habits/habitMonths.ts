import { addDays, formatDay, noonOf, parseDateKey } from '@/utils/days'
import type { Habit } from './habitStore'

/** The days of a month on which a habit was done. */
export const getDaysDone = ({ completionDates }: Habit, month: string): number[] =>
  completionDates.filter((date) => date.startsWith(`${month}-`)).map((date) => Number(date.slice(-2)))

/** The week that holds a day, from its Saturday back to its Sunday. */
export function getWeekDates(dateKey: string): string[] {
  const day = parseDateKey(dateKey)!
  const saturday = addDays(day, 6 - noonOf(day).getDay())
  return Array.from({ length: 7 }, (_, index) => formatDay(addDays(saturday, -index)))
}
