import { fallback, type InferOutput, number, objectWithRest, optional, pipe, string, transform, union } from 'valibot'
import { storedValue } from '@/platform/storedValue'
import { roundTo } from '@/utils/numbers'
import { getAge } from '../profile/birthFacts'
import { hasSampleBirth } from '../profile/samplePerson'
import type { UserProfile } from '../profile/userProfile'

/** What a person entered of their body, as they typed it. What was never measured is absent or empty. */

const Entered = optional(fallback(union([string(), pipe(number(), transform(String))]), ''))

const FIELDS = {
  height: Entered,
  weight: Entered,
  /** When the weight was typed; one that comes from the weight trend has none. */
  weightUpdatedAt: Entered,
  bloodType: Entered,
  /** The same value; records of earlier versions may hold only this one. */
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

/** The blood type that was entered here, or else in the profile. */
export const getBloodType = ({ bloodType, blood_type }: BodyMetrics, profile: { bloodType?: string }): string =>
  bloodType || blood_type || profile.bloodType || ''

type Birth = Pick<UserProfile, 'birthday' | 'birthTime'>

/** The sample person's birthday says nothing about anybody. */
export const getAgeByBirthday = (birth: Birth): number | undefined =>
  hasSampleBirth(birth) ? undefined : getAge(birth.birthday)

/** Without a test the age of the body is the age, which only a birthday tells. */
export const knowsPhysiologicalAge = (profile: Birth & Pick<UserProfile, 'age' | 'physiologicalAge'>) =>
  profile.physiologicalAge !== profile.age || getAgeByBirthday(profile) !== undefined

/** The age that was entered, or else the one that follows from the birthday. */
export const getBodyAge = ({ age }: BodyMetrics, birth: Birth): string => age || String(getAgeByBirthday(birth) ?? '')

const LEADING_NUMBER = /^\s*([+-]?(?:\d+[.,]?\d*|[.,]\d+))/

/**
 * The number at the beginning of what was typed, also in the wide digits of a Chinese keyboard, and with the comma that
 * the number keys of many countries have in place of the point.
 */
export function readMeasure(text = ''): number | undefined {
  const digits = LEADING_NUMBER.exec(text.normalize('NFKC'))?.[1]
  return digits === undefined ? undefined : Number(digits.replace(',', '.'))
}

/** The two values of a blood pressure as people write it, 120/80; more or fewer where it was written otherwise. */
export const readBloodPressure = (text: string) => text.normalize('NFKC').split('/').map(readMeasure)

export type Bounds = readonly [lowest: number, highest: number]
export const HEIGHT_CM: Bounds = [50, 250]
export const WEIGHT_KG: Bounds = [20, 300]
/** Beats per minute. */
export const PULSE: Bounds = [20, 300]

export const isWithin = (value: number | undefined, [lowest, highest]: Bounds): value is number =>
  value !== undefined && value >= lowest && value <= highest

/** Height and weight to compute with. What no body measures, such as a number that is half typed, counts as absent. */
export function getBodySize({ height, weight }: BodyMetrics): { heightCm?: number; weightKg?: number } {
  const [heightCm, weightKg] = [readMeasure(height), readMeasure(weight)]
  return {
    ...(isWithin(heightCm, HEIGHT_CM) && { heightCm }),
    ...(isWithin(weightKg, WEIGHT_KG) && { weightKg }),
  }
}

/** Weight by the square of the height, with one decimal; 0 while either is missing. */
export const calcBodyMetricsBmi = (weightKg: number | null | undefined, heightCm: number | null | undefined): number =>
  weightKg && heightCm ? roundTo(weightKg / (heightCm / 100) ** 2, 1) : 0

/** Below it a body is too light, and should not lose more. */
export const UNDERWEIGHT_BMI = 18.5

export type BodyMetricId = Exclude<keyof typeof FIELDS, 'weightUpdatedAt' | 'bloodType' | 'age' | 'constitution'>

/** It counts which value is newer, or how old one is. */
const TIMED_METRICS: readonly BodyMetricId[] = [
  'weight',
  'blood_pressure',
  'heart_rate',
  'temperature',
  'fasting_glucose',
]

/** The values without the times at which they were typed. */
export const withoutTimes = (record: BodyMetrics) =>
  Object.fromEntries(Object.entries(record).filter(([name]) => !name.endsWith('UpdatedAt')))

/** Keeps one value as it is typed. A blood type can be changed, but not taken back. */
export function enterBodyMetric(id: BodyMetricId, text: string) {
  if (id === 'blood_type' && !text) return
  void bodyMetrics.change((current) => ({
    ...current,
    [id]: text,
    ...(id === 'blood_type' && { bloodType: text }),
    ...(TIMED_METRICS.includes(id) && { [`${id}UpdatedAt`]: new Date().toISOString() }),
  }))
}
