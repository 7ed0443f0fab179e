import { boolean, fallback, record, string } from 'valibot'
import { readText } from '@/platform/keyValueStore'
import { saveFields, storedValue } from '@/platform/storedValue'
import { addDays, noonOf, toCalendarDay } from '@/utils/days'
import { DAILY_PRACTICE_SCHEDULE } from './practice'

export const PALACE_CHECKINS_KEY = 'solvane_36gong_checkins'

/** Whether an item was done. The keys contain the day and the item's index, as in `Sat Dec 19 2026_schedule_0`. */
export type PalaceCheckIns = Record<string, boolean>

const SEPARATOR = '_schedule_'
const keyOf = (day: Date, item: number) => day.toDateString() + SEPARATOR + item

export const palaceCheckIns = storedValue<PalaceCheckIns>(
  PALACE_CHECKINS_KEY,
  record(string(), fallback(boolean(), false)),
  () => {
    if (readText(PALACE_CHECKINS_KEY)) console.error('Failed to load check-ins')
    return {}
  },
)

export const isCheckedIn = (checkIns: PalaceCheckIns, day: Date, item: number) => checkIns[keyOf(day, item)] === true

/** Ticks or unticks an item. Resolves to `true` only if it is now done, and that was saved. */
export async function toggleCheckIn(day: Date, item: number): Promise<boolean> {
  const isDone = !isCheckedIn(palaceCheckIns.read(), day, item)
  const kept = await saveFields(palaceCheckIns, { [keyOf(day, item)]: isDone })
  if (!kept) console.error('Failed to save check-ins')
  return kept && isDone
}

export const countCheckIns = (checkIns: PalaceCheckIns, day: Date) =>
  DAILY_PRACTICE_SCHEDULE.filter((_, item) => isCheckedIn(checkIns, day, item)).length

const LONGEST_STREAK = 365

/** Number of consecutive days with at least one item done, up to the given day or the day before. */
export function getPracticeStreak(checkIns: PalaceCheckIns, day: Date): number {
  const keysDone = Object.keys(checkIns).filter((key) => checkIns[key])
  const daysDone = new Set(keysDone.map((key) => key.split(SEPARATOR)[0]))
  const isDone = (ago: number) => daysDone.has(noonOf(addDays(toCalendarDay(day), -ago)).toDateString())
  let ago = 1
  while (ago < LONGEST_STREAK && isDone(ago)) ago++
  return isDone(0) ? ago : ago - 1
}
