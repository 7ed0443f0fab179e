/** The traditional almanac (黄历). Score, level and element depend only on the date, not on the user. */

import {
  type AlmanacDayCandidate,
  type AlmanacDaySummary,
  type AuspiciousGuide,
  DOUBLE_HOUR_WINDOWS,
} from '@/services/prompts/auspiciousHours'
import { getDayElement } from '@/utils/calendar/dayElement'
import type { FiveElement } from '@/utils/calendar/elements'
import { LunarCalendar } from '@/utils/calendar/lunarCalendar'
import {
  addDays,
  type CalendarDay,
  formatDay,
  getDateKey,
  noonOf,
  toCalendarDay,
  toDateNumber,
  WEEKDAYS,
} from '@/utils/days'
import { drawFromSeed } from '@/utils/random'

type YiJi = { yi: string[]; ji: string[] }

export const ALMANAC_YI_JI_BY_ELEMENT: Readonly<Record<FiveElement, YiJi>> = {
  木: { yi: ['祈福', '祭祀', '栽种', '修造', '入学', '安床'], ji: ['开光', '伐木', '作灶', '入宅', '修坟'] },
  火: { yi: ['结婚', '开业', '订盟', '出行', '会友', '求医'], ji: ['安葬', '伐木', '修造', '动土', '牧养'] },
  土: { yi: ['动土', '掘井', '纳财', '立碑', '开渠', '修坟'], ji: ['结婚', '移徙', '安床', '出行', '开光'] },
  金: { yi: ['签订合同', '交易', '立券', '理发', '修饰垣墙'], ji: ['结婚', '祈福', '祭祀', '栽种', '求嗣'] },
  水: { yi: ['沐浴', '扫舍', '出行', '针灸', '破土', '安葬'], ji: ['开业', '动土', '修造', '安门', '上梁'] },
}

export type AlmanacLevel = '大吉' | '吉' | '平' | '凶'

/** [lowest score, level] */
const LEVELS = [
  [85, '大吉'],
  [75, '吉'],
  [60, '平'],
] as const

/** The score is between 55 and 94, and always the same for a date. */
export function getDailyAlmanacScore(date: Date): { score: number; level: AlmanacLevel } {
  const score = Math.floor(drawFromSeed(toDateNumber(toCalendarDay(date))) * 40) + 55
  return { score, level: LEVELS.find(([from]) => score >= from)?.[1] ?? '凶' }
}

function describeLunarDate(date: Date): string {
  const { year, month, day } = toCalendarDay(date)
  try {
    const { lunarMonthStr, lunarDayStr } = LunarCalendar.solarToLunar(year, month, day)
    return `农历${lunarMonthStr}${lunarDayStr}`
  } catch {
    // After 2049, the date comes from the browser, and some have no Chinese calendar.
    return '未知'
  }
}

export type AlmanacDay = AlmanacDaySummary & { dominantElement: FiveElement; level: AlmanacLevel }

export function getAlmanacDay(date: Date): AlmanacDay {
  const pillars = LunarCalendar.getFullGanzhi(date)
  const dominantElement = getDayElement(date)
  return {
    lunarDate: describeLunarDate(date),
    ganzhiYear: pillars.year,
    ganzhiMonth: pillars.month,
    ganzhiDay: pillars.day,
    dayGan: pillars.dayGan,
    dayZhi: pillars.dayZhi,
    dominantElement,
    ...ALMANAC_YI_JI_BY_ELEMENT[dominantElement],
    ...getDailyAlmanacScore(date),
  }
}

function toCandidate(day: CalendarDay): AlmanacDayCandidate {
  const date = noonOf(day)
  const { lunarDate, ganzhiDay, dominantElement, score, level, yi, ji } = getAlmanacDay(date)
  const weekday = `周${WEEKDAYS[date.getDay()]}`
  return { date: formatDay(day), weekday, lunarDate, ganzhiDay, dominantElement, score, level, yi, ji }
}

/** All days of the week (from Monday) and of the month that contain the date. */
export function buildAlmanacCandidates(selected: Date) {
  const day = toCalendarDay(selected)
  const daysSinceMonday = (selected.getDay() + 6) % 7
  const monday = addDays(day, -daysSinceMonday)
  const monthDays = new Date(day.year, day.month, 0).getDate()
  const week = Array.from({ length: 7 }, (_, index) => toCandidate(addDays(monday, index)))
  const month = Array.from({ length: monthDays }, (_, index) => toCandidate({ ...day, day: index + 1 }))
  const range = (days: AlmanacDayCandidate[]) => `${days[0]!.date} ~ ${days.at(-1)!.date}`
  return { weekRange: range(week), monthRange: range(month), week, month }
}
type AlmanacCandidates = ReturnType<typeof buildAlmanacCandidates>

/** From the highest to the lowest. */
const byScore = (a: AlmanacDayCandidate, b: AlmanacDayCandidate) => b.score - a.score
const pickBest = (days: AlmanacDayCandidate[], count: number) => [...days].sort(byScore).slice(0, count)
const pickWorst = (days: AlmanacDayCandidate[], count: number) =>
  [...days].sort((a, b) => byScore(b, a)).slice(0, count)
const firstTwo = (items: string[]) => items.slice(0, 2).join('、')

/** The guide without AI. */
export function buildDefaultAuspiciousGuide(
  selected: Date,
  { score, level, dominantElement, yi, ji }: AlmanacDay,
  candidates: AlmanacCandidates,
): AuspiciousGuide {
  // Every fourth double-hour is good, and two of those halfway between are bad. The first one varies from day to day.
  const start = selected.getDate() + selected.getMonth() + score
  const getDoubleHour = (offset: number) => DOUBLE_HOUR_WINDOWS[(start + offset) % 12]!
  const pickCyclic = (list: string[], index: number) => list[index % list.length]!
  return {
    today: {
      date: getDateKey(selected),
      summary: `今日${level}，五行偏${dominantElement}，宜先做“${yi[0]}”，避免“${ji[0]}”。`,
      goodHours: [0, 1, 2].map((index) => ({
        ...getDoubleHour(index * 4),
        reason: `顺应${dominantElement}气场，利于${pickCyclic(yi, index)}`,
        suitableFor: [pickCyclic(yi, index), pickCyclic(yi, index + 1)],
        avoid: [pickCyclic(ji, index)],
      })),
      avoidHours: [0, 1].map((index) => ({
        ...getDoubleHour(2 + index * 4),
        reason: `波动偏高，尽量避开${pickCyclic(ji, index)}`,
      })),
    },
    week: {
      range: candidates.weekRange,
      highlights: [
        ...pickBest(candidates.week, 3).map((day) => ({
          kind: 'good' as const,
          date: day.date,
          title: `适合${day.yi[0]}`,
          note: `评分${day.score}，可优先安排${firstTwo(day.yi)}`,
        })),
        ...pickWorst(candidates.week, 2).map((day) => ({
          kind: 'avoid' as const,
          date: day.date,
          title: `谨慎${day.ji[0]}`,
          note: `评分${day.score}，避免${firstTwo(day.ji)}`,
        })),
      ],
    },
    month: {
      range: candidates.monthRange,
      highlights: [
        ...pickBest(candidates.month, 5).map((day) => ({
          kind: 'good' as const,
          date: day.date,
          title: `可安排${day.yi[0]}`,
          note: `${day.weekday} · ${day.lunarDate}，宜${firstTwo(day.yi)}`,
        })),
        ...pickWorst(candidates.month, 3).map((day) => ({
          kind: 'avoid' as const,
          date: day.date,
          title: `尽量避开${day.ji[0]}`,
          note: `${day.weekday} · ${day.lunarDate}，忌${firstTwo(day.ji)}`,
        })),
      ],
    },
    riskTips: [
      '先排优先级',
      '重要事项留缓冲',
      '避免情绪性决策',
      '跨部门先对齐口径',
      '合同条款复核一遍',
      '晚间减少高风险动作',
    ],
    disclaimer: '本建议为择吉辅助，不替代专业法律、医疗与投资判断。',
  }
}

// --- the month calendar ---------------------------------------------------------------------------------------------

/** The years that the user can jump to. */
export const FIRST_YEAR = 1900
export const LAST_YEAR = 2100

const CELL_COUNT = 42

/** Six weeks from Sunday to Saturday, enough for any month. */
export function listMonthCells(year: number, month: number) {
  const first = { year, month, day: 1 }
  const start = addDays(first, -noonOf(first).getDay())
  return Array.from({ length: CELL_COUNT }, (_, index) => {
    const day = addDays(start, index)
    const date = noonOf(day)
    return { date, dateKey: formatDay(day), isInMonth: day.month === month, level: getDailyAlmanacScore(date).level }
  })
}

/** The same day of the given month, or its last day if it is shorter; an error message if the input is invalid. */
export function parseJumpDate(selected: Date, yearText: string, monthText: string): Date | string {
  const year = Number(yearText)
  const month = Number(monthText)
  if (!/^\d{4}$/.test(yearText)) return `请输入4位年份（${FIRST_YEAR}-${LAST_YEAR}）。`
  if (year < FIRST_YEAR || year > LAST_YEAR) return `年份需在 ${FIRST_YEAR}-${LAST_YEAR} 之间。`
  if (!/^\d{1,2}$/.test(monthText) || month < 1 || month > 12) return '月份需在 1-12 之间。'
  const lastDay = new Date(year, month, 0).getDate()
  return noonOf({ year, month, day: Math.min(selected.getDate(), lastDay) })
}
