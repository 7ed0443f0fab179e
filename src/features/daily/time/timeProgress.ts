/** Progress of the day, week and year, and the next lunar new year. Durations are in milliseconds. */

import { getDayEvent } from '@/utils/calendar/dayEvents'
import { LunarCalendar } from '@/utils/calendar/lunarCalendar'
import { DAY_MS } from '@/utils/days'
import { clamp } from '@/utils/numbers'

const FESTIVE_MS = 3 * DAY_MS

const getMidnight = (now: Date, days = 0) => new Date(now.getFullYear(), now.getMonth(), now.getDate() + days)

/** `pct` is the share that has passed, from 0 to 1. */
function measureProgress(now: Date, start: Date, end: Date) {
  const total = end.getTime() - start.getTime()
  const elapsed = clamp(now.getTime() - start.getTime(), 0, total)
  return { elapsed, total, pct: elapsed / total }
}

/** A day on which daylight saving time begins or ends has 23 or 25 hours. */
export function getDayProgress(now: Date) {
  const progress = measureProgress(now, getMidnight(now), getMidnight(now, 1))
  return { ...progress, remaining: progress.total - progress.elapsed }
}

/** Weeks begin on Monday. */
export function getWeekProgress(now: Date) {
  const daysSinceMonday = (now.getDay() + 6) % 7
  const startOfWeek = getMidnight(now, -daysSinceMonday)
  const endOfWeek = getMidnight(now, 7 - daysSinceMonday)
  return { ...measureProgress(now, startOfWeek, endOfWeek), startOfWeek, endOfWeek }
}

export const getYearProgress = (now: Date) =>
  measureProgress(now, new Date(now.getFullYear(), 0), new Date(now.getFullYear() + 1, 0))

/** `undefined` if the lunar calendar doesn't cover the year. */
export function findNextLunarNewYear(now: Date): Date | undefined {
  for (const year of [now.getFullYear(), now.getFullYear() + 1]) {
    try {
      const { month, day } = LunarCalendar.lunarToSolar(year, 1, 1)
      const newYear = new Date(year, month - 1, day)
      if (newYear > now) return newYear
    } catch {
      return undefined
    }
  }
  return undefined
}

/** In milliseconds; 0 if the new year is unknown. */
export const getTimeUntil = (newYear: Date | undefined, now: Date) => (newYear ? newYear.getTime() - now.getTime() : 0)

const FESTIVE_DAYS = ['元旦', '除夕', '春节']

/** Whether the time shows in red and gold: at both new years, and in the three days before the lunar one. */
export function isFestive(now: Date, nextLunarNewYear: Date | undefined): boolean {
  const event = getDayEvent(now)
  if (event && FESTIVE_DAYS.includes(event.name)) return true
  const left = getTimeUntil(nextLunarNewYear, now)
  return left > 0 && left <= FESTIVE_MS
}

export const toPercent = (share: number) => `${Math.round(share * 100)}%`

export function splitDuration(ms: number) {
  const seconds = Math.max(0, Math.floor(ms / 1000))
  return {
    days: Math.floor(seconds / 86_400),
    hours: Math.floor((seconds % 86_400) / 3600),
    minutes: Math.floor((seconds % 3600) / 60),
    seconds: seconds % 60,
  }
}
