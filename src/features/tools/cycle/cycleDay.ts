import { type PeriodRecord, RECENT_DAYS } from '@/services/wellness/periodTracker'
import { daysBetween, parseDateKey } from '@/utils/days'
import { clamp } from '@/utils/numbers'

/** Counted from 1, the first day of the latest period; `undefined` before the first period. */
export function getCycleDay(records: readonly PeriodRecord[], today: string): number | undefined {
  const current = records.findLast(({ startDate }) => startDate <= today)
  return current && daysBetween(parseDateKey(current.startDate)!, parseDateKey(today)!) + 1
}

/**
 * Whether the latest period is older than `RECENT_DAYS` and a whole cycle. Later periods must then be missing, so the
 * phase is unknown.
 */
export const isOutdated = (cycleDay: number | undefined, cycleLength: number) =>
  cycleDay !== undefined && cycleDay - 1 > Math.max(RECENT_DAYS, cycleLength)

export const getCyclePercent = (cycleDay: number | undefined, cycleLength: number) =>
  cycleDay === undefined ? 0 : clamp(Math.round((cycleDay / cycleLength) * 100), 0, 100)
