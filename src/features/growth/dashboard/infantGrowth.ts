/** Compares the growth of a baby in its first year with the WHO standard. */

import { daysBetween, parseDateKey } from '@/utils/days'
import type { ChildProfile, GrowthRecord } from '../records/familyRecords'

type Standard = Pick<GrowthRecord, 'height_cm' | 'weight_kg'> & { month: number }

/** The medians for each gender. */
const INFANT_GROWTH_STANDARD: Record<ChildProfile['gender'], readonly Standard[]> = {
  male: [
    { month: 0, height_cm: 49.9, weight_kg: 3.3 },
    { month: 3, height_cm: 61.4, weight_kg: 6.4 },
    { month: 6, height_cm: 67.6, weight_kg: 7.9 },
    { month: 9, height_cm: 72, weight_kg: 8.9 },
    { month: 12, height_cm: 75.7, weight_kg: 9.6 },
  ],
  female: [
    { month: 0, height_cm: 49.1, weight_kg: 3.2 },
    { month: 3, height_cm: 59.8, weight_kg: 5.8 },
    { month: 6, height_cm: 65.7, weight_kg: 7.3 },
    { month: 9, height_cm: 70.1, weight_kg: 8.2 },
    { month: 12, height_cm: 74, weight_kg: 8.9 },
  ],
}

const DAYS_PER_MONTH = 30.44
/**
 * A measurement must be closer than this to the month that it is compared with. Half the interval of the standard, so
 * that no measurement is compared with two months.
 */
const MAX_DISTANCE_MONTHS = 1.5

type GrowthMonth = { standard: Standard; measured: GrowthRecord | undefined }

/** Finds the measurement closest to each month of the standard; of several on one day, the last one added. */
export function compareWithStandard({
  gender,
  birthDate,
  growthRecords,
}: Pick<ChildProfile, 'gender' | 'birthDate' | 'growthRecords'>): GrowthMonth[] {
  const birth = parseDateKey(birthDate)
  const getDistance = (month: number, { date }: GrowthRecord) => {
    const day = parseDateKey(date)
    // Without both dates, the measurement is too far from every month.
    return birth && day ? Math.abs(daysBetween(birth, day) / DAYS_PER_MONTH - month) : MAX_DISTANCE_MONTHS
  }
  const findNearest = (month: number) =>
    growthRecords
      .filter((record) => getDistance(month, record) < MAX_DISTANCE_MONTHS)
      // Measurements of the same day are in the order in which they were added. Reversed, the last one comes first.
      .toReversed()
      .toSorted((one, other) => getDistance(month, one) - getDistance(month, other))[0]
  return INFANT_GROWTH_STANDARD[gender].map((standard) => ({
    standard,
    measured: findNearest(standard.month),
  }))
}
