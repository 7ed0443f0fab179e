import type { WeightEntry } from '@/services/wellness/weightTrend'
import { daysBetween, moveDay, parseDateKey } from '@/utils/days'
import { roundTo } from '@/utils/numbers'

/** The entries of the last `days` days including today, and any with a future date. */
export function pickLastDays(entries: readonly WeightEntry[], days: number, today: string): WeightEntry[] {
  const first = moveDay(today, 1 - days)
  return entries.filter(({ dateKey }) => dateKey >= first)
}

/** Kilograms lost per week between the first and the last entry; negative after a gain. */
export function computeWeeklyLoss(entries: readonly WeightEntry[]): number {
  const [first, last] = [entries[0], entries.at(-1)]
  if (!first || !last || first.dateKey === last.dateKey) return 0
  const days = daysBetween(parseDateKey(first.dateKey)!, parseDateKey(last.dateKey)!)
  return roundTo(((first.weightKg - last.weightKg) / days) * 7, 1)
}
