/**
 * Estimates last night's sleep without a sensor: it begins with the last launch of the application on the evening
 * before, or else at the planned bedtime, and ends with the first launch of the day.
 */

import { check, type InferOutput, object, pipe, string } from 'valibot'
import { readText, writeText } from '@/platform/keyValueStore'
import { onResume } from '@/platform/resume'
import { saveFields, storedValue } from '@/platform/storedValue'
import { addDays, getDateKey, HOUR_MS, noonOf, parseClock, toCalendarDay } from '@/utils/days'
import { roundTo } from '@/utils/numbers'
import { debugLog } from '../debugLog'
import { type SleepRecord, sleepRecords } from './sleepRecords'

const isClock = (text: string) => parseClock(text) !== undefined
const Clock = pipe(string(), check(isClock))
const SleepConfigSchema = object({ bedtime: Clock, wakeup: Clock })
export type SleepConfig = InferOutput<typeof SleepConfigSchema>

const DEFAULT_SLEEP_SCHEDULE: SleepConfig = { bedtime: '23:00', wakeup: '07:00' }

export const sleepConfig = storedValue('solvane_sleep_config', SleepConfigSchema, () => DEFAULT_SLEEP_SCHEDULE)

const LAST_LAUNCH_KEY = 'solvane_last_launch'
const MAX_RECORDS = 30
/** From this hour on, using the application shows that the user has not gone to bed yet. */
const EVENING_HOUR = 21
/** Before this hour, using it doesn't show that the user has got up. */
const MORNING_HOUR = 4
const MIN_SLEEP_HOURS = 3
const MAX_SLEEP_HOURS = 16

export class SleepTracker {
  private static instance: SleepTracker | undefined
  /** The first call counts as the launch of the application. */
  static getInstance() {
    SleepTracker.instance ??= new SleepTracker()
    return SleepTracker.instance
  }

  constructor() {
    this.checkAppLaunch()
    // Phones keep the application in memory for days, so resuming it counts as a launch; but not during the night.
    onResume(() => {
      if (new Date().getHours() >= MORNING_HOUR) this.checkAppLaunch()
    })
  }

  getTodaySleep = () => sleepRecords.read().find(({ date }) => date === getDateKey())

  /** Saves the schedule. If the user has cleared a time, the previous one stays. */
  setConfig({ bedtime, wakeup }: SleepConfig): Promise<boolean> {
    const before = sleepConfig.read()
    const config = {
      bedtime: isClock(bedtime) ? bedtime : before.bedtime,
      wakeup: isClock(wakeup) ? wakeup : before.wakeup,
    }
    log(`Config updated: Bedtime ${config.bedtime}, Wakeup ${config.wakeup}`)
    return saveFields(sleepConfig, config)
  }

  /** Saves the time of this launch. If it is the first one of the day, also estimates and saves last night's sleep. */
  private checkAppLaunch() {
    const now = new Date()
    const previous = new Date(Number.parseInt(readText(LAST_LAUNCH_KEY) ?? '', 10))
    void writeText(LAST_LAUNCH_KEY, String(now.getTime()))
    const isKnown = !Number.isNaN(previous.getTime())
    if (!isKnown || getDateKey(previous) === getDateKey(now)) return
    const record = this.calculateLastNightSleep(previous, now)
    if (record) this.saveRecord(record)
  }

  /** Returns `undefined` if the estimate is implausible. */
  private calculateLastNightSleep(previous: Date, now: Date): SleepRecord | undefined {
    // The user may go back to sleep. Later launches are not the first one of the day, so this night gets no record.
    if (now.getHours() < MORNING_HOUR) {
      log(`App launched too early (before ${MORNING_HOUR}AM), ignoring as wake up event.`)
      return undefined
    }
    const bedtime = this.findBedtime(previous)
    const hours = (now.getTime() - bedtime.getTime()) / HOUR_MS
    if (hours < MIN_SLEEP_HOURS || hours > MAX_SLEEP_HOURS) {
      const range = `${MIN_SLEEP_HOURS}-${MAX_SLEEP_HOURS}`
      log(`Calculated sleep duration ${hours.toFixed(2)}h seems invalid. range(${range}).`, 'warn')
      return undefined
    }
    return {
      date: getDateKey(now),
      sleepDuration: roundTo(hours, 2),
      bedtime: bedtime.toISOString(),
      wakeup: now.toISOString(),
      isCalculated: true,
    }
  }

  /** The last launch if it was in the evening, otherwise the planned bedtime, which may be after midnight. */
  private findBedtime(previous: Date): Date {
    if (previous.getHours() >= EVENING_HOUR) {
      log(`Using last usage as bedtime: ${previous.toLocaleTimeString()}`)
      return previous
    }
    const { hour, minute } = parseClock(sleepConfig.read().bedtime)!
    const planned = noonOf(addDays(toCalendarDay(previous), hour < 12 ? 1 : 0))
    planned.setHours(hour, minute)
    const bedtime = planned.toLocaleTimeString()
    log(`Last usage (${previous.toLocaleTimeString()}) was early. Using configured bedtime: ${bedtime}`)
    return planned
  }

  private saveRecord(record: SleepRecord) {
    const isOther = ({ date }: SleepRecord) => date !== record.date
    void sleepRecords.change((records) => [...records.filter(isOther), record].slice(-MAX_RECORDS))
    log(`Sleep record saved for ${record.date}: ${record.sleepDuration}h`)
  }
}

const log = (message: string, level?: 'warn') => debugLog.log(`SleepTracker: ${message}`, undefined, level)
