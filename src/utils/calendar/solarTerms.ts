import { type CalendarDay, daysBetween, toCalendarDay } from '../days'

export type SolarTerm = { name: string; month: number; day: number }
export type Season = '春' | '夏' | '秋' | '冬'

/**
 * In calendar order, with the constants that give their day in the 20th (up to 2000) and the 21st century. This gives
 * the published date, which doesn't always follow from `getSunLongitude`: until 1928, it is based on the local time of
 * Beijing, and in 1979 and 2084, a term is only seconds from midnight.
 */
const SOLAR_TERM_COEFFICIENTS = [
  { name: '小寒', month: 1, c20: 6.11, c21: 5.4055 },
  { name: '大寒', month: 1, c20: 20.84, c21: 20.12 },
  { name: '立春', month: 2, c20: 4.6295, c21: 3.87 },
  { name: '雨水', month: 2, c20: 19.4599, c21: 18.73 },
  { name: '惊蛰', month: 3, c20: 6.3826, c21: 5.63 },
  { name: '春分', month: 3, c20: 21.4155, c21: 20.646 },
  { name: '清明', month: 4, c20: 5.59, c21: 4.81 },
  { name: '谷雨', month: 4, c20: 20.888, c21: 20.1 },
  { name: '立夏', month: 5, c20: 6.318, c21: 5.52 },
  { name: '小满', month: 5, c20: 21.86, c21: 21.04 },
  { name: '芒种', month: 6, c20: 6.5, c21: 5.678 },
  { name: '夏至', month: 6, c20: 22.2, c21: 21.37 },
  { name: '小暑', month: 7, c20: 7.928, c21: 7.108 },
  { name: '大暑', month: 7, c20: 23.65, c21: 22.83 },
  { name: '立秋', month: 8, c20: 8.35, c21: 7.5 },
  { name: '处暑', month: 8, c20: 23.95, c21: 23.13 },
  { name: '白露', month: 9, c20: 8.44, c21: 7.646 },
  { name: '秋分', month: 9, c20: 23.822, c21: 23.042 },
  { name: '寒露', month: 10, c20: 9.098, c21: 8.318 },
  { name: '霜降', month: 10, c20: 24.218, c21: 23.438 },
  { name: '立冬', month: 11, c20: 8.218, c21: 7.438 },
  { name: '小雪', month: 11, c20: 23.08, c21: 22.36 },
  { name: '大雪', month: 12, c20: 7.9, c21: 7.18 },
  { name: '冬至', month: 12, c20: 22.6, c21: 21.94 },
] as const

/** Days to add in years in which a term is so close to midnight that the formula gives the wrong date. */
const SOLAR_TERM_CORRECTIONS: Readonly<Record<string, Readonly<Record<number, number>>>> = {
  小寒: { 1912: -1, 1982: 1, 2019: -1 },
  大寒: { 1909: -1, 2082: 1 },
  立春: { 1914: -1, 1947: -1 },
  雨水: { 1923: -1, 2026: -1 },
  惊蛰: { 1915: -1, 1948: -1 },
  小满: { 2008: 1 },
  芒种: { 1902: 1 },
  小暑: { 1925: 1, 2016: 1 },
  大暑: { 1922: 1 },
  立秋: { 2002: 1 },
  秋分: { 1942: 1 },
  寒露: { 1912: -1 },
  霜降: { 2089: 1 },
  立冬: { 2089: 1 },
  小雪: { 1978: 1 },
  大雪: { 1917: -1 },
  冬至: { 1914: 1, 1947: 1, 1951: 1, 1980: 1, 1984: 1, 2021: -1 },
}

/** A solar year is this much longer than 365 days, so each term comes later every year, until a leap day. */
const YEARLY_DRIFT_DAYS = 0.2422

const leapYearsUpTo = (year: number) => Math.floor(year / 4) - Math.floor(year / 100) + Math.floor(year / 400)

function computeSolarTerms(year: number): SolarTerm[] {
  const century = year <= 2000 ? 1900 : 2000
  return SOLAR_TERM_COEFFICIENTS.map(({ name, month, c20, c21 }) => {
    const driftedDay = (year - century) * YEARLY_DRIFT_DAYS + (century === 1900 ? c20 : c21)
    // Terms in January and February come before this year's leap day.
    const leapDays = leapYearsUpTo(month <= 2 ? year - 1 : year) - leapYearsUpTo(century)
    return { name, month, day: Math.floor(driftedDay) - leapDays + (SOLAR_TERM_CORRECTIONS[name]?.[year] ?? 0) }
  })
}

const termsByYear = new Map<number, readonly SolarTerm[]>()

/** The 24 solar terms of a Gregorian year, from 小寒 in January to 冬至 in December. */
export function getSolarTerms(year: number): readonly SolarTerm[] {
  let terms = termsByYear.get(year)
  if (!terms) {
    terms = computeSolarTerms(year)
    termsByYear.set(year, terms)
  }
  return terms
}

const isOnOrAfter = (day: CalendarDay, term: SolarTerm) =>
  day.month > term.month || (day.month === term.month && day.day >= term.day)

/** The latest first. */
const SEASON_STARTS: readonly [term: string, season: Season][] = [
  ['立冬', '冬'],
  ['立秋', '秋'],
  ['立夏', '夏'],
  ['立春', '春'],
]

/** The season of the date's local calendar day; each begins on its own solar term. */
export function getSeason(date: Date): Season {
  const day = toCalendarDay(date)
  const terms = getSolarTerms(day.year)
  const started = SEASON_STARTS.find(([name]) => terms.some((term) => term.name === name && isOnOrAfter(day, term)))
  // Before 立春, it is still last year's winter.
  return started?.[1] ?? '冬'
}

/** The latest solar term on or before the date's local calendar day, and the days since. */
export function getLastSolarTerm(date: Date): { name: string; daysDiff: number } {
  const day = toCalendarDay(date)
  const thisYear = getSolarTerms(day.year).findLast((term) => isOnOrAfter(day, term))
  if (thisYear) return { name: thisYear.name, daysDiff: daysBetween({ ...thisYear, year: day.year }, day) }
  const lastYear = getSolarTerms(day.year - 1).at(-1)!
  return { name: lastYear.name, daysDiff: daysBetween({ ...lastYear, year: day.year - 1 }, day) }
}

/** The first solar term after the date's local calendar day. */
export function getNextSolarTerm(date: Date): SolarTerm {
  const day = toCalendarDay(date)
  return getSolarTerms(day.year).find((term) => !isOnOrAfter(day, term)) ?? getSolarTerms(day.year + 1)[0]!
}
