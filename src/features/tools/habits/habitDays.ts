import { addDays, formatDay, noonOf, parseDateKey } from '@/utils/days'
import type { Habit } from './habitStore'

/** Days of the month (1 to 31) on which a habit was done. */
export const getDaysDone = ({ completionDates }: Habit, monthKey: string): number[] =>
  completionDates.filter((date) => date.startsWith(`${monthKey}-`)).map((date) => Number(date.slice(-2)))

/** Date keys of the week that contains a day. The screen shows the latest first, from Saturday to Sunday. */
export function getWeekDates(dateKey: string): string[] {
  const day = parseDateKey(dateKey)!
  const saturday = addDays(day, 6 - noonOf(day).getDay())
  return Array.from({ length: 7 }, (_, index) => formatDay(addDays(saturday, -index)))
}
