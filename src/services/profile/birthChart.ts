import { BaziCalculator, type BaziChart } from '@/utils/calendar/baziCalculator'
import { resolveChartLongitude } from './birthFacts'
import { type Birth, readBirthClock } from './birthMoment'

/** The four pillars of a birth, the same on every page and in every prompt. */
export function computePillars(birth: Birth): BaziChart | undefined {
  const clock = readBirthClock(birth)
  if (!clock) return undefined
  const { year, month, day, hour, minute } = clock
  try {
    return BaziCalculator.calculateBazi(year, month, day, hour, minute, resolveChartLongitude(birth))
  } catch {
    // A year beyond the lunar table, on a device without a Chinese calendar.
    return undefined
  }
}
