import { type EarthlyBranch, HEAVENLY_STEMS } from './elements'
import { getLunarZodiac } from './lunarCalendar'
import { getDayPillar, getHourPillar, getPillarsOfYearAndMonth, type Pillar } from './pillars'
import { computeTrueSolarTimeOfBirth, MINUTES_PER_DAY, type TrueSolarTime } from './trueSolarTime'

/** A clock time converted to true solar time, in the form that `BaziCalculator` returns. */
export type SolarClock = {
  hour: number
  minute: number
  /** Minutes since midnight of the civil date; negative if true solar time is still in the previous day. */
  totalMinutes: number
  dayShift: number
}

/** `shichen` is the same as `zhi`: the branch of an hour pillar is that of its double-hour. */
export type HourPillar = Pillar & { shichen: EarthlyBranch }

/**
 * The four pillars of a birth as texts, such as 甲辰; `details` also has their stems and branches. With a longitude,
 * those of day and hour follow true solar time.
 */
export type BaziChart = {
  year: string
  month: string
  day: string
  hour: string
  /** The branch of the double-hour. */
  shichen: EarthlyBranch
  details: { year: Pillar; month: Pillar; day: Pillar; hour: HourPillar }
  pillars: [year: string, month: string, day: string, hour: string]
  /** The animal of the lunar year. */
  zodiac: string
  trueSolarTime?: SolarClock
  longitude?: number
}

export const toSolarClock = ({ hour, minute, minutesOfDay, dayShift }: TrueSolarTime): SolarClock => ({
  hour,
  minute,
  totalMinutes: dayShift * MINUTES_PER_DAY + minutesOfDay,
  dayShift,
})

export function getHourPillarWithShichen(hour: number, dayStemIndex: number): HourPillar {
  const pillar = getHourPillar(hour, dayStemIndex)
  return { ...pillar, shichen: pillar.zhi }
}

/** If `hour` is missing, noon is assumed, and year and month follow the date, not the exact time of a solar term. */
export function calculateBazi(
  year: number,
  month: number,
  day: number,
  hour?: number,
  minute = 0,
  longitude?: number,
): BaziChart {
  const civil = { year, month, day, hour: hour ?? 12, minute }
  const solar = Number.isFinite(longitude)
    ? computeTrueSolarTimeOfBirth({ ...civil, longitude: longitude! })
    : undefined
  const moment = solar ?? civil
  const dayPillar = getDayPillar(moment.year, moment.month, moment.day)
  const details = {
    // `hour` as given, without noon as its default.
    ...getPillarsOfYearAndMonth({ ...civil, hour }, solar && longitude),
    day: dayPillar,
    hour: getHourPillarWithShichen(moment.hour, HEAVENLY_STEMS.indexOf(dayPillar.gan)),
  }
  return {
    year: details.year.full,
    month: details.month.full,
    day: details.day.full,
    hour: details.hour.full,
    shichen: details.hour.shichen,
    details,
    pillars: [details.year.full, details.month.full, details.day.full, details.hour.full],
    zodiac: getLunarZodiac(year, month, day),
    ...(solar && { trueSolarTime: toSolarClock(solar), longitude }),
  }
}
