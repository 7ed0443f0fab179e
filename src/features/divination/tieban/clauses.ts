import { mod } from '@/utils/numbers'
import clauseLines from './clauses.txt?raw'

/** `getDirection` picks from this list by index, so keep its order. */
export const SPECIFIC_DIRECTIONS = ['career', 'wealth', 'relationship', 'health', 'study', 'travel', 'family'] as const
export type SpecificDirection = (typeof SPECIFIC_DIRECTIONS)[number]
export type Direction = SpecificDirection | 'general'

export type TiebanClause = {
  poem: string
  interpretation: string
  /** By default, they follow from the clause number. */
  directions?: readonly Direction[]
  /** Multiplies its score, and so the probability that it is drawn; 1 by default. */
  weight?: number
}

/** The weights and directions of the clauses about modern life; the others have defaults. */
const MODERN_CLAUSES: Readonly<Record<string, [weight: number, ...directions: Direction[]]>> = {
  6701: [1.18, 'career'],
  6702: [1.12, 'career', 'study'],
  6703: [1.08, 'career', 'travel'],
  6704: [1.05, 'career', 'general'],
  6711: [1.16, 'wealth'],
  6712: [1.1, 'wealth', 'career'],
  6713: [1.07, 'wealth', 'general'],
  6714: [1.09, 'wealth', 'study'],
  6721: [1.15, 'study'],
  6722: [1.08, 'study', 'career'],
  6723: [1.06, 'study', 'travel'],
  6724: [1.03, 'study', 'health'],
  6731: [1.14, 'relationship'],
  6732: [1.09, 'relationship', 'travel'],
  6733: [1.06, 'relationship', 'family'],
  6734: [1.08, 'relationship', 'general'],
  6741: [1.13, 'health'],
  6742: [1.07, 'health', 'wealth'],
  6743: [1.05, 'health', 'general'],
  6744: [1.02, 'health', 'travel'],
  6751: [1.1, 'travel'],
  6752: [1.08, 'travel', 'career'],
  6753: [1.04, 'travel', 'general'],
  6754: [1.06, 'travel', 'family'],
  6761: [1.12, 'family'],
  6762: [1.07, 'family', 'wealth'],
  6763: [1.05, 'family', 'study'],
  6764: [1.03, 'family', 'health'],
  6771: [1.09, 'general'],
  6772: [1.04, 'general', 'career'],
  6773: [1.06, 'general', 'wealth'],
  6774: [1.11, 'general', 'career', 'wealth'],
}

/** Sorted by number; every draw depends on this order. Each line of the file has number, poem and interpretation. */
export const TIEBAN_CLAUSES: ReadonlyMap<string, TiebanClause> = new Map(
  clauseLines
    .trim()
    .split('\n')
    .map((line) => {
      const [number = '', poem = '', interpretation = ''] = line.split(' ')
      const [weight, ...directions] = MODERN_CLAUSES[number] ?? []
      return [number, { poem, interpretation, ...(weight && { weight, directions }) }]
    }),
)

/** For clauses without directions of their own. The ranges from 6701 on only matter for clauses added later. */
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

/** The areas of life that a clause is about. */
export function getClauseDirections(clauseNumber: string, assigned: readonly Direction[] = []): readonly Direction[] {
  if (assigned.length > 0) return assigned
  if (!/^\d+$/.test(clauseNumber)) return ['general']
  const number = Number(clauseNumber)
  const [, , ...directions] = DIRECTIONS_BY_NUMBER.find(([first, last]) => first <= number && number <= last) ?? []
  return directions.length > 0 ? directions : ['general', getDirection(number)]
}

export const getDirection = (index: number): SpecificDirection =>
  SPECIFIC_DIRECTIONS[mod(index, SPECIFIC_DIRECTIONS.length)]!
