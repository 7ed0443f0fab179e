import { compareTexts } from '@/utils/lists'

type DayRecord = { dateKey: string; createdAt: string }

/** Finds a day's records, the newest first. A month of figures would otherwise read a whole diary thirty times. */
export function groupedByDay<T extends DayRecord>(read: () => readonly T[]) {
  let known: { records: readonly T[]; days: ReadonlyMap<string, readonly T[]> } | undefined
  return (dateKey: string): readonly T[] => {
    const records = read()
    if (known?.records !== records) known = { records, days: group(records) }
    return known.days.get(dateKey) ?? []
  }
}

function group<T extends DayRecord>(records: readonly T[]) {
  const days = new Map<string, T[]>()
  for (const record of records) {
    const day = days.get(record.dateKey)
    if (day) day.push(record)
    else days.set(record.dateKey, [record])
  }
  for (const day of days.values()) day.sort((one, other) => compareTexts(other.createdAt, one.createdAt))
  return days
}
