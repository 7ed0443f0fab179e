import { BaziCalculator } from '@/utils/calendar/baziCalculator'
import type { BaziChart } from '@/utils/calendar/baziChart'
import { resolveChartLongitude } from './birthFacts'
import { type Birth, readBirthClock } from './birthMoment'

/** Computes the four pillars of a birth for all pages and prompts; `undefined` without a birthday. */
export function computePillars(birth: Birth): BaziChart | undefined {
  const clock = readBirthClock(birth)
  if (!clock) return undefined
  const { year, month, day, hour, minute } = clock
  try {
    return BaziCalculator.calculateBazi(year, month, day, hour, minute, resolveChartLongitude(birth))
  } catch {
    // The year is not in the lunar table, and this device has no Chinese calendar.
    return undefined
  }
}
