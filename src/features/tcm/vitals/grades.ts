import type { BloodPressureRecord, GlucoseType } from '@/services/wellness/vitals'
import type { Tint } from '@/ui/tint'
import { moveDay } from '@/utils/days'

export type VitalsGrade = { label: string; tint: Tint }

/** In mmHg. */
export const HIGH_SYSTOLIC = 140
export const HIGH_DIASTOLIC = 90
const RAISED_SYSTOLIC = 130
const RAISED_DIASTOLIC = 80
const HIGH_NORMAL_SYSTOLIC = 120
const LOW_SYSTOLIC = 90
const LOW_DIASTOLIC = 60

const NORMAL: VitalsGrade = { label: '正常', tint: 'jade' }
const HIGH_NORMAL: VitalsGrade = { label: '正常高值', tint: 'azure' }

export function gradeBloodPressure(systolic: number, diastolic: number): VitalsGrade {
  if (systolic >= HIGH_SYSTOLIC || diastolic >= HIGH_DIASTOLIC) return { label: '高血压', tint: 'cinnabar' }
  if (systolic >= RAISED_SYSTOLIC || diastolic >= RAISED_DIASTOLIC) return { label: '血压偏高', tint: 'ochre' }
  if (systolic >= HIGH_NORMAL_SYSTOLIC) return HIGH_NORMAL
  if (systolic < LOW_SYSTOLIC || diastolic < LOW_DIASTOLIC) return { label: '低血压', tint: 'azure' }
  return NORMAL
}

/** `days` includes today. */
export const PERIODS = [
  { id: 'day', label: '日', days: 1 },
  { id: 'week', label: '周', days: 7 },
  { id: 'month', label: '月', days: 30 },
  { id: 'year', label: '年', days: 365 },
] as const
export type Period = (typeof PERIODS)[number]['id']

/**
 * Counts a period's readings, except low ones. `raised` includes high blood pressure, and looks at the systolic value
 * alone, as readings with only a raised diastolic value have a count of their own.
 */
export function countBloodPressures(records: readonly BloodPressureRecord[], period: Period, today: string) {
  const { days } = PERIODS.find(({ id }) => id === period)!
  const first = moveDay(today, 1 - days)
  const recordsInPeriod = records.filter(({ dateKey }) => dateKey >= first)
  const count = (isCounted: (record: BloodPressureRecord) => boolean) => recordsInPeriod.filter(isCounted).length
  const countGrade = (grade: VitalsGrade) =>
    count(({ systolic, diastolic }) => gradeBloodPressure(systolic, diastolic) === grade)
  return {
    normal: countGrade(NORMAL),
    highNormal: countGrade(HIGH_NORMAL),
    raised: count(({ systolic }) => systolic >= RAISED_SYSTOLIC),
    onlyDiastolic: count(({ systolic, diastolic }) => systolic < RAISED_SYSTOLIC && diastolic >= RAISED_DIASTOLIC),
  }
}

type GlucoseKind = { label: string; tint: Tint; lowest: number; highest: number }

/** `lowest` and `highest` are still normal, in mmol/L. */
export const GLUCOSE_READING_TYPES: Readonly<Record<GlucoseType, GlucoseKind>> = {
  fasting: { label: '空腹', tint: 'jade', lowest: 3.9, highest: 6.1 },
  before_meal: { label: '餐前', tint: 'azure', lowest: 3.9, highest: 6.1 },
  after_meal: { label: '餐后2h', tint: 'ochre', lowest: 3.9, highest: 7.8 },
  before_sleep: { label: '睡前', tint: 'accent-healing', lowest: 3.9, highest: 6.1 },
  other: { label: '其他', tint: 'soft', lowest: 3.9, highest: 7.8 },
}
export const GLUCOSE_TYPES = Object.keys(GLUCOSE_READING_TYPES) as GlucoseType[]

export function gradeGlucose(value: number, type: GlucoseType): VitalsGrade {
  const { lowest, highest } = GLUCOSE_READING_TYPES[type]
  if (value < lowest) return { label: '偏低', tint: 'azure' }
  if (value > highest) return { label: '偏高', tint: 'cinnabar' }
  return NORMAL
}
