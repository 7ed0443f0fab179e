import { looseObject, number, object, string } from 'valibot'
import { storedList } from '@/platform/storedValue'
import { addDays, getDateKey, noonOf, toCalendarDay } from '@/utils/days'
import { readCached } from '../cachedValue'
import { bodyMetrics, readMeasure } from './bodyMetrics'

/** What was measured of the body. What was not measured is absent, never 0. */

const sleepRecords = storedList('solvane_sleep_records', looseObject({ date: string(), sleepDuration: number() }))
const PedometerDaySchema = object({ steps: number() })

export type PhysiologicalDay = { date: string; heartRate?: number; sleepHours?: number; steps?: number }

/** The measurements of a day; the resting heart rate is only known as it is now. */
export function getMeasuredDay(date: Date): PhysiologicalDay {
  const dateKey = getDateKey(date)
  const isToday = dateKey === getDateKey()
  return {
    date: dateKey,
    ...omitMissing('heartRate', isToday ? readMeasure(bodyMetrics.read().heart_rate) : undefined),
    ...omitMissing('sleepHours', sleepRecords.read().find((record) => record.date === dateKey)?.sleepDuration),
    ...omitMissing('steps', readCached(`pedometer_data_${dateKey}`, PedometerDaySchema)?.steps),
  }
}

const omitMissing = <Name extends string>(name: Name, value: number | undefined) =>
  (value === undefined ? {} : { [name]: value }) as { [Key in Name]?: number }

/** What the morning's advice goes by: last night's sleep, and the steps of the day before. */
export function getMorningMeasurements(date: Date): Omit<PhysiologicalDay, 'date'> {
  const { sleepHours } = getMeasuredDay(date)
  const { steps } = getMeasuredDay(noonOf(addDays(toCalendarDay(date), -1)))
  return { ...omitMissing('sleepHours', sleepHours), ...omitMissing('steps', steps) }
}
