import { compareWithTarget } from '@/services/wellness/calorieTarget'
import { getConstitutionName } from '@/services/wellness/constitutions'
import type { ExerciseAssessment, ExerciseRecord } from '@/services/wellness/exerciseRecords'
import { addDays, formatDay, parseDateKey } from '@/utils/days'
import { sum } from '@/utils/numbers'

const sumCalories = (records: readonly ExerciseRecord[]) => sum(records.map(({ calories }) => calories))

export function compareDayWithTarget(records: readonly ExerciseRecord[], dateKey: string, target: number) {
  const burned = sumCalories(records.filter(({ date }) => date === dateKey))
  return { burned, ...compareWithTarget(burned, target) }
}

/** The totals of the last `length` days up to `dateKey`, and the calories of each day, oldest first. */
export function summarizeWindow(records: readonly ExerciseRecord[], dateKey: string, length: number) {
  const last = parseDateKey(dateKey)!
  const dates = Array.from({ length }, (_, index) => formatDay(addDays(last, index + 1 - length)))
  const shown = records.filter(({ date }) => date >= dates[0]! && date <= dateKey)
  const calories = sumCalories(shown)
  return {
    days: dates.map((day) => ({
      label: day.slice(5),
      value: sumCalories(shown.filter(({ date }) => date === day)),
    })),
    calories,
    minutes: sum(shown.map(({ duration }) => duration)),
    average: Math.round(calories / length),
  }
}

const MIN_TARGET_KCAL = 100
/** Used if the question about the preferred intensity has no answer. */
const DEFAULT_INTENSITY_KCAL = 300

/** Kilocalories that the constitution adds to the target. */
function getConstitutionExtra(bodyType: string | undefined) {
  const name = getConstitutionName(bodyType)
  if (name.includes('平和')) return 50
  return name.includes('虚') ? -30 : 0
}

/** The daily target in kilocalories, from the assessment and the constitution. */
export function computeExerciseTarget(answers: ExerciseAssessment, bodyType: string | undefined): number {
  const { intensity_pref: intensity, frequency, body_state: body } = answers
  const intensityKcal = typeof intensity === 'number' ? intensity : DEFAULT_INTENSITY_KCAL
  const frequencyFactor = typeof frequency === 'number' ? frequency : 1
  const bodyKcal = Array.isArray(body) ? sum(body) : 0
  const target = intensityKcal * frequencyFactor + bodyKcal + getConstitutionExtra(bodyType)
  return Math.max(MIN_TARGET_KCAL, Math.round(target))
}
