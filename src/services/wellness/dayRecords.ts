import { compareTexts, groupBy, oncePerList } from '@/utils/lists'

type DayRecord = { dateKey: string; createdAt: string }

/** Cached, or the totals of a month would filter the whole diary thirty times. */
const groupByDay = oncePerList(<T extends DayRecord>(records: readonly T[]): ReadonlyMap<string, readonly T[]> => {
  const days = groupBy(records, ({ dateKey }) => dateKey)
  for (const day of days.values()) day.sort((a, b) => compareTexts(b.createdAt, a.createdAt))
  return days
})

/** Returns a day's records, newest first. */
export const getDayRecords = <T extends DayRecord>(records: readonly T[], dateKey: string): readonly T[] =>
  groupByDay(records).get(dateKey) ?? []
