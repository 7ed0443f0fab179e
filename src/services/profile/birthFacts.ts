/** Facts derived from a birth: zodiac sign, zodiac animal, lunar date, age, double-hour and true solar time. */

import { EARTHLY_BRANCHES } from '@/utils/calendar/elements'
import { LunarCalendar, type LunarDate } from '@/utils/calendar/lunarCalendar'
import { pillarAt } from '@/utils/calendar/pillars'
import { CHINA_MERIDIAN, computeBirthSolarTime } from '@/utils/calendar/trueSolarTime'
import { getZodiacSign } from '@/utils/calendar/zodiacSigns'
import { formatClock, fullYears, parseClock, parseDateKey, toCalendarDay } from '@/utils/days'
import { resolvePhysiologicalAge } from '../wellness/physiologicalAge'
import type { UserProfile } from './userProfile'

export const SHICHEN_NAMES = EARTHLY_BRANCHES.map((branch) => `${branch}时`)

/** Full years since a birthday; `undefined` if it is invalid or in the future. */
export function getAge(birthday: string, today = new Date()): number | undefined {
  const birth = parseDateKey(birthday)
  const age = birth && fullYears(birth, toCalendarDay(today))
  return age !== undefined && age >= 0 ? age : undefined
}

/** 庚午年 正月初一 */
export function formatLunarBirthday(birthday: string): string | undefined {
  const lunar = readLunarBirthday(birthday)
  return lunar && nameLunarDate(lunar)
}

// The cycle of year pillars began in the year 4.
const nameLunarDate = ({ lunarYear, lunarMonthStr, lunarDayStr }: LunarDate) =>
  `${pillarAt(lunarYear - 4).full}年 ${lunarMonthStr}${lunarDayStr}`

/** `undefined` without a birthday, or if its year is not in the lunar table and the device has no Chinese calendar. */
export function readLunarBirthday(birthday: string): LunarDate | undefined {
  const birth = parseDateKey(birthday)
  try {
    return birth && LunarCalendar.solarToLunar(birth.year, birth.month, birth.day)
  } catch {
    return undefined
  }
}

type BirthFacts = Pick<UserProfile, 'zodiac' | 'chineseZodiac' | 'lunarDate' | 'age' | 'physiologicalAge'>

/**
 * The profile fields that are derived from a birthday; an empty object if it is invalid. The physiological age also
 * depends on the newest fitness test.
 */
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

/** The double-hour of a birth time, such as 辰时. */
export function getShichen(birthTime: string): string | undefined {
  const clock = parseClock(birthTime)
  return clock && LunarCalendar.getShichen(clock.hour).name
}

/** Returns the birth time if it is in the double-hour, otherwise the middle of the double-hour. */
export function fitBirthTime({ shichen, birthTime }: Pick<UserProfile, 'shichen' | 'birthTime'>): string {
  if (getShichen(birthTime) === shichen) return birthTime
  const index = SHICHEN_NAMES.indexOf(shichen)
  return index < 0 ? birthTime : formatClock(index * 2, 0)
}

/**
 * The longitude for the solar time of a birth: that of the birth place, else of the residence, else 120° E, on which
 * Chinese time is based. A residence that was saved without coordinates may contain 0.
 */
export const resolveChartLongitude = ({ birthPlace, residencePlace }: Places): number =>
  birthPlace?.longitude ?? (residencePlace?.longitude || CHINA_MERIDIAN)

type Places = Partial<Pick<UserProfile, 'birthPlace' | 'residencePlace'>>

/** Recomputes the true solar time of birth; the old one stays if that is not possible. */
export function withSolarTime(profile: UserProfile): UserProfile {
  const solarTime = computeBirthSolarTime(profile.birthday, profile.birthTime, resolveChartLongitude(profile))
  return solarTime && solarTime !== profile.solarTime ? { ...profile, solarTime } : profile
}
