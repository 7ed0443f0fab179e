/** The fortune of a zodiac animal on a day, which follows from the elements of both. */

import {
  BRANCH_ELEMENTS,
  EARTHLY_BRANCHES,
  FIVE_ELEMENTS,
  type FiveElement,
  getElementRelations,
} from '@/utils/calendar/elements'
import { LUNAR_ZODIAC_ANIMALS } from '@/utils/calendar/lunarCalendar'
import { type CalendarDay, getDateKeyRange, parseDateKey, toDateNumber } from '@/utils/days'
import { drawFromSeed, sumCodeUnits } from '@/utils/random'

const DAY_RELATIONS = {
  same: { type: '同旺', desc: '能量共振，行事顺遂', energy: 85, money: 70, career: 70 },
  generates: { type: '相生', desc: '付出有获，利于创造', energy: 75, money: 62, career: 63 },
  generated: { type: '被生', desc: '贵人相助，坐享其成', energy: 90, money: 78, career: 76 },
  overcomes: { type: '相克', desc: '挑战重重，需耗心力', energy: 40, money: 88, career: 56 },
  overcome: { type: '被克', desc: '压力较大，宜守不宜攻', energy: 30, money: 45, career: 86 },
} as const

/** The element of the animal's branch; 土 for an unknown animal. */
export function getAnimalElement(animal: string): FiveElement {
  const branch = EARTHLY_BRANCHES[(LUNAR_ZODIAC_ANIMALS as readonly string[]).indexOf(animal)]
  return branch ? BRANCH_ELEMENTS[branch]! : '土'
}

/**
 * The five elements take turns, as if each month had 31 days. The result can differ from `getDayElement` and from the
 * pillar of the day.
 */
export function getZodiacDayElement({ year, month, day }: CalendarDay): FiveElement {
  const dayNumber = (year * 12 + month - 1) * 31 + day
  return FIVE_ELEMENTS[dayNumber % 5]!
}

export function getDayRelation({ own, ofDay }: { own: FiveElement; ofDay: FiveElement }) {
  const { sheng, ke, beiSheng } = getElementRelations(own)
  if (ofDay === own) return DAY_RELATIONS.same
  if (ofDay === sheng) return DAY_RELATIONS.generates
  if (ofDay === beiSheng) return DAY_RELATIONS.generated
  return ofDay === ke ? DAY_RELATIONS.overcomes : DAY_RELATIONS.overcome
}

/** A pseudo-random number from -1 to 1, always the same for a day and a tag. */
export const seededDayJitter = (day: CalendarDay, tag: string) =>
  drawFromSeed(toDateNumber(day) + sumCodeUnits(tag)) * 2 - 1

export type ZodiacTrendPoint = { label: string; energy: number; money: number; career: number }

const TREND_DAYS = 7
/** Each score varies by up to this many points. */
const JITTER = 6

/** The last seven days up to the given one. */
export const getZodiacTrend = (animal: string, dateKey: string): ZodiacTrendPoint[] =>
  getDateKeyRange(dateKey, TREND_DAYS).map((key) => {
    const day = parseDateKey(key)!
    const relation = getDayRelation({ own: getAnimalElement(animal), ofDay: getZodiacDayElement(day) })
    const rate = (field: 'energy' | 'money' | 'career') =>
      Math.round(relation[field] + seededDayJitter(day, `${field}:${animal}`) * JITTER)
    return { label: `${day.month}/${day.day}`, energy: rate('energy'), money: rate('money'), career: rate('career') }
  })
