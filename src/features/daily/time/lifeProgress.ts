import type { UserProfile } from '@/services/profile/userProfile'
import { getDaysSinceBirth } from '@/utils/calendar/biorhythm'
import { clamp } from '@/utils/numbers'

const EXPECTED_LIFESPAN = 90
const DAYS_PER_YEAR = 365.2425

/** `pct` is the share of the expected lifespan, from 0 to 1. In `daysAlive`, the day of birth counts as day 1. */
export function getLifeProgress({ age, birthday }: Pick<UserProfile, 'age' | 'birthday'>, now: Date) {
  const years = Number.isFinite(age) ? age : 0
  const days = getDaysSinceBirth(birthday, now)
  const daysAlive = Math.max(0, Number.isNaN(days) ? Math.round(years * DAYS_PER_YEAR) : days + 1)
  return { pct: clamp(years / EXPECTED_LIFESPAN, 0, 1), expectedLifespan: EXPECTED_LIFESPAN, age: years, daysAlive }
}
