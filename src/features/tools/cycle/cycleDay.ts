import { type PeriodRecord, RECENT_DAYS } from '@/services/wellness/periodTracker'
import { daysBetween, parseDateKey } from '@/utils/days'
import { clamp } from '@/utils/numbers'

/** 1 on the day on which the latest period began; nothing before the first. */
export function getCycleDay(records: readonly PeriodRecord[], today: string): number | undefined {
  const current = records.findLast(({ startDate }) => startDate <= today)
  return current && daysBetween(parseDateKey(current.startDate)!, parseDateKey(today)!) + 1
}

/** Whether a period must have been forgotten since: nothing can be told from the latest one any more. */
export const isOutdated = (cycleDay: number | undefined, cycleLength: number) =>
  cycleDay !== undefined && cycleDay - 1 > Math.max(RECENT_DAYS, cycleLength)

export const getCyclePercent = (cycleDay: number | undefined, cycleLength: number) =>
  cycleDay === undefined ? 0 : clamp(Math.round((cycleDay / cycleLength) * 100), 0, 100)
