/** The normal ranges of body measurements, and the status of single values. */

import {
  type BodyMetricId,
  OBESE_BMI,
  OVERWEIGHT_BMI,
  readBloodPressure,
  readMeasure,
  UNDERWEIGHT_BMI,
} from './bodyMetrics'

export type BodyMetricStatus = {
  level: 'normal' | 'caution' | 'warning' | 'danger'
  label: string
  advice: string
}

export function classifyBmi(bmi: number): BodyMetricStatus {
  if (bmi <= 0) return { level: 'normal', label: '待输入', advice: '请输入身高体重开始计算' }
  if (bmi < UNDERWEIGHT_BMI) return { level: 'caution', label: '偏瘦', advice: '增加营养摄入，适当力量训练' }
  if (bmi < OVERWEIGHT_BMI) return { level: 'normal', label: '标准', advice: '非常棒，请继续保持' }
  if (bmi < OBESE_BMI) return { level: 'warning', label: '过重', advice: '注意饮食控制，增加有氧运动' }
  return { level: 'danger', label: '肥胖', advice: '建议咨询医生，制定科学减重计划' }
}

type Range = { min?: number; max?: number }

export type BodyMetricCategory = 'metabolism' | 'vital' | 'blood'
export type BodyMetricDefinition = {
  id: BodyMetricId
  name: string
  unit: string
  icon: string
  category: BodyMetricCategory
  description: string
  /** Can be wider than the range in `description`. */
  normalRange?: Range | { male: Range; female: Range }
  criticalRange?: { min: number }
}

export const BODY_METRIC_DEFINITIONS: readonly BodyMetricDefinition[] = [
  {
    id: 'blood_pressure',
    name: '血压',
    unit: 'mmHg',
    icon: '🩺',
    category: 'vital',
    description: '理想血压<120/80mmHg；正常90-139/60-89mmHg；≥140/90mmHg为高血压',
  },
  {
    id: 'heart_rate',
    name: '心率',
    unit: 'bpm',
    icon: '❤️',
    category: 'vital',
    description: '静息状态下，成年人正常心率为60-100次/分。',
    normalRange: { min: 60, max: 100 },
  },
  {
    id: 'temperature',
    name: '体温',
    unit: '℃',
    icon: '🌡️',
    category: 'vital',
    description: '腋测36.0-37.0℃为正常范围。',
    normalRange: { min: 36, max: 37.3 },
  },
  {
    id: 'weight',
    name: '体重',
    unit: 'kg',
    icon: '🏋️',
    category: 'metabolism',
    description: '用于计算BMI的基本指标。',
  },
  {
    id: 'height',
    name: '身高',
    unit: 'cm',
    icon: '📏',
    category: 'metabolism',
    description: '用于计算BMI的基本指标。',
  },
  {
    id: 'waist',
    name: '腰围',
    unit: 'cm',
    icon: '📏',
    category: 'metabolism',
    description: '男<90cm，女<85cm（中国标准）',
    normalRange: { male: { max: 90 }, female: { max: 85 } },
  },
  {
    id: 'body_fat',
    name: '体脂率',
    unit: '%',
    icon: '⚖️',
    category: 'metabolism',
    description: '男性15-20%，女性20-25%为理想范围。',
    normalRange: { male: { min: 15, max: 25 }, female: { min: 20, max: 30 } },
  },
  {
    id: 'fasting_glucose',
    name: '空腹血糖',
    unit: 'mmol/L',
    icon: '🩸',
    category: 'metabolism',
    description: '3.9-6.1mmol/L为正常。',
    normalRange: { min: 3.9, max: 6.1 },
    criticalRange: { min: 7 },
  },
  {
    id: 'blood_type',
    name: '血型',
    unit: '',
    icon: '🩸',
    category: 'blood',
    description: '常见的ABO血型系统，包括A型、B型、AB型、O型。',
  },
  {
    id: 'uric_acid',
    name: '血尿酸',
    unit: 'μmol/L',
    icon: '🧬',
    category: 'blood',
    description: '男150-416μmol/L；女89-357μmol/L。',
    normalRange: { male: { min: 150, max: 416 }, female: { min: 89, max: 357 } },
  },
  {
    id: 'cholesterol',
    name: '总胆固醇',
    unit: 'mmol/L',
    icon: '🧪',
    category: 'blood',
    description: '正常应低于5.2mmol/L。',
    normalRange: { max: 5.2 },
    criticalRange: { min: 6.2 },
  },
]

const IN_RANGE: BodyMetricStatus = { level: 'normal', label: '正常', advice: '各项指标在正常范围内' }
/** For a value that is missing or has no normal range. Screens show no status beside it. */
export const NOT_JUDGED: BodyMetricStatus = { level: 'normal', label: '正常', advice: '持续监测' }
const invalidFormat = (advice: string): BodyMetricStatus => ({ level: 'caution', label: '格式有误', advice })

/** Compares a value with its normal range. Metrics without one, such as the weight, are not judged. */
export function classifyBodyMetric(id: BodyMetricId, text = '', gender?: string): BodyMetricStatus {
  if (!text.trim() || id === 'blood_type') return NOT_JUDGED
  if (id === 'blood_pressure') return classifyBloodPressure(text)
  const value = readMeasure(text)
  if (value === undefined) return invalidFormat('请填写数字')

  const { normalRange, criticalRange } = BODY_METRIC_DEFINITIONS.find((metric) => metric.id === id)!
  if (!normalRange) return NOT_JUDGED
  if (criticalRange && value >= criticalRange.min) {
    return { level: 'danger', label: '严重异常', advice: '建议立即咨询专业医师' }
  }
  // A range without `min` or `max` is open on that side.
  if (listRanges(normalRange, gender).some(({ min = value, max = value }) => value >= min && value <= max)) {
    return IN_RANGE
  }
  return { level: 'warning', label: '范围外', advice: '指标偏离正常区间，请注意调理' }
}

/** If the gender is unknown, returns both ranges: the value may be in either. */
function listRanges(range: NonNullable<BodyMetricDefinition['normalRange']>, gender: string | undefined): Range[] {
  if (!('male' in range)) return [range]
  return gender === 'male' || gender === 'female' ? [range[gender]] : [range.male, range.female]
}

/** In mmHg: the lowest systolic and diastolic pressure of each grade. */
const HIGH_PRESSURE = [140, 90] as const
const HIGH_NORMAL_PRESSURE = [130, 85] as const
const NORMAL_PRESSURE = [90, 60] as const
/** Up to this pressure, it is ideal. */
const IDEAL_PRESSURE = [120, 80] as const

/** Less strict than `gradeBloodPressure`, which grades the readings of the blood pressure diary. */
function classifyBloodPressure(text: string): BodyMetricStatus {
  const [systolic, diastolic, ...others] = readBloodPressure(text)
  if (systolic === undefined || diastolic === undefined || others.length > 0)
    return invalidFormat('请按 120/80 的格式填写')
  const reachesEither = ([minSystolic, minDiastolic]: readonly [number, number]) =>
    systolic >= minSystolic || diastolic >= minDiastolic
  if (reachesEither(HIGH_PRESSURE)) return { level: 'danger', label: '高血压', advice: '建议咨询医生' }
  if (reachesEither(HIGH_NORMAL_PRESSURE)) return { level: 'warning', label: '正常高值', advice: '注意饮食，低盐控油' }
  if (systolic < NORMAL_PRESSURE[0] || diastolic < NORMAL_PRESSURE[1])
    return { level: 'caution', label: '低血压', advice: '加强营养' }
  const isIdeal = systolic <= IDEAL_PRESSURE[0] && diastolic <= IDEAL_PRESSURE[1]
  return isIdeal ? { level: 'normal', label: '正常', advice: '血压理想' } : IN_RANGE
}
