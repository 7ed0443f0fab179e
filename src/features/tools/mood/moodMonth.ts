import type { MoodEntry, MoodType } from '@/services/wellness/moodDiary'
import { formatDay, noonOf } from '@/utils/days'
import { countDaysInMonth, parseMonthKey } from '../months'
import { isMood } from './moodForm'

type MoodDay = { dateKey?: string; day?: number; mood?: MoodType }

/** The cells of a month calendar. Weeks begin on Sunday; the cells before the 1st are empty. */
export function buildMoodCalendar(monthKey: string, entries: readonly MoodEntry[]): MoodDay[] {
  const moods = new Map(entries.map(({ date, moodType }) => [date, moodType]))
  const first = parseMonthKey(monthKey)
  const days = Array.from({ length: countDaysInMonth(monthKey) }, (_, index) => {
    const dateKey = formatDay({ ...first, day: index + 1 })
    const mood = moods.get(dateKey) ?? ''
    return { dateKey, day: index + 1, mood: isMood(mood) ? mood : undefined }
  })
  const emptyCells = new Array<MoodDay>(noonOf(first).getDay()).fill({})
  return [...emptyCells, ...days]
}
