import { addDays, DAY_MS, dayNumber, dayOfYear, formatClock, HOUR_MS, parseClock, parseDateKey } from '../days'
import { mod } from '../numbers'

/** By it all clocks of China go. */
export const CHINA_MERIDIAN = 120
const MINUTES_OF_DAY = 1440

/** A date with the time that the clocks showed. */
export type CivilMoment = { year: number; month: number; day: number; hour: number; minute: number }

export type TrueSolarTime = CivilMoment & {
  /** Minutes since midnight with their fraction. */
  minutesOfDay: number
  /** The days by which the correction moved the date: -1, 0 or 1. */
  dayShift: number
  equationOfTimeMinutes: number
  longitudeCorrectionMinutes: number
  /** HH:MM */
  formattedTime: string
}

export const getDayOfYear = (year: number, month: number, day: number) => dayOfYear({ year, month, day })

/** The minutes by which the sun runs ahead of an even clock. */
export function getEquationOfTime(year: number, month: number, day: number) {
  const angle = ((2 * Math.PI) / 365) * (getDayOfYear(year, month, day) - 81)
  return 9.87 * Math.sin(2 * angle) - 7.53 * Math.cos(angle) - 1.5 * Math.sin(angle)
}

/** What a sundial at a longitude (degrees east) shows when the clocks of a standard meridian show a time. */
export function computeTrueSolarTime(
  moment: CivilMoment & { longitude: number; standardLongitude?: number },
): TrueSolarTime {
  const { year, month, day, hour, minute, longitude, standardLongitude } = moment
  const meridian = Number.isFinite(standardLongitude) ? standardLongitude! : CHINA_MERIDIAN
  const equationOfTimeMinutes = getEquationOfTime(year, month, day)
  const longitudeCorrectionMinutes = (longitude - meridian) * 4
  const total = hour * 60 + minute + equationOfTimeMinutes + longitudeCorrectionMinutes
  const dayShift = Math.floor(total / MINUTES_OF_DAY)
  const minutesOfDay = mod(total, MINUTES_OF_DAY)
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

/** The hours by which China's clocks were ahead of UTC when they showed a time; nine in the summers of some years. */
function getChinaOffset({ year, month, day, hour, minute }: CivilMoment) {
  chinaClock ??= new Intl.DateTimeFormat('en-US', {
    timeZone: 'Asia/Shanghai',
    hourCycle: 'h23',
    hour: 'numeric',
    minute: 'numeric',
    second: 'numeric',
  })
  // Read as summer time, a moment lies before the change of clocks exactly when summer time still holds.
  const instant = dayNumber({ year, month, day }) * DAY_MS + (hour - 9) * HOUR_MS + minute * 60_000
  const parts = chinaClock.formatToParts(instant)
  const read = (type: string) => Number(parts.find((part) => part.type === type)?.value)
  const shown = read('hour') * HOUR_MS + read('minute') * 60_000 + read('second') * 1000
  // China is less than a day ahead, so that the date, which far years write differently, isn't needed.
  return mod(shown - instant, DAY_MS) / HOUR_MS
}

const keepsChinaClocks = (longitude: number) => longitude >= 73 && longitude <= 135

/** Whether the clocks of a birth place showed China's summer time, an hour ahead of its standard time. */
export const isChinaSummerTime = (birth: CivilMoment, longitude: number) =>
  keepsChinaClocks(longitude) && getChinaOffset(birth) === 9

/**
 * The meridian that the clocks of a birth place kept to. From 73 to 135 degrees east these are China's clocks, summer
 * time included; elsewhere the nearest full hour stands in for the local zone.
 */
export function getBirthMeridian(birth: CivilMoment, longitude: number) {
  if (keepsChinaClocks(longitude)) return 15 * getChinaOffset(birth)
  return 15 * Math.round(longitude / 15)
}

/** The true solar time of a birth, by the clocks of its place and time. */
export const computeTrueSolarTimeOfBirth = (birth: CivilMoment & { longitude: number }) =>
  computeTrueSolarTime({ ...birth, standardLongitude: getBirthMeridian(birth, birth.longitude) })

/** The true solar time of a birth as the profile keeps it, `HH:MM` to the nearest minute; nothing for unreadable input. */
export function computeBirthSolarTime(birthday: string, birthTime: string, longitude: number): string | undefined {
  const day = parseDateKey(birthday)
  const clock = parseClock(birthTime)
  if (!day || !clock || !Number.isFinite(longitude)) return undefined
  const minutes = Math.round(computeTrueSolarTimeOfBirth({ ...day, ...clock, longitude }).minutesOfDay) % MINUTES_OF_DAY
  return formatClock(Math.floor(minutes / 60), minutes % 60)
}
