import { EARTHLY_BRANCHES } from '@/utils/calendar/elements'
import { LunarCalendar, type LunarDate } from '@/utils/calendar/lunarCalendar'
import { pillarAt } from '@/utils/calendar/pillars'
import { CHINA_MERIDIAN, computeBirthSolarTime } from '@/utils/calendar/trueSolarTime'
import { getZodiacSign } from '@/utils/calendar/zodiacSigns'
import { formatClock, fullYears, parseClock, parseDateKey, toCalendarDay } from '@/utils/days'
import { resolvePhysiologicalAge } from '../wellness/physiologicalAge'
import type { UserProfile } from './userProfile'

/** What follows from a birth: sign, zodiac animal, lunar date, age, double-hour and true solar time. */

export const SHICHEN_NAMES = EARTHLY_BRANCHES.map((branch) => `${branch}时`)

/** The full years since a birthday; an unreadable one, or one that lies ahead, gives nothing. */
export function getAge(birthday: string, today = new Date()): number | undefined {
  const birth = parseDateKey(birthday)
  const age = birth && fullYears(birth, toCalendarDay(today))
  return age !== undefined && age >= 0 ? age : undefined
}

/** 庚午年 正月初一 */
export function getLunarBirthday(birthday: string): string | undefined {
  const lunar = readLunarBirthday(birthday)
  return lunar && nameLunarDate(lunar)
}

const nameLunarDate = ({ lunarYear, lunarMonthStr, lunarDayStr }: LunarDate) =>
  `${pillarAt(lunarYear - 4).full}年 ${lunarMonthStr}${lunarDayStr}`

/** Nothing without a birthday, nor for a year beyond the lunar table on a device without a Chinese calendar. */
export function readLunarBirthday(birthday: string): LunarDate | undefined {
  const birth = parseDateKey(birthday)
  try {
    return birth && LunarCalendar.solarToLunar(birth.year, birth.month, birth.day)
  } catch {
    return undefined
  }
}

type BirthFacts = Pick<UserProfile, 'zodiac' | 'chineseZodiac' | 'lunarDate' | 'age' | 'physiologicalAge'>

/** The profile fields that a birthday decides; an unreadable birthday decides none. */
export function getBirthFacts(birthday: string): Partial<BirthFacts> {
  const birth = parseDateKey(birthday)
  const lunar = readLunarBirthday(birthday)
  if (!birth || !lunar) return {}
  const age = getAge(birthday)
  return {
    zodiac: getZodiacSign(birth.month, birth.day),
    chineseZodiac: LunarCalendar.getZodiac(lunar.lunarYear),
    lunarDate: nameLunarDate(lunar),
    ...(age !== undefined && { age, physiologicalAge: resolvePhysiologicalAge(age) }),
  }
}

/** The double-hour of a birth time. */
export function getShichen(birthTime: string): string | undefined {
  const clock = parseClock(birthTime)
  return clock && LunarCalendar.getShichen(clock.hour).name
}

/** A birth time that lies in the double-hour: the given one when it does, else the middle. */
export function fitBirthTime({ shichen, birthTime }: Pick<UserProfile, 'shichen' | 'birthTime'>): string {
  if (getShichen(birthTime) === shichen) return birthTime
  const index = SHICHEN_NAMES.indexOf(shichen)
  return index < 0 ? birthTime : formatClock(index * 2, 0)
}

/**
 * The longitude that corrects a birth: the birth place's, else that of the residence, else that of China's clocks. A
 * residence that was saved without coordinates may hold 0.
 */
export const resolveChartLongitude = ({ birthPlace, residencePlace }: Places): number =>
  birthPlace?.longitude ?? (residencePlace?.longitude || CHINA_MERIDIAN)

type Places = Partial<Pick<UserProfile, 'birthPlace' | 'residencePlace'>>

/** Renews the true solar time of birth; what can't be computed leaves the old one. */
export function withSolarTime(profile: UserProfile): UserProfile {
  const solarTime = computeBirthSolarTime(profile.birthday, profile.birthTime, resolveChartLongitude(profile))
  return solarTime && solarTime !== profile.solarTime ? { ...profile, solarTime } : profile
}
