/** The body measurements of a day. Missing ones are omitted, never 0. */

import { addDays, getDateKey, noonOf, toCalendarDay } from '@/utils/days'
import { bodyMetrics, isWithin, PULSE, readMeasure } from './bodyMetrics'
import { readPedometerDay } from './pedometerDays'
import { sleepRecords } from './sleepRecords'
import { vitalsStore } from './vitals'

export type PhysiologicalDay = { date: string; heartRate?: number; sleepHours?: number; steps?: number }

/** The pulse of the day's last blood pressure reading. If today has none, the heart rate in the body metrics. */
function getHeartRate(dateKey: string): number | undefined {
  const last = vitalsStore
    .getBPRecords()
    .findLast((record) => record.dateKey === dateKey && isWithin(record.pulse, PULSE))
  if (last) return last.pulse
  const typedRate = dateKey === getDateKey() ? readMeasure(bodyMetrics.read().heart_rate) : undefined
  return isWithin(typedRate, PULSE) ? typedRate : undefined
}

export function getMeasuredDay(date: Date): PhysiologicalDay {
  const dateKey = getDateKey(date)
  return {
    date: dateKey,
    ...omitMissing('heartRate', getHeartRate(dateKey)),
    ...omitMissing('sleepHours', sleepRecords.read().find((record) => record.date === dateKey)?.sleepDuration),
    ...omitMissing('steps', readPedometerDay(dateKey)?.steps),
  }
}

/** `{ steps: 8200 }`, or an empty object if the value is missing. */
const omitMissing = <Name extends string>(name: Name, value: number | undefined) =>
  (value === undefined ? {} : { [name]: value }) as { [Key in Name]?: number }

/** For advice in the morning: last night's sleep, and the steps of the day before. */
export function getMorningMeasurements(date: Date): Omit<PhysiologicalDay, 'date'> {
  const { sleepHours } = getMeasuredDay(date)
  const { steps } = getMeasuredDay(noonOf(addDays(toCalendarDay(date), -1)))
  return { ...omitMissing('sleepHours', sleepHours), ...omitMissing('steps', steps) }
}
