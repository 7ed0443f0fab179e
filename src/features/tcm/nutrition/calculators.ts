/** Formulas for energy, food and weight. Heights are in centimetres, weights in kilograms. */

import { OBESE_BMI, OVERWEIGHT_BMI, UNDERWEIGHT_BMI } from '@/services/wellness/bodyMetrics'
import type { Tint } from '@/ui/tint'
import { roundTo, sum } from '@/utils/numbers'

export const ACTIVITY_LEVELS = [
  { value: 1.2, label: '久坐不动', desc: '几乎不运动，办公室工作' },
  { value: 1.375, label: '轻度运动', desc: '每周运动1-3次' },
  { value: 1.55, label: '中度运动', desc: '每周运动3-5次' },
  { value: 1.725, label: '高度运动', desc: '每周运动6-7次' },
  { value: 1.9, label: '专业运动', desc: '体力劳动或双倍训练' },
]

/** `factor` scales the daily energy; `protein` is the share of it that comes from protein. */
export const GOAL_OPTIONS = [
  { value: 'maintain', label: '保持体重', factor: 1, protein: 0.2 },
  { value: 'lose', label: '减脂', factor: 0.85, protein: 0.3 },
  { value: 'gain', label: '增肌', factor: 1.1, protein: 0.25 },
] as const
export type Goal = (typeof GOAL_OPTIONS)[number]['value']
const FAT_SHARE = 0.3
/** Of carbohydrates and protein. */
const KCAL_PER_GRAM = 4
const KCAL_PER_GRAM_OF_FAT = 9

/** In kilocalories a day for each kilogram of the ideal weight. */
export const LABOUR_INTENSITY_LEVELS = [
  { value: 25, label: '卧床/极轻体力', desc: '几乎不运动' },
  { value: 30, label: '轻体力劳动', desc: '办公室职员/教师/售货员' },
  { value: 35, label: '中体力劳动', desc: '学生/司机/电工/外科医生' },
  { value: 40, label: '重体力劳动', desc: '搬运工/建筑工/农民' },
]

type Body = { heightCm: number; weightKg: number }
type Person = Body & { age: number; isMale: boolean }

/** Mifflin-St Jeor equation, in kilocalories a day. */
export const getBasalRate = ({ heightCm, weightKg, age, isMale }: Person) =>
  10 * weightKg + 6.25 * heightCm - 5 * age + (isMale ? 5 : -161)

const ADULT_AGE = 18
const TOO_YOUNG =
  '18岁以前身体还在长，少吃会影响发育，所以这里不给减脂的热量。三餐吃饱，每天多动一动；担心体重，或者最近吃得很少、人瘦了，请和家长一起去看医生。'
const TOO_LIGHT =
  '你的体重已经偏轻（BMI 低于 18.5），再减会伤身体，所以这里不给减脂的热量。可以选“保持体重”或“增肌”；体重还在往下掉，或者总觉得自己胖、不敢吃，请去看医生。'

/** Why losing weight would be harmful; `undefined` if it wouldn't. */
export function getDietContraindication(body: Body, age: number): string | undefined {
  if (age < ADULT_AGE) return TOO_YOUNG
  // The exact value: a BMI of 18.48 is too low, although the user sees it as 18.5.
  return getBmi(body) < UNDERWEIGHT_BMI ? TOO_LIGHT : undefined
}

export function calculateIntake(person: Person, activity: number, goal: Goal) {
  const { factor, protein } = GOAL_OPTIONS.find(({ value }) => value === goal)!
  const basal = getBasalRate(person)
  const target = basal * activity * factor
  return {
    bmr: Math.round(basal),
    tdee: Math.round(basal * activity),
    targetCalories: Math.round(target),
    macros: {
      carbs: Math.round((target * (1 - protein - FAT_SHARE)) / KCAL_PER_GRAM),
      protein: Math.round((target * protein) / KCAL_PER_GRAM),
      fat: Math.round((target * FAT_SHARE) / KCAL_PER_GRAM_OF_FAT),
    },
  }
}

const IDEAL_BMI = 22
const getIdealWeight = ({ heightCm }: Body) => IDEAL_BMI * (heightCm / 100) ** 2
/** Not rounded, unlike `calcBodyMetricsBmi`, as further formulas use it. */
const getBmi = ({ heightCm, weightKg }: Body) => weightKg / (heightCm / 100) ** 2

/** Kilocalories of one exchange unit. */
const EXCHANGE_UNIT_KCAL = 90
const FIXED_UNITS = { veg: 1, fruit: 1, milk: 1.5 }
/** Shares of the other units. Oil gets the rest. */
const GRAIN_SHARE = 0.6
const MEAT_SHARE = 0.25
/** With fewer, the amount of oil could be negative. */
const MIN_UNITS = 7

/** The difference between two levels of `LABOUR_INTENSITY_LEVELS`. */
const LEVEL_STEP = 5

/** One step less than the chosen level for overweight users, one step more for underweight ones. */
function getEnergyPerKg(bmi: number, intensity: number): number {
  if (bmi >= OVERWEIGHT_BMI) return intensity - LEVEL_STEP
  return bmi < UNDERWEIGHT_BMI ? intensity + LEVEL_STEP : intensity
}

/** A day's food in exchange units (交换份). `distribution` is `undefined` if there are too few units. */
export function calculateDiabeticDiet(body: Body, intensity: number) {
  const dailyCalories = Math.round(getIdealWeight(body) * getEnergyPerKg(getBmi(body), intensity))
  const exchangeUnits = Math.round(dailyCalories / EXCHANGE_UNIT_KCAL)
  const rest = exchangeUnits - sum(Object.values(FIXED_UNITS))
  const grain = Math.round(rest * GRAIN_SHARE)
  const meat = Math.round(rest * MEAT_SHARE)
  return {
    idealWeight: roundTo(getIdealWeight(body), 1),
    dailyCalories,
    exchangeUnits,
    distribution:
      exchangeUnits < MIN_UNITS ? undefined : { grain, ...FIXED_UNITS, meat, oil: roundTo(rest - grain - meat, 1) },
  }
}

export function calculateBodyIndex(person: Person, girths: { waist?: number; hip?: number }) {
  const { age, isMale } = person
  const { waist, hip } = girths
  return {
    bmi: roundTo(getBmi(person), 1),
    idealWeight: roundTo(getIdealWeight(person), 1),
    /** Deurenberg formula, in percent. */
    bodyFat: roundTo(1.2 * getBmi(person) + 0.23 * age - (isMale ? 10.8 : 0) - 5.4, 1),
    bmr: Math.round(getBasalRate(person)),
    whr: waist && hip ? roundTo(waist / hip, 2) : undefined,
  }
}

export function getBmiBand(bmi: number): { label: string; tint: Tint } {
  if (bmi < UNDERWEIGHT_BMI) return { label: '偏瘦', tint: 'azure' }
  if (bmi < OVERWEIGHT_BMI) return { label: '正常', tint: 'jade' }
  if (bmi < OBESE_BMI) return { label: '超重', tint: 'ochre' }
  return { label: '肥胖', tint: 'cinnabar' }
}

/** For a waist-to-hip ratio. */
export const isCentrallyObese = (whr: number, isMale: boolean) => whr > (isMale ? 0.9 : 0.85)
