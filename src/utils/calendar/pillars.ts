import { DAY_MS, dayNumber, MINUTE_MS } from '../days'
import { mod } from '../numbers'
import { EARTHLY_BRANCHES, type EarthlyBranch, HEAVENLY_STEMS, type HeavenlyStem, STEM_YIN_YANG } from './elements'
import { getSolarTerms } from './solarTerms'
import { getSunLongitude } from './sun'
import { CHINA_MERIDIAN, type CivilMoment, getClockMeridian, MINUTES_PER_DEGREE } from './trueSolarTime'

/** The names of the four pillars, in the order of all charts. */
export const PILLAR_NAMES = ['年柱', '月柱', '日柱', '时柱'] as const

/** A stem (`gan`) and a branch (`zhi`): one of the 60 pairs that count years, months, days and double-hours. */
export type Pillar = { gan: HeavenlyStem; zhi: EarthlyBranch; full: string }

/** A luck pillar (大运), which covers ten years of life. `endAge` already belongs to the next one. */
export type DaYunPillar = { pillar: string; startAge: number; endAge: number }

const SIXTY_PILLARS: readonly Pillar[] = Array.from({ length: 60 }, (_, index) => {
  const gan = HEAVENLY_STEMS[index % 10]!
  const zhi = EARTHLY_BRANCHES[index % 12]!
  return { gan, zhi, full: gan + zhi }
})

/** The pillar at any index of the repeating cycle of 60; 0 is 甲子. */
export const pillarAt = (index: number) => SIXTY_PILLARS[mod(index, 60)]!

/** Whether the first solar term of a Gregorian month has come. It starts a new month pillar. */
const hasTermPassed = (year: number, month: number, day: number) => day >= getSolarTerms(year)[(month - 1) * 2]!.day

/** Whether 立春 has come, which starts a new year pillar. */
export const isAfterLichun = (year: number, month: number, day: number) =>
  month > 2 || (month === 2 && hasTermPassed(year, month, day))

/** The year 4 was a 甲子 year, with which the cycle of 60 begins. */
const FIRST_CYCLE_YEAR = 4

export const getYearPillar = (year: number, month: number, day: number) =>
  pillarAt((isAfterLichun(year, month, day) ? year : year - 1) - FIRST_CYCLE_YEAR)

/**
 * The month that begins with the first solar term of a Gregorian month. Five years have 60 months, so the cycles of
 * months and years begin together.
 */
const monthPillarAt = (year: number, month: number) => pillarAt((year - FIRST_CYCLE_YEAR) * 12 + month)

export const getMonthPillar = (year: number, month: number, day: number) =>
  monthPillarAt(year, hasTermPassed(year, month, day) ? month : month - 1)

/** The sun's longitude at 立春, the first day of the solar year, in degrees. */
const LICHUN_LONGITUDE = 315
const LICHUN_MONTH = 2
/** The sun's longitude at 小寒, the first term in January. */
const XIAOHAN_LONGITUDE = 285

type PillarsOfYearAndMonth = { year: Pillar; month: Pillar }

/** The sun's longitude at a birth. Without a birth place, the time is taken as China's. */
function getSunAtBirth(birth: CivilMoment, longitude = CHINA_MERIDIAN) {
  const clock = dayNumber(birth) * DAY_MS + (birth.hour * 60 + birth.minute) * MINUTE_MS
  // Time is ahead of UTC in the east.
  return getSunLongitude(clock - getClockMeridian(birth, longitude) * MINUTES_PER_DEGREE * MINUTE_MS)
}

/** The solar term at a birth, accurate to the minute. */
export const getSolarTermOfBirth = (birth: CivilMoment, longitude: number) =>
  getSolarTerms(birth.year)[Math.floor(mod(getSunAtBirth(birth, longitude) - XIAOHAN_LONGITUDE, 360) / 15)]!.name

/** The pillars of year and month at a birth. Both change at the exact time of a solar term, not at midnight. */
function getSolarPillars(birth: CivilMoment, longitude?: number): PillarsOfYearAndMonth {
  const { year, month } = birth
  const monthsSinceLichun = Math.floor(mod(getSunAtBirth(birth, longitude) - LICHUN_LONGITUDE, 360) / 30)
  // The last two months of a solar year begin in December and January.
  const isBeforeLichun = month <= 2 && monthsSinceLichun >= 10
  const solarYear = isBeforeLichun ? year - 1 : year
  return {
    year: pillarAt(solarYear - FIRST_CYCLE_YEAR),
    month: monthPillarAt(solarYear, LICHUN_MONTH + monthsSinceLichun),
  }
}

/** If `hour` is missing, the whole day of a solar term belongs to the new month or year. */
export const getPillarsOfYearAndMonth = (
  { year, month, day, hour, minute }: Omit<CivilMoment, 'hour'> & { hour?: number },
  longitude?: number,
): PillarsOfYearAndMonth =>
  hour === undefined
    ? { year: getYearPillar(year, month, day), month: getMonthPillar(year, month, day) }
    : getSolarPillars({ year, month, day, hour, minute }, longitude)

/** The index of 辛巳, the pillar of 1970-01-01, from which `dayNumber` counts. */
const FIRST_DAY_INDEX = 17

/** Changes at midnight, not at 23:00, when the first double-hour begins. */
export const getDayPillar = (year: number, month: number, day: number) =>
  pillarAt(dayNumber({ year, month, day }) + FIRST_DAY_INDEX)

/** 23:00 already starts 子, the first double-hour of the next day, and its stem follows from that day. */
export const getHourPillar = (hour: number, dayStemIndex: number) =>
  pillarAt(dayStemIndex * 12 + Math.floor((hour + 1) / 2))

const LUCK_PILLAR_COUNT = 8
const YEARS_PER_LUCK_PILLAR = 10
/** The same for everyone. By tradition, it depends on the solar terms around the birth. */
const FIRST_LUCK_AGE = 5

/**
 * Follows the cycle from the month pillar: forwards for men of a yang year and women of a yin year, else backwards,
 * also if the gender is missing.
 */
export function calculateDaYun(birth: { year: string; month: string }, gender?: string): DaYunPillar[] {
  const isForward = gender === (STEM_YIN_YANG[birth.year.charAt(0)] === '阳' ? 'male' : 'female')
  const start = SIXTY_PILLARS.findIndex((pillar) => pillar.full === birth.month)
  return Array.from({ length: LUCK_PILLAR_COUNT }, (_, index) => {
    const steps = index + 1
    const startAge = FIRST_LUCK_AGE + index * YEARS_PER_LUCK_PILLAR
    return {
      pillar: pillarAt(isForward ? start + steps : start - steps).full,
      startAge,
      endAge: startAge + YEARS_PER_LUCK_PILLAR,
    }
  })
}
