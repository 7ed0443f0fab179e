/** The user's body measurements, saved as they were typed. Missing ones are `undefined` or empty. */

import { fallback, type InferOutput, number, objectWithRest, optional, pipe, string, transform, union } from 'valibot'
import { storedValue } from '@/platform/storedValue'
import { roundTo } from '@/utils/numbers'
import { getAge } from '../profile/birthFacts'
import { type BirthDateAndTime, hasSampleBirth } from '../profile/samplePerson'
import type { UserProfile } from '../profile/userProfile'

/** A typed text. Records may also contain numbers; other values count as empty. */
const Entered = optional(fallback(union([string(), pipe(number(), transform(String))]), ''))

const FIELDS = {
  height: Entered,
  weight: Entered,
  /** When the weight was typed; `undefined` if it was copied from the weight diary. */
  weightUpdatedAt: Entered,
  bloodType: Entered,
  /** Copy of `bloodType`. Records of earlier versions may contain only this one. */
  blood_type: Entered,
  age: Entered,
  constitution: Entered,
  blood_pressure: Entered,
  heart_rate: Entered,
  temperature: Entered,
  waist: Entered,
  body_fat: Entered,
  fasting_glucose: Entered,
  uric_acid: Entered,
  cholesterol: Entered,
}
const BodyMetricsSchema = objectWithRest(FIELDS, Entered)
export type BodyMetrics = InferOutput<typeof BodyMetricsSchema>

export const bodyMetrics = storedValue<BodyMetrics>('user_body_metrics', BodyMetricsSchema, () => ({}))

export const BLOOD_TYPES = ['A型', 'B型', 'AB型', 'O型', '其他']

/** The blood type in the body metrics, or else the one in the profile. */
export const getBloodType = ({ bloodType, blood_type }: BodyMetrics, profile: { bloodType?: string } = {}): string =>
  bloodType || blood_type || profile.bloodType || ''

/** `undefined` if the birthday is invalid, or still that of the sample person. */
export const getAgeByBirthday = (birth: BirthDateAndTime): number | undefined =>
  hasSampleBirth(birth) ? undefined : getAge(birth.birthday)

/** Whether the physiological age is the user's own. Without a fitness test, it equals the age, and needs a birthday. */
export const isPhysiologicalAgeKnown = (profile: BirthDateAndTime & Pick<UserProfile, 'age' | 'physiologicalAge'>) =>
  profile.physiologicalAge !== profile.age || getAgeByBirthday(profile) !== undefined

/** The age in the body metrics, or else the one computed from the birthday; an empty string if both are missing. */
export const getBodyAge = ({ age }: BodyMetrics, birth: BirthDateAndTime): string =>
  age || String(getAgeByBirthday(birth) ?? '')

const LEADING_NUMBER = /^\s*([+-]?(?:\d+[.,]?\d*|[.,]\d+))/

/**
 * Parses the number at the start of a typed text. Accepts full-width digits, as Chinese keyboards can type them, and
 * decimal commas, which the number pads of many countries have instead of a point.
 */
export function readMeasure(text = ''): number | undefined {
  const digits = LEADING_NUMBER.exec(text.normalize('NFKC'))?.[1]
  return digits === undefined ? undefined : Number(digits.replace(',', '.'))
}

/** Parses a blood pressure such as 120/80. The text is invalid unless this returns exactly two numbers. */
export const readBloodPressure = (text: string) => text.normalize('NFKC').split('/').map(readMeasure)

/** Values beyond these are typing errors. */
export type Bounds = readonly [lowest: number, highest: number]
export const HEIGHT_CM: Bounds = [50, 250]
export const WEIGHT_KG: Bounds = [20, 300]
/** In mmHg; for both values. */
export const PRESSURE: Bounds = [20, 300]
/** Beats per minute. */
export const PULSE: Bounds = [20, 300]

export const isWithin = (value: number | undefined, [lowest, highest]: Bounds): value is number =>
  value !== undefined && value >= lowest && value <= highest

/** Height and weight for calculations. Omits implausible values, such as half-typed numbers. */
export function getBodySize({ height, weight }: BodyMetrics): { heightCm?: number; weightKg?: number } {
  const [heightCm, weightKg] = [readMeasure(height), readMeasure(weight)]
  return {
    ...(isWithin(heightCm, HEIGHT_CM) && { heightCm }),
    ...(isWithin(weightKg, WEIGHT_KG) && { weightKg }),
  }
}

/** The body mass index, rounded to one decimal; 0 if the weight or height is missing. */
export const calcBodyMetricsBmi = (weightKg: number | null | undefined, heightCm: number | null | undefined): number =>
  weightKg && heightCm ? roundTo(weightKg / (heightCm / 100) ** 2, 1) : 0

/** Limits for Chinese adults. Users with a lower BMI are underweight, and should not lose weight. */
export const UNDERWEIGHT_BMI = 18.5
export const OVERWEIGHT_BMI = 24
export const OBESE_BMI = 28

export type BodyMetricId = Exclude<keyof typeof FIELDS, 'weightUpdatedAt' | 'bloodType' | 'age' | 'constitution'>

/** The time of entry is saved for these metrics, to find the newest value, or to ignore an old one. */
const TIMED_METRICS: readonly BodyMetricId[] = [
  'weight',
  'blood_pressure',
  'heart_rate',
  'temperature',
  'fasting_glucose',
]

/** Removes the times at which values were typed. */
export const withoutTimes = (record: BodyMetrics) =>
  Object.fromEntries(Object.entries(record).filter(([name]) => !name.endsWith('UpdatedAt')))

/** Saves a value as it is typed. An empty blood type, the option 请选择, changes nothing. */
export function enterBodyMetric(id: BodyMetricId, text: string) {
  if (id === 'blood_type' && !text) return
  void bodyMetrics.change((current) => ({
    ...current,
    [id]: text,
    ...(id === 'blood_type' && { bloodType: text }),
    ...(TIMED_METRICS.includes(id) && { [`${id}UpdatedAt`]: new Date().toISOString() }),
  }))
}
