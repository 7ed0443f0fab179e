import { boolean, fallback, record, string } from 'valibot'
import { readText } from '@/platform/keyValueStore'
import { saveFields, storedValue } from '@/platform/storedValue'
import { addDays, noonOf, toCalendarDay } from '@/utils/days'
import { DAILY_PRACTICE_SCHEDULE } from './practice'

export const PALACE_CHECKINS_KEY = 'solvane_36gong_checkins'

/** Whether an item was done. The keys contain the day and the item's index, as in `Sat Dec 19 2026_schedule_0`. */
export type PalaceCheckIns = Record<string, boolean>

const SEPARATOR = '_schedule_'
const getKey = (day: Date, index: number) => day.toDateString() + SEPARATOR + index

export const palaceCheckIns = storedValue<PalaceCheckIns>(
  PALACE_CHECKINS_KEY,
  record(string(), fallback(boolean(), false)),
  () => {
    // Also called if the saved text is invalid.
    if (readText(PALACE_CHECKINS_KEY)) console.error('Failed to load check-ins')
    return {}
  },
)

export const isCheckedIn = (checkIns: PalaceCheckIns, day: Date, index: number) => checkIns[getKey(day, index)] === true

/** Ticks or unticks an item. Resolves to `true` only if it is now done, and that was saved. */
export async function toggleCheckIn(day: Date, index: number): Promise<boolean> {
  const isDone = !isCheckedIn(palaceCheckIns.read(), day, index)
  const isSaved = await saveFields(palaceCheckIns, { [getKey(day, index)]: isDone })
  if (!isSaved) console.error('Failed to save check-ins')
  return isSaved && isDone
}

export const countCheckIns = (checkIns: PalaceCheckIns, day: Date) =>
  DAILY_PRACTICE_SCHEDULE.filter((_, index) => isCheckedIn(checkIns, day, index)).length

/** A longer streak is shown as a year. */
const MAX_STREAK_DAYS = 365

/** Number of consecutive days with at least one item done, up to the given day or the day before. */
export function getPracticeStreak(checkIns: PalaceCheckIns, day: Date): number {
  const keysDone = Object.keys(checkIns).filter((key) => checkIns[key])
  const daysDone = new Set(keysDone.map((key) => key.split(SEPARATOR)[0]))
  const isDone = (daysAgo: number) => daysDone.has(noonOf(addDays(toCalendarDay(day), -daysAgo)).toDateString())
  let streak = isDone(0) ? 1 : 0
  for (let daysAgo = 1; daysAgo < MAX_STREAK_DAYS && isDone(daysAgo); daysAgo++) streak++
  return streak
}
