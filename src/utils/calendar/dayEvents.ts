import { addDays, type CalendarDay, toCalendarDay } from '../days'
import { LunarCalendar } from './lunarCalendar'
import { getSolarTerms } from './solarTerms'

const GREGORIAN_FESTIVALS: Readonly<Record<string, string>> = {
  '1-1': '元旦',
  '2-14': '情人节',
  '3-12': '植树节',
  '4-1': '愚人节',
  '5-1': '劳动节',
  '6-1': '儿童节',
  '10-1': '国庆节',
  '12-24': '平安夜',
  '12-25': '圣诞节',
}

/** 除夕 is missing here: the last day of the year is the 29th or the 30th of its month. */
const LUNAR_FESTIVALS: Readonly<Record<string, string>> = {
  正月初一: '春节',
  正月十五: '元宵节',
  二月初二: '龙抬头',
  五月初五: '端午节',
  七月初七: '七夕节',
  七月十五: '中元节',
  八月十五: '中秋节',
  九月初九: '重阳节',
  腊月初八: '腊八节',
  腊月廿三: '小年',
  腊月廿四: '小年',
}

/** `lunarDate`: the lunar month and day of a lunar festival. */
export type DayEvent = { name: string; lunarDate?: string } & (
  | { isFestival: true; isSolarTerm: false }
  | { isFestival: false; isSolarTerm: true }
)

function readLunarDay({ year, month, day }: CalendarDay): { month: string; day: string } {
  try {
    const lunar = LunarCalendar.solarToLunar(year, month, day)
    return { month: lunar.lunarMonthStr, day: lunar.lunarDayStr }
  } catch {
    // The platform has no Chinese calendar, which only years outside the table of `lunarYears.ts` need.
    return { month: '', day: '' }
  }
}

/** The lunar month and day of the date's local calendar day; empty strings if it can't be converted. */
export const getLunarMonthDay = (date: Date) => readLunarDay(toCalendarDay(date))

function findLunarFestival(day: CalendarDay): DayEvent | null {
  const lunar = readLunarDay(day)
  const lunarDate = lunar.month + lunar.day
  const isLastOfYear = lunar.month === '腊月' && readLunarDay(addDays(day, 1)).month === '正月'
  const name = isLastOfYear ? '除夕' : LUNAR_FESTIVALS[lunarDate]
  return name ? { name, isFestival: true, isSolarTerm: false, lunarDate } : null
}

function findGregorianFestival({ month, day }: CalendarDay): DayEvent | null {
  const name = GREGORIAN_FESTIVALS[`${month}-${day}`]
  return name ? { name, isFestival: true, isSolarTerm: false } : null
}

function findSolarTerm({ year, month, day }: CalendarDay): DayEvent | null {
  const term = getSolarTerms(year).find((each) => each.month === month && each.day === day)
  return term ? { name: term.name, isFestival: false, isSolarTerm: true } : null
}

/**
 * The events of the date's local calendar day, in this order: lunar festival, solar term, Gregorian festival. There is
 * one exception: 元旦, a public holiday, comes before 腊八节.
 */
export function getDayEvents(date: Date): DayEvent[] {
  const day = toCalendarDay(date)
  const events = [findLunarFestival(day), findSolarTerm(day), findGregorianFestival(day)].filter(
    (event) => event !== null,
  )
  const isNewYear = events.at(-1)?.name === '元旦'
  return isNewYear && events[0]?.name === '腊八节' ? events.toReversed() : events
}

/** The first event of the day. */
export const getDayEvent = (date: Date): DayEvent | null => getDayEvents(date)[0] ?? null
