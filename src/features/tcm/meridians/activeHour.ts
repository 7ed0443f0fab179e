import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { findMeridianHour, MERIDIAN_CLOCK } from '@/services/wellness/meridianClock'
import { useClock } from '@/ui/hooks/useClock'
import { computeTrueSolarTime, getBirthMeridian, type TrueSolarTime } from '@/utils/calendar/trueSolarTime'
import { toCalendarDay } from '@/utils/days'
import { mod } from '@/utils/numbers'

/** Further from the meridian of the device's clock than any time zone reaches. */
const FAR = 60

/**
 * The true solar time where the person lives, by the device's clock; nothing without a longitude. The clock of a device
 * far from there, or one that only knows the sample person's place, counts as a clock of that place.
 */
export function getSolarTimeAtHome(now: Date, profile: UserProfile): TrueSolarTime | undefined {
  const longitude = profile.residencePlace?.longitude
  if (longitude === undefined) return undefined
  const clock = { ...toCalendarDay(now), hour: now.getHours(), minute: now.getMinutes() }
  const deviceMeridian = -now.getTimezoneOffset() / 4
  const distance = Math.abs(mod(longitude - deviceMeridian + 180, 360) - 180)
  const isAtHome = distance <= FAR && withoutSamplePerson(profile).residencePlace !== undefined
  const standardLongitude = isAtHome ? deviceMeridian : getBirthMeridian(clock, longitude)
  return computeTrueSolarTime({ ...clock, longitude, standardLongitude })
}

/** The place of the active double-hour in `MERIDIAN_CLOCK`. */
export function findActiveHour(now: Date, profile: UserProfile): number {
  const { hour } = getSolarTimeAtHome(now, profile) ?? { hour: now.getHours() }
  return MERIDIAN_CLOCK.indexOf(findMeridianHour(hour)!)
}

export const useActiveHour = (profile: UserProfile) => useClock((now) => findActiveHour(now, profile))
