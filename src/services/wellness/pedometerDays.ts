import { fallback, type InferOutput, minValue, number, object, pipe } from 'valibot'
import { storedValue } from '@/platform/storedValue'

const Total = fallback(pipe(number(), minValue(0)), 0)
const PedometerDaySchema = object({
  steps: Total,
  distanceMeters: Total,
  caloriesKcal: Total,
  activeMinutes: Total,
  timestamp: Total,
})
export type PedometerDay = InferOutput<typeof PedometerDaySchema>

export const storedPedometerDay = (dateKey: string) =>
  storedValue<PedometerDay | undefined>(`pedometer_data_${dateKey}`, PedometerDaySchema, () => undefined)

/** What was counted on a day; nothing where no counter ran. */
export const readPedometerDay = (dateKey: string) => storedPedometerDay(dateKey).read()
