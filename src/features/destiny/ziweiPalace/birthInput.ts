import { readBirthClock } from '@/services/profile/birthChart'
import { resolveChartLongitude } from '@/services/profile/birthFacts'
import type { UserProfile } from '@/services/profile/userProfile'
import { type CivilMoment, computeTrueSolarTimeOfBirth } from '@/utils/calendar/trueSolarTime'
import { ZiWeiCalculator } from '@/utils/calendar/ziweiCalculator'
import { clamp, readNumber } from '@/utils/numbers'

/** A birth as it can be tried out on the page: its date stays, time and longitude change. */
export type BirthInput = CivilMoment & { longitude: number; useTrueSolarTime: boolean }

const CHINA_MERIDIAN = 120

export const readBirthInput = (profile: UserProfile): BirthInput => ({
  ...readBirthClock(profile)!,
  longitude: resolveChartLongitude(profile),
  useTrueSolarTime: true,
})

/** What a time field holds: letters don't count, and too much is the most there is. */
export const readTimeField = (text: string, most: number) =>
  clamp(Number(text.normalize('NFKC').replace(/\D/g, '')), 0, most)

/** Degrees east; what is no longitude stands for that of China's clocks. */
export const readLongitudeField = (text: string) => clamp(readNumber(text) || CHINA_MERIDIAN, -180, 180)

export function castPalaces(input: BirthInput) {
  const solar = input.useTrueSolarTime ? computeTrueSolarTimeOfBirth(input) : undefined
  const { year, month, day, hour, minute } = solar ?? input
  return {
    solar,
    chart: ZiWeiCalculator.calculateZiWei(year, month, day, hour, minute),
    adviceKey: `solvane_ziwei_advice_${year}-${month}-${day}_${hour}:${minute}_${input.longitude}_v2`,
  }
}
