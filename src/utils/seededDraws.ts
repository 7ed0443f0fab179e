/**
 * Random numbers, name lists and limits of the fate charts. Never change a formula, key or order: saved readings depend
 * on them.
 */

import { EARTHLY_BRANCHES, type FiveElement } from './calendar/elements'

/** The storage key of the readings of 铁板神数, and how many of them are kept. */
export const TIEBAN_HISTORY_KEY = 'solvane_tiebanshenshu_history_v2'
export const TIEBAN_HISTORY_LIMIT = 20
/** Clauses picked for one reading. */
export const TIEBAN_RESULT_COUNT = 10

export const ZIWEI_PALACE_NAMES = [
  '命宫',
  '兄弟宫',
  '夫妻宫',
  '子女宫',
  '财帛宫',
  '疾厄宫',
  '迁移宫',
  '部属宫',
  '官禄宫',
  '田宅宫',
  '福德宫',
  '父母宫',
] as const

/** In the usual order, unlike `ZIWEI_ELEMENTS`. */
export const ZIWEI_BRANCHES = EARTHLY_BRANCHES

/** Charts pick from it by index, in an order of its own: that of `FIVE_ELEMENTS` would change them. */
export const ZIWEI_ELEMENTS: readonly FiveElement[] = ['金', '木', '水', '火', '土']

/** A linear congruential generator: numbers from 0 up to 1, always in the same sequence for the same seed. */
export class SeededRandom {
  constructor(public seed: number) {}

  next(): number {
    this.seed = (this.seed * 9301 + 49297) % 233280
    return this.seed / 233280
  }
}

const SMALLEST_WEIGHT = 0.01

/** Picks a random item, more likely one with a high score. An empty list uses up no random number. */
export function pickWeighted<T extends { score: number }>(items: readonly T[], random: SeededRandom): T | undefined {
  if (items.length === 0) return undefined
  const weigh = ({ score }: T) => Math.max(score, SMALLEST_WEIGHT)
  let left = random.next() * items.reduce((sum, item) => sum + weigh(item), 0)
  for (const item of items) {
    left -= weigh(item)
    if (left <= 0) return item
  }
  return items.at(-1)
}
