/** The daily fortune. Its scores depend only on the date and the heavenly stem of the user's day of birth. */

import { getDayElement } from '@/utils/calendar/dayElement'
import { type FiveElement, getElementRelations, STEM_ELEMENTS } from '@/utils/calendar/elements'
import { type SimpleBazi, SimpleBaziCalculator } from '@/utils/calendar/simpleBaziCalculator'
import { toCalendarDay, toDateNumber } from '@/utils/days'
import { clamp } from '@/utils/numbers'
import { drawBetween, mulberry32 } from '@/utils/random'
import { type Birth, computeSolarBirth } from '../profile/birthMoment'
import { FORTUNE_ELEMENT_ADVICE } from './fortuneAdvice'

const FORTUNE_ELEMENT_BONUS: Readonly<Record<FiveElement, number>> = { 木: 3, 火: 5, 土: 2, 金: 1, 水: 4 }

/** The overall score before the luck of the day is added. */
const BASE_SCORE = 64

type Area = 'love' | 'work' | 'career' | 'health' | 'wealth'

const FORTUNE_AREA_BIAS: Readonly<Record<FiveElement, Record<Area, number>>> = {
  木: { love: 4, work: 7, career: 1, health: 2, wealth: 3 },
  火: { love: 8, work: 3, career: 5, health: -1, wealth: 2 },
  土: { love: 1, work: 2, career: 3, health: 9, wealth: 7 },
  金: { love: -1, work: 5, career: 9, health: 2, wealth: 6 },
  水: { love: 5, work: 6, career: 2, health: 4, wealth: 3 },
}

/** The only part of the birth pillars that the fortune depends on. */
type BirthStem = { details: { day: Pick<SimpleBazi['details']['day'], 'stem'> } }

/** The fortune of the calendar day of `date`. Without a birth, the stem is 戊. */
export function computeDailyFortune(birth: BirthStem | undefined, date = new Date()) {
  const birthStem = birth?.details.day.stem ?? '戊'
  const dayElement = getDayElement(date)
  const relation = rateRelation(dayElement, STEM_ELEMENTS[birthStem] ?? '土')

  const draw = mulberry32(toDateNumber(toCalendarDay(date)) + birthStem.charCodeAt(0))
  const luck = FORTUNE_ELEMENT_BONUS[dayElement] + relation + drawBetween(draw, -6, 14)
  const overallScore = clamp(BASE_SCORE + luck, 35, 98)
  const scoreArea = (area: Area, relationWeight: number, minLuck: number, maxLuck: number) => {
    const leaning = FORTUNE_AREA_BIAS[dayElement][area] + Math.floor(relation * relationWeight)
    return clamp(overallScore + leaning + drawBetween(draw, minLuck, maxLuck), 30, 100)
  }
  return {
    overallScore,
    // Each score takes the next number of the seeded generator, so their order matters.
    loveScore: scoreArea('love', 0.4, -12, 10),
    workScore: scoreArea('work', 0.5, -14, 12),
    careerScore: scoreArea('career', 0.8, -14, 14),
    healthScore: scoreArea('health', 0.6, -12, 12),
    wealthScore: scoreArea('wealth', 0.7, -16, 14),
    description: `今日${dayElement}气偏盛，对${birthStem}命人影响更明显，节奏会有起伏。`,
    ...FORTUNE_ELEMENT_ADVICE[dayElement],
  }
}

/** The fortune for a profile. The day of birth is in solar time, as for the four pillars. */
export function computeFortuneOf(birth: Birth, date?: Date) {
  const day = computeSolarBirth(birth)
  return computeDailyFortune(day && SimpleBaziCalculator.calculateBazi(day.year, day.month, day.day), date)
}

export type DailyFortune = ReturnType<typeof computeDailyFortune>

/** How favourable the day's element is for that of the birth stem. */
function rateRelation(day: FiveElement, birthElement: FiveElement): number {
  const { sheng, ke, beiSheng } = getElementRelations(day)
  if (day === birthElement) return 10
  if (sheng === birthElement) return 7
  if (ke === birthElement) return -8
  return beiSheng === birthElement ? -2 : 2
}
