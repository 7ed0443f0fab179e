import { type BirthInput, getSolarTime } from '@/services/profile/birthInput'
import { ZiWeiCalculator } from '@/utils/calendar/ziweiCalculator'

/** The palaces for the entered birth, and the storage key of the AI's advice on them. */
export function computePalaces(input: BirthInput) {
  const solar = getSolarTime(input)
  const { year, month, day, hour, minute } = solar ?? input
  return {
    solar,
    chart: ZiWeiCalculator.calculateZiWei(year, month, day, hour, minute),
    adviceKey: `solvane_ziwei_advice_${year}-${month}-${day}_${hour}:${minute}_${input.longitude}_v2`,
  }
}
