import { type CalendarDay, DAY_MS, dayNumber, fromDayNumber, toCalendarDay } from '../days'
import { mod } from '../numbers'
import { EARTHLY_BRANCHES, type EarthlyBranch } from './elements'
import {
  findLunarYear,
  getLeapMonth,
  getLeapMonthDays,
  getLunarMonthDays,
  getLunarMonths,
  getLunarYearDays,
} from './lunarYears'
import { getDayPillar, getMonthPillar, getYearPillar } from './pillars'

export const LUNAR_ZODIAC_ANIMALS = ['鼠', '牛', '虎', '兔', '龙', '蛇', '马', '羊', '猴', '鸡', '狗', '猪'] as const
export const LUNAR_MONTH_NAMES = ['正', '二', '三', '四', '五', '六', '七', '八', '九', '十', '冬', '腊'] as const
// biome-ignore format: ten days per line
export const LUNAR_DAY_NAMES = [
  '初一', '初二', '初三', '初四', '初五', '初六', '初七', '初八', '初九', '初十',
  '十一', '十二', '十三', '十四', '十五', '十六', '十七', '十八', '十九', '二十',
  '廿一', '廿二', '廿三', '廿四', '廿五', '廿六', '廿七', '廿八', '廿九', '三十',
] as const

/** A day of the lunar calendar. A leap month has the same number as the month before it. */
export type LunarDate = {
  lunarYear: number
  lunarMonth: number
  lunarDay: number
  isLeap: boolean
  /** 2023年 */
  lunarYearStr: string
  /** 正月, 闰二月 */
  lunarMonthStr: string
  /** 初一 */
  lunarDayStr: string
  /** 2023年 闰二月初一 */
  lunarFullStr: string
}

type LunarPosition = Pick<LunarDate, 'lunarYear' | 'lunarMonth' | 'lunarDay' | 'isLeap'>

function findInTable(date: CalendarDay): LunarPosition | undefined {
  const lunarYear = findLunarYear(date)
  if (lunarYear === undefined) return undefined
  const day = dayNumber(date)
  const month = getLunarMonths(lunarYear).findLast(({ firstDay }) => firstDay <= day)!
  return { lunarYear, lunarMonth: month.month, lunarDay: day - month.firstDay + 1, isLeap: month.isLeap }
}

/** `Intl` covers all years, but is off by a day in some, so it is used only for years outside the table. */
let platformCalendar: Intl.DateTimeFormat | undefined

function convertWithIntl(date: CalendarDay): LunarPosition {
  platformCalendar ??= new Intl.DateTimeFormat('en-u-ca-chinese', {
    year: 'numeric',
    month: 'numeric',
    day: 'numeric',
    timeZone: 'UTC',
  })
  const parts = platformCalendar.formatToParts(dayNumber(date) * DAY_MS)
  const read = (type: string) => parts.find((part) => part.type === type)?.value ?? ''
  const position = {
    lunarYear: Number.parseInt(read('relatedYear'), 10),
    lunarMonth: Number.parseInt(read('month'), 10),
    lunarDay: Number.parseInt(read('day'), 10),
    isLeap: read('month').endsWith('bis'),
  }
  if (Number.isNaN(position.lunarYear)) throw new RangeError('The platform has no Chinese calendar')
  return position
}

function solarToLunar(year: number, month: number, day: number): LunarDate {
  const date = { year, month, day }
  const { lunarYear, lunarMonth, lunarDay, isLeap } = findInTable(date) ?? convertWithIntl(date)
  const lunarYearStr = `${lunarYear}年`
  const lunarMonthStr = `${isLeap ? '闰' : ''}${LUNAR_MONTH_NAMES[lunarMonth - 1]}月`
  const lunarDayStr = LUNAR_DAY_NAMES[lunarDay - 1]!
  const lunarFullStr = `${lunarYearStr} ${lunarMonthStr}${lunarDayStr}`
  return { lunarYear, lunarMonth, lunarDay, isLeap, lunarYearStr, lunarMonthStr, lunarDayStr, lunarFullStr }
}

/**
 * A leap month has the number of the month before it; if the year lacks this leap month, the regular one is used.
 * Throws for years outside the table (1900 to 2049), unlike `solarToLunar`.
 */
function lunarToSolar(year: number, month: number, day: number, isLeap = false): CalendarDay {
  const candidates = getLunarMonths(year).filter((each) => each.month === month)
  const match = candidates.find((each) => each.isLeap === isLeap) ?? candidates[0]
  if (!match) throw new RangeError(`No lunar month ${month}`)
  return fromDayNumber(match.firstDay + day - 1)
}

const SHICHEN = [
  { name: '子时', index: 0, start: 23, end: 1 },
  { name: '丑时', index: 1, start: 1, end: 3 },
  { name: '寅时', index: 2, start: 3, end: 5 },
  { name: '卯时', index: 3, start: 5, end: 7 },
  { name: '辰时', index: 4, start: 7, end: 9 },
  { name: '巳时', index: 5, start: 9, end: 11 },
  { name: '午时', index: 6, start: 11, end: 13 },
  { name: '未时', index: 7, start: 13, end: 15 },
  { name: '申时', index: 8, start: 15, end: 17 },
  { name: '酉时', index: 9, start: 17, end: 19 },
  { name: '戌时', index: 10, start: 19, end: 21 },
  { name: '亥时', index: 11, start: 21, end: 23 },
] as const

/** The double-hour of a clock hour. 子时 spans midnight, so the comparison misses it, and it is the default. */
const getShichen = (hour: number) => SHICHEN.find(({ start, end }) => start <= hour && hour < end) ?? SHICHEN[0]

/** The zodiac animal of a branch, such as 龙 for 辰. */
export const getBranchAnimal = (branch: EarthlyBranch) => LUNAR_ZODIAC_ANIMALS[EARTHLY_BRANCHES.indexOf(branch)]!

/** The animal of a lunar year. */
const getZodiac = (year: number) => LUNAR_ZODIAC_ANIMALS[mod(year - 4, 12)]!

/** The animal of the lunar year that contains a Gregorian date. */
export const getLunarZodiac = (year: number, month: number, day: number) =>
  getZodiac(solarToLunar(year, month, day).lunarYear)

/** The pillars of year, month and day for the date's local calendar day. */
function getFullGanzhi(date: Date) {
  const { year, month, day } = toCalendarDay(date)
  const dayPillar = getDayPillar(year, month, day)
  return {
    year: getYearPillar(year, month, day).full,
    month: getMonthPillar(year, month, day).full,
    day: dayPillar.full,
    dayGan: dayPillar.gan,
    dayZhi: dayPillar.zhi,
  }
}

/** The lunar calendar: its dates, their names, and the stem-branch names of years, months and days. */
export const LunarCalendar = {
  /** The epoch milliseconds of a Gregorian date's UTC midnight. */
  toUtcMs: (year: number, month: number, day: number) => dayNumber({ year, month, day }) * DAY_MS,
  getLeapMonth,
  getLeapMonthDays,
  getLunarMonthDays,
  getLunarYearDays,
  solarToLunar,
  lunarToSolar,
  getShichen,
  getZodiac,
  getFullGanzhi,
  formatLunarDate: (date: LunarDate) => date.lunarMonthStr + date.lunarDayStr,
  formatFullLunarDate: (date: LunarDate) => date.lunarFullStr,
}
