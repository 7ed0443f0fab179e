import { DAY_MS, dayNumber } from '../days'
import { mod } from '../numbers'
import { EARTHLY_BRANCHES, type EarthlyBranch, HEAVENLY_STEMS, type HeavenlyStem, STEM_YIN_YANG } from './elements'
import { getSolarTerms } from './solarTerms'
import { getSunLongitude } from './sun'
import { CHINA_MERIDIAN, type CivilMoment, getBirthMeridian } from './trueSolarTime'

/** The pillars of a birth in the order in which all charts name them. */
export const PILLAR_NAMES = ['年柱', '月柱', '日柱', '时柱'] as const

/** A stem with a branch, one of the sixty pairs that years, months, days and double-hours run through. */
export type Pillar = { gan: HeavenlyStem; zhi: EarthlyBranch; full: string }

/** One of the eight pillars that rule ten years of life each. */
export type DaYunPillar = { pillar: string; startAge: number; endAge: number }

const SIXTY_PILLARS: readonly Pillar[] = Array.from({ length: 60 }, (_, index) => {
  const gan = HEAVENLY_STEMS[index % 10]!
  const zhi = EARTHLY_BRANCHES[index % 12]!
  return { gan, zhi, full: gan + zhi }
})

/** The pillar at a place in the endless round of sixty, 0 for 甲子. */
export const pillarAt = (index: number) => SIXTY_PILLARS[mod(index, 60)]!

/** Each Gregorian month holds one term that begins a month of the pillars; 立春 in February also begins the year. */
const hasTermPassed = (year: number, month: number, day: number) => day >= getSolarTerms(year)[(month - 1) * 2]!.day

/** Whether the year's 立春 has come. */
export const isAfterLichun = (year: number, month: number, day: number) =>
  month > 2 || (month === 2 && hasTermPassed(year, month, day))

export const getYearPillar = (year: number, month: number, day: number) =>
  pillarAt((isAfterLichun(year, month, day) ? year : year - 1) - 4)

export const getMonthPillar = (year: number, month: number, day: number) =>
  pillarAt((year + 1) * 12 + (hasTermPassed(year, month, day) ? month : month - 1))

const SPRING = 315
/** 小寒, in January. */
const FIRST_TERM_OF_YEAR = 285

type PillarsOfYearAndMonth = { year: Pillar; month: Pillar }

/** Where the sun stood at a birth. Clocks without a known place are taken as China's. */
function getSunAtBirth(birth: CivilMoment, longitude = CHINA_MERIDIAN) {
  const clock = dayNumber(birth) * DAY_MS + (birth.hour * 60 + birth.minute) * 60_000
  return getSunLongitude(clock - getBirthMeridian(birth, longitude) * 4 * 60_000)
}

/** The solar term in which a birth lies, to the minute. */
export const getSolarTermOfBirth = (birth: CivilMoment, longitude: number) =>
  getSolarTerms(birth.year)[Math.floor(mod(getSunAtBirth(birth, longitude) - FIRST_TERM_OF_YEAR, 360) / 15)]!.name

/** The pillars of year and month at a birth: both change at the very moment at which the sun reaches their term. */
function getSolarPillars(birth: CivilMoment, longitude?: number): PillarsOfYearAndMonth {
  const { year, month } = birth
  const monthsOfYear = Math.floor(mod(getSunAtBirth(birth, longitude) - SPRING, 360) / 30)
  const solarYear = month <= 2 && monthsOfYear >= 10 ? year - 1 : year
  return { year: pillarAt(solarYear - 4), month: pillarAt((solarYear + 1) * 12 + 2 + monthsOfYear) }
}

/** Without an hour they are those of a whole day, by its date. */
export const getPillarsOfYearAndMonth = (
  { year, month, day, hour, minute }: Omit<CivilMoment, 'hour'> & { hour?: number },
  longitude?: number,
): PillarsOfYearAndMonth =>
  hour === undefined
    ? { year: getYearPillar(year, month, day), month: getMonthPillar(year, month, day) }
    : getSolarPillars({ year, month, day, hour, minute }, longitude)

export const getDayPillar = (year: number, month: number, day: number) => pillarAt(dayNumber({ year, month, day }) + 17)

/** From 23:00 on runs the first double-hour of the following day, 子, and has that day's stem. */
export const getHourPillar = (hour: number, dayStemIndex: number) =>
  pillarAt(dayStemIndex * 12 + Math.floor((hour + 1) / 2))

/** Luck walks on from the month of birth, forwards for a man of a yang year and a woman of a yin year. */
export function calculateDaYun(birth: { year: string; month: string }, gender?: string): DaYunPillar[] {
  const isForward = gender === (STEM_YIN_YANG[birth.year.charAt(0)] === '阳' ? 'male' : 'female')
  const start = SIXTY_PILLARS.findIndex((pillar) => pillar.full === birth.month)
  return Array.from({ length: 8 }, (_, step) => ({
    pillar: pillarAt(start + (isForward ? step + 1 : -step - 1)).full,
    startAge: step * 10 + 5,
    endAge: step * 10 + 15,
  }))
}
