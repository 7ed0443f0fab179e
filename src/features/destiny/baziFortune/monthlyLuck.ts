import { type FiveElement, STEM_ELEMENTS } from '@/utils/calendar/elements'
import { drawFromSeed, sumCodeUnits } from '@/utils/random'

export type MonthlyLuck = {
  score: number
  summary: string
  /** The stem of the day of birth. */
  dayMaster: string
  masterElement: FiveElement
  /** The pillar of the current month. */
  monthGanzhi: string
}

/** The luck of a month for the pillars of a birth: a general text, and a score that stays the same all month. */
export function getMonthlyLuck(pillars: readonly string[], monthGanzhi: string): MonthlyLuck {
  const dayMaster = pillars[2]?.charAt(0) ?? ''
  const seed = sumCodeUnits([...pillars, monthGanzhi].join(''))
  return {
    // From 75 to 94.
    score: 75 + Math.floor(drawFromSeed(seed) * 20),
    summary: '近期运势处于上升期，特别是事业方面有贵人相助。',
    dayMaster,
    masterElement: STEM_ELEMENTS[dayMaster] ?? '木',
    monthGanzhi,
  }
}
