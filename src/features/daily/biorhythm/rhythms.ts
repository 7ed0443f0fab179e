/** Data and texts for the biorhythm pages. */

import { BIORHYTHM_CYCLES, getBiorhythmValue, getDaysSinceBirth } from '@/utils/calendar/biorhythm'
import { addDays, noonOf, toCalendarDay, WEEKDAYS } from '@/utils/days'
import { mean } from '@/utils/numbers'

// The cycles have this order everywhere.
const [PHYSICAL, EMOTIONAL, INTELLECTUAL] = BIORHYTHM_CYCLES

/** The mean score plus 50, so from -50 to 150. */
export const getCompositeIndex = (scores: readonly { score: number }[]) =>
  Math.round(mean(scores.map(({ score }) => score)) + 50)

export type RhythmDay = {
  /** Number of days after the first one. */
  offset: number
  date: Date
  /** Month and day, such as 1/31. */
  dateStr: string
  /** The physical, emotional and intellectual values, from -100 to 100. */
  p: number
  e: number
  i: number
}

/** In the order of `BIORHYTHM_CYCLES`. */
export const listValues = ({ p, e, i }: RhythmDay) => [p, e, i]

export function listRhythmDays(birthDate: string, from: Date, count: number): RhythmDay[] {
  const daysSinceBirth = getDaysSinceBirth(birthDate, from)
  return Array.from({ length: count }, (_, offset) => {
    const date = noonOf(addDays(toCalendarDay(from), offset))
    return {
      offset,
      date,
      dateStr: `${date.getMonth() + 1}/${date.getDate()}`,
      p: getBiorhythmValue(daysSinceBirth + offset, PHYSICAL.period),
      e: getBiorhythmValue(daysSinceBirth + offset, EMOTIONAL.period),
      i: getBiorhythmValue(daysSinceBirth + offset, INTELLECTUAL.period),
    }
  })
}

export const getDayName = ({ offset, date }: RhythmDay) => (offset === 0 ? '今天' : `周${WEEKDAYS[date.getDay()]}`)

/** Names the day on which the physical and intellectual values are highest together, if both exceed 50. */
export function describeKeyWindow(days: readonly RhythmDay[]): string {
  const lower = ({ p: physical, i: intellectual }: RhythmDay) => Math.min(physical, intellectual)
  const best = days.reduce((found, day) => (lower(day) > lower(found) ? day : found))
  if (lower(best) <= 50) return '体力与智力高峰错开，重要决定分开安排。'
  return `体力与智力同处高位，${best.dateStr}是关键决策点。`
}

/** Names the three consecutive days with the lowest emotional values. */
export function describeLowMood(days: readonly RhythmDay[]): string {
  const sumFrom = (start: number) => days.slice(start, start + 3).reduce((sum, { e: emotional }) => sum + emotional, 0)
  let lowest = 0
  for (let start = 1; start <= days.length - 3; start++) if (sumFrom(start) < sumFrom(lowest)) lowest = start
  return `情绪波动期在${days[lowest]!.dateStr}-${days[lowest + 2]!.dateStr}，建议此阶段增加冥想。`
}
