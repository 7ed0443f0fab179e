import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { findMeridianHour, MERIDIAN_CLOCK } from '@/services/wellness/meridianClock'
import { useClock } from '@/ui/hooks/useClock'
import {
  computeTrueSolarTime,
  getClockMeridian,
  MINUTES_PER_DEGREE,
  type TrueSolarTime,
} from '@/utils/calendar/trueSolarTime'
import { toCalendarDay } from '@/utils/days'
import { mod } from '@/utils/numbers'

/** In degrees. No time zone extends further from its meridian. */
const MAX_ZONE_DISTANCE = 60

/**
 * The true solar time at the user's home; `undefined` if its longitude is unknown. If the device is far from there, or
 * the home is only the sample person's, the clock of the device counts as the clock at home. Otherwise travellers would
 * see the advice for midnight at noon, because it is night at home.
 */
export function getSolarTimeAtHome(now: Date, profile: UserProfile): TrueSolarTime | undefined {
  const longitude = profile.residencePlace?.longitude
  if (longitude === undefined) return undefined
  const clock = { ...toCalendarDay(now), hour: now.getHours(), minute: now.getMinutes() }
  const deviceMeridian = -now.getTimezoneOffset() / MINUTES_PER_DEGREE
  const distance = Math.abs(mod(longitude - deviceMeridian + 180, 360) - 180)
  const isAtHome = distance <= MAX_ZONE_DISTANCE && withoutSamplePerson(profile).residencePlace !== undefined
  const standardLongitude = isAtHome ? deviceMeridian : getClockMeridian(clock, longitude)
  return computeTrueSolarTime({ ...clock, longitude, standardLongitude })
}

/** The index of the current double-hour in `MERIDIAN_CLOCK`. */
export function findActiveHour(now: Date, profile: UserProfile): number {
  const { hour } = getSolarTimeAtHome(now, profile) ?? { hour: now.getHours() }
  return MERIDIAN_CLOCK.indexOf(findMeridianHour(hour)!)
}

export const useActiveHour = (profile: UserProfile) => useClock((now) => findActiveHour(now, profile))
