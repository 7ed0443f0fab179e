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

/** One person has one moment of birth: every page and every prompt takes it from here. */

export type Birth = Partial<Pick<UserProfile, 'birthday' | 'birthTime' | 'birthPlace' | 'residencePlace'>>

/** What the clocks showed at a birth, noon where the time is unknown; nothing without a birthday. */
export function readBirthClock({ birthday, birthTime }: Birth): CivilMoment | undefined {
  const day = parseDateKey(birthday)
  const [hour = 12, minute = 0] = birthTime?.includes(':') ? birthTime.split(':').map(parseNumber) : []
  return day && { ...day, hour, minute }
}

/** What the sun showed over the place of birth, with its date, which near midnight is not that of the clocks. */
export function computeSolarBirth(birth: Birth): TrueSolarTime | undefined {
  const clock = readBirthClock(birth)
  return clock && computeTrueSolarTimeOfBirth({ ...clock, longitude: resolveChartLongitude(birth) })
}

/** The time in the keys of stored charts. It knows neither summer time nor other zones, so that it is no time to show. */
export function formatSolarBirthTime(birth: Birth): string {
  const clock = readBirthClock(birth)
  return clock ? computeTrueSolarTime({ ...clock, longitude: resolveChartLongitude(birth) }).formattedTime : ''
}
