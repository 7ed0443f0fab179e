import { fallback, number, pipe, record, string, transform, union } from 'valibot'
import { storedValue } from '@/platform/storedValue'
import {
  type BodyMetrics,
  calcBodyMetricsBmi,
  getBodySize,
  OBESE_BMI,
  UNDERWEIGHT_BMI,
} from '@/services/wellness/bodyMetrics'

/** The user's own notes on their health, by field. Fields that were never saved are missing. */
export type HealthArchiveRecord = Partial<Record<string, string>>

/** Records may also contain numbers; other values count as empty. */
const ArchiveTextSchema = fallback(union([string(), pipe(number(), transform(String))]), '')

export const healthArchive = storedValue<HealthArchiveRecord>(
  'solvane_health_archive_v1',
  record(string(), ArchiveTextSchema),
  () => ({}),
)

/** Only used if the height is unknown. */
const HEAVY_KG = 80

/**
 * The health risk by weight, shown until the user enters one. Only obesity counts as a risk, not being overweight. Empty
 * if the weight is unknown, or too low.
 */
export function getWeightRisk(metrics: BodyMetrics): string {
  const { heightCm, weightKg } = getBodySize(metrics)
  if (weightKg === undefined) return ''
  const bmi = calcBodyMetricsBmi(weightKg, heightCm)
  if (bmi && bmi < UNDERWEIGHT_BMI) return ''
  const isObese = bmi ? bmi >= OBESE_BMI : weightKg > HEAVY_KG
  return isObese ? '肥胖 (高风险)' : '正常'
}
