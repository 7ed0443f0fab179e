/** Pseudo-random scores, always the same for a sign and a day. Those of longer periods are averages of days. */

import { getLuckyHints } from '@/utils/calendar/moon'
import { WESTERN_ZODIAC_SIGNS } from '@/utils/calendar/zodiacSigns'
import { addDays, type CalendarDay, noonOf, toDateNumber } from '@/utils/days'
import { mean } from '@/utils/numbers'
import { drawFromSeed, sumCodeUnits } from '@/utils/random'

const HOROSCOPE_LUCKY_COLORS = ['红色', '蓝色', '金色', '紫色', '绿色'] as const

export const FORTUNE_ASPECTS = ['love', 'work', 'money', 'health'] as const
export type FortuneAspect = (typeof FORTUNE_ASPECTS)[number]
type AspectScores = Readonly<Record<FortuneAspect, number>>

type HoroscopeScores = AspectScores & {
  total: number
  luckyColor: string
  luckyNumber: number
  match: string
}

/** The average score of several days, and their most frequent lucky hints. */
export type HoroscopeRangeSummary = {
  averageScore: number
  luckyColor: string
  luckyDirection: string
  luckyItem: string
}
type HoroscopeYearSummary = HoroscopeRangeSummary & AspectScores
export type HoroscopeTrendPoint = AspectScores & { label: string }

export function generateHoroscopeScores(sign: string, date: CalendarDay): HoroscopeScores {
  const seed = sumCodeUnits(sign) + toDateNumber(date)
  /** From 60 to 100. */
  const drawScore = (dimension: number) => Math.floor(drawFromSeed(seed + dimension) * 41) + 60
  return {
    total: drawScore(0),
    love: drawScore(1),
    work: drawScore(2),
    money: drawScore(3),
    health: drawScore(4),
    luckyColor: HOROSCOPE_LUCKY_COLORS[seed % HOROSCOPE_LUCKY_COLORS.length]!,
    luckyNumber: (seed % 9) + 1,
    match: WESTERN_ZODIAC_SIGNS[seed % WESTERN_ZODIAC_SIGNS.length]!.name,
  }
}

/** On a tie, the text that reached the highest count first. */
export function pickMostFrequent(texts: readonly string[]): string {
  const counts = new Map<string, number>()
  let mostFrequent = ''
  let highestCount = 0
  for (const text of texts) {
    const count = (counts.get(text) ?? 0) + 1
    counts.set(text, count)
    if (count > highestCount) {
      mostFrequent = text
      highestCount = count
    }
  }
  return mostFrequent
}

const averageOf = (scores: readonly number[]) => Math.round(mean(scores))

function summarizeDays(sign: string, days: readonly CalendarDay[]) {
  const scores = days.map((day) => generateHoroscopeScores(sign, day))
  const hints = days.map((day) => getLuckyHints(noonOf(day), [sign]))
  const summary: HoroscopeRangeSummary = {
    averageScore: averageOf(scores.map(({ total }) => total)),
    luckyColor: pickMostFrequent(scores.map(({ luckyColor }) => luckyColor)),
    luckyDirection: pickMostFrequent(hints.map(({ luckyDirection }) => luckyDirection)),
    luckyItem: pickMostFrequent(hints.map(({ luckyItem }) => luckyItem)),
  }
  return { scores, summary }
}

export const averageAspects = (scores: readonly AspectScores[]): AspectScores => {
  const average = (aspect: FortuneAspect) => averageOf(scores.map((each) => each[aspect]))
  return { love: average('love'), work: average('work'), money: average('money'), health: average('health') }
}

export const summarizeHoroscopeRange = (sign: string, firstDay: CalendarDay, dayCount: number) =>
  summarizeDays(
    sign,
    Array.from({ length: dayCount }, (_, index) => addDays(firstDay, index)),
  ).summary

export const summarizeHoroscopeMonth = (sign: string, { year, month }: CalendarDay) =>
  summarizeHoroscopeRange(sign, { year, month, day: 1 }, new Date(year, month, 0).getDate())

const MONTHS = Array.from({ length: 12 }, (_, index) => index + 1)

/** The 15th stands for the whole month here, but the 1st in `getYearSeries`. */
export function summarizeHoroscopeYear(sign: string, { year }: CalendarDay): HoroscopeYearSummary {
  const { scores, summary } = summarizeDays(
    sign,
    MONTHS.map((month) => ({ year, month, day: 15 })),
  )
  return { ...summary, ...averageAspects(scores) }
}

function createTrendPoint(sign: string, day: CalendarDay, label: string): HoroscopeTrendPoint {
  const { love, work, money, health } = generateHoroscopeScores(sign, day)
  return { label, love, work, money, health }
}

export const getWeekSeries = (sign: string, today: CalendarDay) =>
  Array.from({ length: 7 }, (_, index) => {
    const day = addDays(today, index)
    return createTrendPoint(sign, day, index === 0 ? '今日' : `${day.month}/${day.day}`)
  })

export const getYearSeries = (sign: string, { year }: CalendarDay) =>
  MONTHS.map((month) => createTrendPoint(sign, { year, month, day: 1 }, `${month}月`))
