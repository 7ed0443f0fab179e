/** The moment of a birth. All pages and prompts use these functions, so that their results agree. */

import {
  type CivilMoment,
  computeTrueSolarTime,
  computeTrueSolarTimeOfBirth,
  type TrueSolarTime,
} from '@/utils/calendar/trueSolarTime'
import { parseDateKey } from '@/utils/days'
import { parseNumber } from '@/utils/numbers'
import { resolveChartLongitude } from './birthFacts'
import type { UserProfile } from './userProfile'

export type Birth = Partial<Pick<UserProfile, 'birthday' | 'birthTime' | 'birthPlace' | 'residencePlace'>>

/** The clock time of a birth: noon if the time is unknown, `undefined` without a birthday. */
export function readBirthClock({ birthday, birthTime }: Birth): CivilMoment | undefined {
  const day = parseDateKey(birthday)
  // Also accepts times such as 7:5, which `parseClock` rejects.
  const [hour = 12, minute = 0] = birthTime?.includes(':') ? birthTime.split(':').map(parseNumber) : []
  return day && { ...day, hour, minute }
}

/** The true solar time at the place of birth. Near midnight, its date can differ from that of the clock time. */
export function computeSolarBirth(birth: Birth): TrueSolarTime | undefined {
  const clock = readBirthClock(birth)
  return clock && computeTrueSolarTimeOfBirth({ ...clock, longitude: resolveChartLongitude(birth) })
}

/**
 * Part of the keys under which charts are stored. Always computed without summer time and time zones, or charts of
 * earlier versions would not be found. For the time itself, see `computeSolarBirth`.
 */
export function formatSolarBirthTime(birth: Birth): string {
  const clock = readBirthClock(birth)
  return clock ? computeTrueSolarTime({ ...clock, longitude: resolveChartLongitude(birth) }).formattedTime : ''
}
