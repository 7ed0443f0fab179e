import { fallback, finite, nullable, number, object, pipe, transform } from 'valibot'
import { saveValue, storedValue } from '@/platform/storedValue'
import { useStored } from '@/ui/hooks/useStored'
import { clamp } from '@/utils/numbers'
import { withoutSamplePerson } from '../profile/samplePerson'
import type { UserProfile } from '../profile/userProfile'

const ADULT_CALORIES: Readonly<Record<string, number>> = { male: 2100, female: 1800 }
const DEFAULT_AGE = 30

/**
 * The recommended kilocalories per day. An age of 0 means unknown. If the gender is unknown, returns the mean for
 * adults, but the lower value for users over 60.
 */
export function getDailyCalories({ age, gender = '' }: { age?: number; gender?: string }): number {
  const years = age || DEFAULT_AGE
  if (years < 18) return 2200
  if (years > 60) return gender === 'male' ? 1900 : 1700
  return ADULT_CALORIES[gender] ?? 1950
}

const MIN_TARGET_KCAL = 600
const MAX_TARGET_KCAL = 6000
const toTarget = (calories: number) => clamp(Math.round(calories), MIN_TARGET_KCAL, MAX_TARGET_KCAL)

/** The user's own target; `null` if none is set. */
export const targetCalories = storedValue(
  'solvane_diet_log_target_calories_v1',
  nullable(object({ value: pipe(number(), finite(), transform(toTarget)), updatedAt: fallback(number(), 0) })),
  () => null,
)

/** The user's own target, or else the recommended calories. */
export const useCalorieTarget = (profile: UserProfile): number =>
  useStored(targetCalories)?.value ?? getDailyCalories(withoutSamplePerson(profile))

export const saveTargetCalories = (calories: number): Promise<boolean> =>
  saveValue(targetCalories, { value: toTarget(calories), updatedAt: Date.now() })

export const compareWithTarget = (amount: number, target: number) => ({
  percent: clamp(Math.round((amount / target) * 100), 0, 100),
  remaining: Math.max(0, target - amount),
  over: Math.max(0, amount - target),
})
