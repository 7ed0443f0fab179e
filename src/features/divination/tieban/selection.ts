/** A birth must always get the same ten clauses, so keep the order of the random draws below. */

import type { CivilMoment } from '@/utils/calendar/trueSolarTime'
import { mean } from '@/utils/numbers'
import { pickWeighted, SeededRandom } from '@/utils/seededDraws'
import {
  type Direction,
  getClauseDirections,
  getDirection,
  SPECIFIC_DIRECTIONS,
  type SpecificDirection,
  TIEBAN_CLAUSES,
} from './clauses'

/** Clauses picked for one reading. */
const TIEBAN_RESULT_COUNT = 10

export type DirectionWeights = {
  weights: Record<Direction, number>
  /** The three strongest directions, strongest first. */
  dominant: SpecificDirection[]
}
export type TiebanResultEntry = { clauseNumber: string; poem: string; interpretation: string }
export type ScoredClause = TiebanResultEntry & { directions: readonly Direction[]; score: number }

type Bonus = Partial<Record<Direction, number>>

const DOMINANT_BONUSES = [2.1, 1.3, 0.8]
const NIGHT_BONUS: Bonus = { health: 0.35, general: 0.25 }
const HOUR_BONUSES: readonly { from: number; to: number; bonus: Bonus }[] = [
  { from: 5, to: 10, bonus: { career: 0.3, study: 0.4 } },
  { from: 11, to: 16, bonus: { wealth: 0.4, travel: 0.2 } },
  { from: 17, to: 22, bonus: { relationship: 0.35, family: 0.35 } },
]

/** The first three formulas only spread births over the directions. Their numbers have no meaning. */
export function computeDirectionWeights({ year, month, day, hour, minute }: CivilMoment): DirectionWeights {
  const first = year + 3 * month + 5 * day + 7 * hour + 11 * minute
  const second = year * month + 13 * day + minute
  const third = 17 * hour + 19 * month + day
  const dominant = [...new Set([first, second, third].map(getDirection))]
  while (dominant.length < DOMINANT_BONUSES.length)
    dominant.push(findFreeDirection(dominant, dominant.length + first + second))

  const weights: Record<Direction, number> = {
    career: 1,
    wealth: 1,
    relationship: 1,
    health: 1,
    study: 1,
    travel: 1,
    family: 1,
    general: 1,
  }
  dominant.forEach((direction, rank) => {
    weights[direction] += DOMINANT_BONUSES[rank]!
  })
  const bonus = HOUR_BONUSES.find(({ from, to }) => from <= hour && hour <= to)?.bonus ?? NIGHT_BONUS
  for (const [direction, extra] of Object.entries(bonus)) weights[direction as Direction] += extra
  return { weights, dominant }
}

/** The direction at an index or, if it is taken, the next free one. */
const findFreeDirection = (taken: readonly SpecificDirection[], index: number) =>
  SPECIFIC_DIRECTIONS.map((_, step) => getDirection(index + step)).find((direction) => !taken.includes(direction))!

const SMALLEST_SCORE = 0.05

export function computeTiebanResults(moment: CivilMoment): TiebanResultEntry[] {
  const { year, month, day, hour, minute } = moment
  // The minutes are added to the hours, not appended. Another seed would change everybody's clauses.
  const random = new SeededRandom(Math.abs(year * 1_000_000 + month * 10_000 + day * 100 + hour + minute))
  const { weights, dominant } = computeDirectionWeights(moment)
  const scored = [...TIEBAN_CLAUSES].map(([clauseNumber, clause]): ScoredClause => {
    const { poem, interpretation, weight = 1 } = clause
    const directions = getClauseDirections(clauseNumber, clause.directions)
    const base = mean(directions.map((direction) => weights[direction]))
    const variation = 0.92 + 0.18 * random.next()
    const score = Math.max(SMALLEST_SCORE, base * weight * variation)
    return { clauseNumber, poem, interpretation, directions, score }
  })
  return pickClauses(scored, TIEBAN_RESULT_COUNT, dominant, random)
}

/** First one clause for each dominant direction, then any others. */
export function pickClauses(
  clauses: readonly ScoredClause[],
  count: number,
  dominant: readonly SpecificDirection[],
  random: SeededRandom,
): TiebanResultEntry[] {
  const picked = new Set<ScoredClause>()
  const pick = (isWanted: (clause: ScoredClause) => boolean) => {
    const clause = pickWeighted(
      clauses.filter((clause) => !picked.has(clause) && isWanted(clause)),
      random,
    )
    if (clause) picked.add(clause)
  }
  for (const direction of dominant.slice(0, count)) pick(({ directions }) => directions.includes(direction))
  while (picked.size < Math.min(count, clauses.length)) pick(() => true)
  return [...picked].map(({ clauseNumber, poem, interpretation }) => ({ clauseNumber, poem, interpretation }))
}
