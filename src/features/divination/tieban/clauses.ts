import { mod } from '@/utils/numbers'
import clauseLines from './clauses.txt?raw'

/** `getDirection` picks from this list by index, so keep its order. */
export const SPECIFIC_DIRECTIONS = ['career', 'wealth', 'relationship', 'health', 'study', 'travel', 'family'] as const
export type SpecificDirection = (typeof SPECIFIC_DIRECTIONS)[number]
export type Direction = SpecificDirection | 'general'

export const getDirection = (index: number): SpecificDirection =>
  SPECIFIC_DIRECTIONS[mod(index, SPECIFIC_DIRECTIONS.length)]!

export type TiebanClause = {
  poem: string
  interpretation: string
  /** By default, they follow from the clause number. */
  directions?: readonly Direction[]
  /** Multiplies its score, and so the probability that it is drawn; 1 by default. */
  weight?: number
}

/** The directions of ranges of clause numbers. Other numbers have a general and a specific one. */
const DIRECTIONS_BY_NUMBER: readonly [first: number, last: number, ...directions: Direction[]][] = [
  [6001, 6299, 'relationship'],
  [6301, 6499, 'family'],
  [6501, 6602, 'relationship', 'family'],
  [6701, 6709, 'career'],
  [6711, 6719, 'wealth'],
  [6721, 6729, 'study'],
  [6731, 6739, 'relationship'],
  [6741, 6749, 'health'],
  [6751, 6759, 'travel'],
  [6761, 6769, 'family'],
  [6771, 6779, 'general'],
]

/** The clauses about modern life: their weights, and directions besides the one that follows from the number. */
const MODERN_CLAUSES: Readonly<Record<string, [weight: number, ...further: Direction[]]>> = {
  6701: [1.18],
  6702: [1.12, 'study'],
  6703: [1.08, 'travel'],
  6704: [1.05, 'general'],
  6711: [1.16],
  6712: [1.1, 'career'],
  6713: [1.07, 'general'],
  6714: [1.09, 'study'],
  6721: [1.15],
  6722: [1.08, 'career'],
  6723: [1.06, 'travel'],
  6724: [1.03, 'health'],
  6731: [1.14],
  6732: [1.09, 'travel'],
  6733: [1.06, 'family'],
  6734: [1.08, 'general'],
  6741: [1.13],
  6742: [1.07, 'wealth'],
  6743: [1.05, 'general'],
  6744: [1.02, 'travel'],
  6751: [1.1],
  6752: [1.08, 'career'],
  6753: [1.04, 'general'],
  6754: [1.06, 'family'],
  6761: [1.12],
  6762: [1.07, 'wealth'],
  6763: [1.05, 'study'],
  6764: [1.03, 'health'],
  6771: [1.09],
  6772: [1.04, 'career'],
  6773: [1.06, 'wealth'],
  6774: [1.11, 'career', 'wealth'],
}

/** Sorted by number; every draw depends on this order. Each line of the file has number, poem and interpretation. */
export const TIEBAN_CLAUSES: ReadonlyMap<string, TiebanClause> = new Map(
  clauseLines
    .trim()
    .split('\n')
    .map((line) => {
      const [number = '', poem = '', interpretation = ''] = line.split(' ')
      const modern = MODERN_CLAUSES[number]
      if (!modern) return [number, { poem, interpretation }]
      const [weight, ...further] = modern
      return [number, { poem, interpretation, weight, directions: [...getClauseDirections(number), ...further] }]
    }),
)

/** The areas of life that a clause is about: those in `assigned` or, if it is empty, those of its number. */
export function getClauseDirections(clauseNumber: string, assigned: readonly Direction[] = []): readonly Direction[] {
  if (assigned.length > 0) return assigned
  // A typing error in `clauses.txt` would otherwise give the clause the score `NaN`, and spoil every draw.
  if (!/^\d+$/.test(clauseNumber)) return ['general']
  const number = Number(clauseNumber)
  const [, , ...directions] = DIRECTIONS_BY_NUMBER.find(([first, last]) => first <= number && number <= last) ?? []
  return directions.length > 0 ? directions : ['general', getDirection(number)]
}
