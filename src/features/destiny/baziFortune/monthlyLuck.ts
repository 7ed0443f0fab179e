import { type FiveElement, STEM_ELEMENTS } from '@/utils/calendar/elements'

export type MonthlyLuck = {
  score: number
  summary: string
  /** The stem of the day of birth. */
  dayMaster: string
  masterElement: FiveElement
  /** A placeholder. The pillar of the current month is in the `day` of `FortuneBasis`. */
  monthGanzhi: string
}

export function getMonthlyLuck(pillars: readonly string[]): MonthlyLuck {
  const dayMaster = pillars[2]?.charAt(0) ?? ''
  return {
    score: 75 + Math.floor(Math.random() * 20),
    summary: '近期运势处于上升期，特别是事业方面有贵人相助。',
    dayMaster,
    masterElement: STEM_ELEMENTS[dayMaster] ?? '木',
    monthGanzhi: '丙子',
  }
}
