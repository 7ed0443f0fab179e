/** Detects critical readings, and returns what the user should do. Other readings get no advice here. */

import { DAY_MS, formatClock, toDatetimeLocalValue } from '@/utils/days'
import { bodyMetrics, isWithin, PRESSURE, PULSE, readBloodPressure, readMeasure } from './bodyMetrics'
import { getLatestPhysAgeRecord } from './physiologicalAge'
import { findNewest, sortByMoment, vitalsStore } from './vitals'

// Each text names the problem before its first "：", where `useUrgentAdvice` splits it.
const VERY_HIGH_PRESSURE =
  '血压很高：如果胸痛、气短、剧烈头痛、看不清东西、说话不清或手脚无力，立即拨打120；没有这些感觉，就坐下休息5分钟再量一次，仍然这么高，今天就去医院，不要自行加药。'
const VERY_LOW_GLUCOSE =
  '血糖过低：马上吃15至20克葡萄糖，没有就吃糖果或喝含糖饮料，15分钟后再测，仍低于3.9就再吃一次并尽快就医；叫不醒或不能吞咽时不要喂食，立即拨打120。'
const VERY_HIGH_GLUCOSE =
  '血糖很高：如果恶心呕吐、肚子痛或呼吸深快，立即去急诊，昏昏沉沉或叫不醒时拨打120；没有这些感觉，就多喝水、先不运动，今天就联系医生，不要自行加药。'
const HIGH_FEVER =
  '体温很高：如果呼吸困难、脖子发硬、抽搐、神志不清或皮肤出现按压不褪色的紫红斑点，立即拨打120；没有这些情况，就多喝水、好好休息，今天就去看医生。'
const FAST_PULSE =
  '静息心率很快：如果胸痛、气短、眼前发黑或快要晕倒，立即拨打120；没有这些感觉，就安静地坐5分钟再量一次，仍然这么快，今天就去医院。'
const SLOW_PULSE =
  '静息心率很慢：如果胸痛、气短、眼前发黑或快要晕倒，立即拨打120；没有这些感觉，就安静地坐5分钟再量一次，仍然这么慢，今天就去医院。'

/** Readings from these values on, in mmHg, are critical. */
const CRITICAL_SYSTOLIC = 180
const CRITICAL_DIASTOLIC = 110

/** The two values may be swapped: the higher one is the systolic pressure. */
export function adviseBloodPressure(...values: [systolic: number, diastolic: number]) {
  const systolic = Math.max(...values)
  const diastolic = Math.min(...values)
  const isPlausible = systolic <= PRESSURE[1]
  return isPlausible && (systolic >= CRITICAL_SYSTOLIC || diastolic >= CRITICAL_DIASTOLIC)
    ? VERY_HIGH_PRESSURE
    : undefined
}

/** In mmol/L. */
const CRITICAL_GLUCOSE = 13.9
const LOWEST_SAFE_GLUCOSE = 3.9

/** A value of 0 means that it was not measured. */
export function adviseGlucose(value: number) {
  if (value >= CRITICAL_GLUCOSE) return VERY_HIGH_GLUCOSE
  return value > 0 && value < LOWEST_SAFE_GLUCOSE ? VERY_LOW_GLUCOSE : undefined
}

/** In °C. */
const CRITICAL_TEMPERATURE = 39.1
/** A higher value is a typing error, such as a missing decimal point. */
const HIGHEST_TEMPERATURE = 45

const adviseTemperature = (value: number) =>
  value >= CRITICAL_TEMPERATURE && value <= HIGHEST_TEMPERATURE ? HIGH_FEVER : undefined

/** In beats per minute, at rest. */
const HIGHEST_SAFE_PULSE = 120
const LOWEST_SAFE_PULSE = 40

export function advisePulse(rate: number | null | undefined) {
  const pulse = rate ?? undefined
  if (!isWithin(pulse, PULSE)) return undefined
  if (pulse > HIGHEST_SAFE_PULSE) return FAST_PULSE
  return pulse < LOWEST_SAFE_PULSE ? SLOW_PULSE : undefined
}

const ADVISERS: Readonly<Record<string, (value: number) => string | undefined>> = {
  fasting_glucose: adviseGlucose,
  temperature: adviseTemperature,
  heart_rate: advisePulse,
}

/** Advice on conditions that don't pass without treatment. */
const LASTING_ADVICE: readonly string[] = [VERY_HIGH_PRESSURE, VERY_HIGH_GLUCOSE]

/**
 * Returns the advice while it applies. After a day, returns only advice on lasting conditions, with the date of the
 * reading. `takenAt` is a local time such as 2026-12-23T08:00, or empty if it is unknown.
 */
export function omitOutdatedAdvice(advice: string | undefined, takenAt: string): string | undefined {
  if (takenAt >= toDatetimeLocalValue(new Date(Date.now() - DAY_MS))) return advice
  if (!advice || !LASTING_ADVICE.includes(advice)) return undefined
  const [day] = takenAt.split('T')
  return day ? advice.replace('：', `（${day}）：`) : advice
}

function adviseTyped(id: string, text: string) {
  if (id === 'blood_pressure') {
    // A single number counts as the systolic pressure.
    const [systolic = 0, diastolic = 0] = readBloodPressure(text)
    return adviseBloodPressure(systolic, diastolic)
  }
  const value = readMeasure(text)
  return value === undefined || !Object.hasOwn(ADVISERS, id) ? undefined : ADVISERS[id]!(value)
}

/** An empty text, for an unknown time, stays empty: it is less than any time. */
const toLocalMoment = (typedAt: string) => typedAt && toDatetimeLocalValue(new Date(typedAt))

/**
 * Returns advice on a value of the body metrics. For a saved value, pass the time at which it was typed, or an empty
 * string if that is unknown, so that outdated advice is omitted.
 */
export function adviseBodyMetric(id: string, text = '', typedAt?: string): string | undefined {
  const advice = adviseTyped(id, text)
  return typedAt === undefined ? advice : omitOutdatedAdvice(advice, toLocalMoment(typedAt))
}

/** Checks the latest reading or the body metrics, whichever are newer. Metrics without a time count as older. */
function adviseNewest<Reading extends { dateKey: string; time: string }>(
  id: string,
  reading?: Reading,
  advise?: (reading: Reading) => string | undefined,
) {
  const record = bodyMetrics.read()
  const typedAt = record[`${id}UpdatedAt`] ?? ''
  const takenAt = reading ? `${reading.dateKey}T${reading.time}` : ''
  const isNewer = toLocalMoment(typedAt) >= takenAt
  if (isNewer && readMeasure(record[id]) !== undefined) return adviseBodyMetric(id, record[id], typedAt)
  return reading && omitOutdatedAdvice(advise?.(reading), takenAt)
}

/** The resting pulse in the newest fitness test. The id of a test begins with its time. */
function getTestedPulse() {
  const test = getLatestPhysAgeRecord()
  const pulse = test?.inputs?.restingHeartRate ?? undefined
  if (!test || !isWithin(pulse, PULSE)) return undefined
  // For an id without a time, only the time of day is wrong.
  const takenAt = new Date(Number.parseInt(test.id, 10) || 0)
  return { id: test.id, dateKey: test.date, time: formatClock(takenAt.getHours(), takenAt.getMinutes()), pulse }
}

function findNewestPulse() {
  const pressurePulse = findNewest(vitalsStore.getBPRecords().filter(({ pulse }) => isWithin(pulse, PULSE)))
  return findNewest(sortByMoment([pressurePulse, getTestedPulse()].filter((reading) => reading !== undefined)))
}

/** Returns advice on critical values among the newest blood pressure, glucose, temperature and pulse. */
export function getUrgentAdvice(): string[] {
  return [
    adviseNewest('blood_pressure', vitalsStore.getLatestBP(), (latest) =>
      adviseBloodPressure(latest.systolic, latest.diastolic),
    ),
    adviseNewest('fasting_glucose', vitalsStore.getLatestBG(), (latest) => adviseGlucose(latest.value)),
    adviseNewest('temperature'),
    adviseNewest('heart_rate', findNewestPulse(), (latest) => advisePulse(latest.pulse)),
  ].filter((advice) => advice !== undefined)
}
