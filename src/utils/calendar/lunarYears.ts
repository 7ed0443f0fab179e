import { type CalendarDay, dayNumber } from '../days'

const FIRST_YEAR = 1900

/**
 * The months of each lunar year from 1900. Bits 0 to 3: the number of the leap month, or 0. Bits 15 down to 4: months 1
 * to 12, set if the month has 30 days, not 29. Bit 16: the same for the leap month.
 */
// biome-ignore format: ten years per line
export const LUNAR_YEAR_INFO: readonly number[] = [
  19416, 19168, 42352, 21717, 53856, 55632, 91476, 22176, 39632, 21970, // 1900
  19168, 42422, 42192, 53840, 119381, 46400, 54944, 44450, 38320, 84343, // 1910
  18800, 42160, 46261, 27216, 27968, 109396, 11104, 38256, 21234, 18800, // 1920
  25958, 54432, 59984, 92821, 23248, 11104, 100067, 37600, 116951, 51536, // 1930
  54432, 120998, 46416, 22176, 107956, 9680, 37584, 53938, 43344, 46423, // 1940
  27808, 46416, 86869, 19872, 42416, 83315, 21168, 43432, 59728, 27296, // 1950
  44710, 43856, 19296, 43748, 42352, 21088, 62051, 55632, 23383, 22176, // 1960
  38608, 19925, 19152, 42192, 54484, 53840, 54616, 46400, 46752, 103846, // 1970
  38320, 18864, 43380, 42160, 45690, 27216, 27968, 44870, 43872, 38256, // 1980
  19189, 18800, 25776, 29859, 59984, 27480, 23232, 43872, 38613, 37600, // 1990
  51552, 55636, 54432, 55888, 30034, 22176, 43959, 9680, 37584, 51893, // 2000
  43344, 46240, 47780, 44368, 21977, 19360, 42416, 86390, 21168, 43312, // 2010
  31060, 27296, 44368, 23378, 19296, 42726, 42208, 53856, 60005, 54576, // 2020
  23200, 30371, 38608, 19195, 19152, 42192, 118966, 53840, 54560, 56645, // 2030
  46496, 22224, 21938, 18864, 42359, 42160, 43600, 111189, 27936, 44448, // 2040
]

function getYearInfo(year: number) {
  const info = LUNAR_YEAR_INFO[year - FIRST_YEAR]
  if (info === undefined) throw new RangeError(`The table holds no lunar year ${year}`)
  return info
}

/** The number of the month before the leap month; 0 if the year has none. */
export const getLeapMonth = (year: number) => getYearInfo(year) & 15

export function getLeapMonthDays(year: number) {
  if (!getLeapMonth(year)) return 0
  return getYearInfo(year) & 0x10000 ? 30 : 29
}

export function getLunarMonthDays(year: number, month: number, isLeap = false) {
  if (isLeap && month === getLeapMonth(year)) return getLeapMonthDays(year)
  return getYearInfo(year) & (0x10000 >> month) ? 30 : 29
}

const MONTHS = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12]

export const getLunarYearDays = (year: number) =>
  MONTHS.reduce((days, month) => days + getLunarMonthDays(year, month), getLeapMonthDays(year))

/** The first day of each lunar year in the table, and of the year after it, as a `dayNumber`. */
const newYearDays = [dayNumber({ year: FIRST_YEAR, month: 1, day: 31 })]
for (const index of LUNAR_YEAR_INFO.keys()) newYearDays.push(newYearDays[index]! + getLunarYearDays(FIRST_YEAR + index))

/** A leap month has the same number as the month before it. `firstDay` is a `dayNumber`. */
export type LunarMonth = { month: number; isLeap: boolean; firstDay: number }

const monthsByYear = new Map<number, readonly LunarMonth[]>()

/** The 12 or 13 months of a lunar year, in order. */
export function getLunarMonths(year: number) {
  const known = monthsByYear.get(year)
  if (known) return known
  const leapMonth = getLeapMonth(year)
  let firstDay = newYearDays[year - FIRST_YEAR]!
  const months: LunarMonth[] = []
  const add = (month: number, isLeap: boolean) => {
    months.push({ month, isLeap, firstDay })
    firstDay += getLunarMonthDays(year, month, isLeap)
  }
  for (const month of MONTHS) {
    add(month, false)
    if (month === leapMonth) add(month, true)
  }
  monthsByYear.set(year, months)
  return months
}

/** The lunar year of a calendar day; `undefined` outside the table. Lunar years begin in January or February. */
export function findLunarYear(date: CalendarDay) {
  const newYearDay = newYearDays[date.year - FIRST_YEAR]
  if (newYearDay === undefined) return undefined
  const lunarYear = dayNumber(date) < newYearDay ? date.year - 1 : date.year
  return LUNAR_YEAR_INFO[lunarYear - FIRST_YEAR] === undefined ? undefined : lunarYear
}
