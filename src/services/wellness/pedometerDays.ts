import { fallback, type InferOutput, maxValue, minValue, number, object, pipe } from 'valibot'
import { storedValue } from '@/platform/storedValue'

const NotNegative = fallback(pipe(number(), minValue(0)), 0)
/** Nobody takes more steps in a day: a higher number is invalid. */
const MAX_STEPS = 1_000_000
const PedometerDaySchema = object({
  steps: fallback(pipe(number(), minValue(0), maxValue(MAX_STEPS)), 0),
  distanceMeters: NotNegative,
  caloriesKcal: NotNegative,
  activeMinutes: NotNegative,
  timestamp: NotNegative,
})
export type PedometerDay = InferOutput<typeof PedometerDaySchema>

export const storedPedometerDay = (dateKey: string) =>
  storedValue<PedometerDay | undefined>(`pedometer_data_${dateKey}`, PedometerDaySchema, () => undefined)

/** The saved data of a day; `undefined` if there is none. It may contain 0 steps. */
export const readPedometerDay = (dateKey: string) => storedPedometerDay(dateKey).read()
