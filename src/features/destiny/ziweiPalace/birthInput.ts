import { resolveChartLongitude } from '@/services/profile/birthFacts'
import type { BirthInput } from '@/services/profile/birthInput'
import { readBirthClock } from '@/services/profile/birthMoment'
import type { UserProfile } from '@/services/profile/userProfile'
import { computeTrueSolarTimeOfBirth } from '@/utils/calendar/trueSolarTime'
import { ZiWeiCalculator } from '@/utils/calendar/ziweiCalculator'

export const readBirthInput = (profile: UserProfile): BirthInput => ({
  ...readBirthClock(profile)!,
  longitude: resolveChartLongitude(profile),
  useTrueSolarTime: true,
})

export function castPalaces(input: BirthInput) {
  const solar = input.useTrueSolarTime ? computeTrueSolarTimeOfBirth(input) : undefined
  const { year, month, day, hour, minute } = solar ?? input
  return {
    solar,
    chart: ZiWeiCalculator.calculateZiWei(year, month, day, hour, minute),
    adviceKey: `solvane_ziwei_advice_${year}-${month}-${day}_${hour}:${minute}_${input.longitude}_v2`,
  }
}
