import type { KnownPerson } from '../profile/samplePerson'
import { askAndParse } from './answers'
import { describeGender } from './wording'

export const DEFAULT_KCAL_PER_HOUR = 350
/** The lowest and highest plausible values per minute. */
const MIN_KCAL_PER_MINUTE = 1
const MAX_KCAL_PER_MINUTE = 30

/** The estimate without AI. */
export const getDefaultCalories = (minutes: number) => Math.round((DEFAULT_KCAL_PER_HOUR * minutes) / 60)

/** Kilocalories burnt. Never rejects: resolves to `fallback` if the request fails or the answer is implausible. */
export async function estimateExerciseCalories(
  exercise: string,
  minutes: number,
  person: KnownPerson,
  fallback: number | null = getDefaultCalories(minutes),
): Promise<number | null> {
  const prompt = buildExercisePrompt(exercise, minutes, person)
  const calories = await askAndParse({ prompt, label: 'AI Exercise Calorie Error:' }, parseCalories)
  const isPlausible =
    calories !== null && calories >= MIN_KCAL_PER_MINUTE * minutes && calories <= MAX_KCAL_PER_MINUTE * minutes
  return isPlausible ? Math.round(calories) : fallback
}

const buildExercisePrompt = (exercise: string, minutes: number, { gender, age }: KnownPerson) =>
  `你是一位运动科学专家。请估算这次运动大约消耗的热量。

运动：${exercise}
时长：${minutes}分钟
性别：${describeGender(gender, '未知')}
年龄：${age ? `${age}岁` : '未知'}

只回答一个整数，单位为千卡，但不要写出单位，也不要解释。无法精确估算时，按这项运动的平均强度给出合理的数值。`

const NUMBER = String.raw`(\d+(?:,\d{3})*(?:\.\d+)?)`
const UNIT = '千卡|大卡|卡|kcal'
const RANGE = String.raw`${NUMBER}(?:\s*(?:${UNIT})?\s*[-–—~至到]\s*${NUMBER})?`
/** A number or a range, and its unit: "320", "1,200.5 kcal", "300-350 千卡", "300千卡到350千卡". */
const AMOUNT = new RegExp(String.raw`${RANGE}\s*(${UNIT})?`, 'gi')

/** 每小时约600千卡 */
const RATE_AFTER_TIME = String.raw`每\s*(?:小时|分钟)[^\d。,;]*${RANGE}\s*(?:${UNIT})?`
/** 500-600千卡/小时 */
const RATE_BEFORE_TIME = String.raw`${RANGE}\s*(?:${UNIT})\s*[/每]\s*(?:小时|分钟)`
const RATE = new RegExp(`${RATE_AFTER_TIME}|${RATE_BEFORE_TIME}`, 'gi')

/** The first amount with a unit, or else the only number; of a range, the middle. Skips amounts per hour or minute. */
function parseCalories(answer: string): number | null {
  // NFKC converts full-width digits and signs, which the patterns don't contain.
  const text = answer.normalize('NFKC').replace(RATE, '')
  const amounts = [...text.matchAll(AMOUNT)].map(([, low = '', high = low, unit]) => ({
    value: (toNumber(low) + toNumber(high)) / 2,
    unit,
  }))
  const amount = amounts.find(({ unit }) => unit) ?? (amounts.length === 1 ? amounts[0] : undefined)
  return amount?.value ?? null
}

const toNumber = (digits: string) => Number(digits.replaceAll(',', ''))
