import { boolean, type InferOutput, maxValue, minValue, number, object, pipe, string } from 'valibot'
import { storedList } from '@/platform/storedValue'

const SleepRecordSchema = object({
  /** The day of waking up. */
  date: string(),
  /** In hours. */
  sleepDuration: pipe(number(), minValue(0), maxValue(24)),
  /** Both times are ISO 8601 strings. */
  bedtime: string(),
  wakeup: string(),
  /** Always `true`, as `SleepTracker` estimates all records. */
  isCalculated: boolean(),
})
export type SleepRecord = InferOutput<typeof SleepRecordSchema>

/** The oldest first. */
export const sleepRecords = storedList('solvane_sleep_records', SleepRecordSchema)
