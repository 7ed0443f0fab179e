import {
  addDays,
  DAY_MS,
  dayNumber,
  dayOfYear,
  formatClock,
  HOUR_MS,
  MINUTE_MS,
  parseClock,
  parseDateKey,
} from '../days'
import { mod } from '../numbers'

/** The longitude of China's standard time, UTC+8. */
export const CHINA_MERIDIAN = 120
export const MINUTES_PER_DAY = 1440
/** The sun crosses a degree of longitude in this time. */
export const MINUTES_PER_DEGREE = 4
/** The width of a time zone. */
const DEGREES_PER_HOUR = 15

/** China's offset from UTC during summer time, in hours. */
const CHINA_SUMMER_OFFSET = 9

/** A local date and clock time. */
export type CivilMoment = { year: number; month: number; day: number; hour: number; minute: number }

export type TrueSolarTime = CivilMoment & {
  /** Minutes since midnight, not rounded. */
  minutesOfDay: number
  /** The days by which the correction moved the date: -1, 0 or 1. */
  dayShift: number
  equationOfTimeMinutes: number
  longitudeCorrectionMinutes: number
  /** HH:MM */
  formattedTime: string
}

/** 1 for January 1. */
export const getDayOfYear = (year: number, month: number, day: number) => dayOfYear({ year, month, day })

/** The minutes by which a sundial is ahead of a clock at the same longitude; a common approximation. */
export function getEquationOfTime(year: number, month: number, day: number) {
  const angle = ((2 * Math.PI) / 365) * (getDayOfYear(year, month, day) - 81)
  return 9.87 * Math.sin(2 * angle) - 7.53 * Math.cos(angle) - 1.5 * Math.sin(angle)
}

/**
 * Converts clock time to solar time. `standardLongitude` is the meridian of the clocks, by default that of China.
 * Degrees east are positive.
 */
export function computeTrueSolarTime(
  moment: CivilMoment & { longitude: number; standardLongitude?: number },
): TrueSolarTime {
  const { year, month, day, hour, minute, longitude, standardLongitude } = moment
  const meridian = Number.isFinite(standardLongitude) ? standardLongitude! : CHINA_MERIDIAN
  const equationOfTimeMinutes = getEquationOfTime(year, month, day)
  const longitudeCorrectionMinutes = (longitude - meridian) * MINUTES_PER_DEGREE
  const total = hour * 60 + minute + equationOfTimeMinutes + longitudeCorrectionMinutes
  const dayShift = Math.floor(total / MINUTES_PER_DAY)
  const minutesOfDay = mod(total, MINUTES_PER_DAY)
  const solarHour = Math.floor(minutesOfDay / 60)
  const solarMinute = Math.floor(minutesOfDay % 60)
  return {
    ...addDays({ year, month, day }, dayShift),
    hour: solarHour,
    minute: solarMinute,
    minutesOfDay,
    dayShift,
    equationOfTimeMinutes,
    longitudeCorrectionMinutes,
    formattedTime: formatClock(solarHour, solarMinute),
  }
}

let chinaClock: Intl.DateTimeFormat | undefined

/** China's offset from UTC at a local time, in hours: usually 8, but 9 during summer time, as in July 1988. */
function getChinaOffset({ year, month, day, hour, minute }: CivilMoment) {
  chinaClock ??= new Intl.DateTimeFormat('en-US', {
    timeZone: 'Asia/Shanghai',
    hourCycle: 'h23',
    hour: 'numeric',
    minute: 'numeric',
    second: 'numeric',
  })
  // Assumes summer time. Even if that is wrong, the instant is on the right side of each clock change.
  const instant = dayNumber({ year, month, day }) * DAY_MS + (hour - CHINA_SUMMER_OFFSET) * HOUR_MS + minute * MINUTE_MS
  const parts = chinaClock.formatToParts(instant)
  const read = (type: string) => Number(parts.find((part) => part.type === type)?.value)
  const shown = read('hour') * HOUR_MS + read('minute') * MINUTE_MS + read('second') * 1000
  // Compares only the time of day, as `Intl` formats the dates of early years differently.
  return mod(shown - instant, DAY_MS) / HOUR_MS
}

/** Whether clocks at a longitude are assumed to show China's time, which is the same in all provinces. */
export const usesChinaTime = (longitude: number) => longitude >= 73 && longitude <= 135

/** Whether the clocks of a birth place showed China's summer time. */
export const isChinaSummerTime = (birth: CivilMoment, longitude: number) =>
  usesChinaTime(longitude) && getChinaOffset(birth) === CHINA_SUMMER_OFFSET

/**
 * The meridian whose time the clocks of a birth place showed. 73 to 135 degrees east counts as China, whose summer time
 * is included; elsewhere, the time zone is estimated from the longitude.
 */
export function getClockMeridian(birth: CivilMoment, longitude: number) {
  if (usesChinaTime(longitude)) return DEGREES_PER_HOUR * getChinaOffset(birth)
  return DEGREES_PER_HOUR * Math.round(longitude / DEGREES_PER_HOUR)
}

/** The true solar time of a birth, with the time zone of its place and date. */
export const computeTrueSolarTimeOfBirth = (birth: CivilMoment & { longitude: number }) =>
  computeTrueSolarTime({ ...birth, standardLongitude: getClockMeridian(birth, birth.longitude) })

/** The true solar time of a birth as saved in the profile: rounded, as `HH:MM`; `undefined` for invalid input. */
export function computeBirthSolarTime(birthday: string, birthTime: string, longitude: number): string | undefined {
  const day = parseDateKey(birthday)
  const clock = parseClock(birthTime)
  if (!day || !clock || !Number.isFinite(longitude)) return undefined
  const minutes =
    Math.round(computeTrueSolarTimeOfBirth({ ...day, ...clock, longitude }).minutesOfDay) % MINUTES_PER_DAY
  return formatClock(Math.floor(minutes / 60), minutes % 60)
}
