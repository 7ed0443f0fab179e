/** Computes the constitution types and the score from the answers to the questionnaire. */

import { clamp, sum } from '@/utils/numbers'
import { CONSTITUTION_QUESTIONS } from './constitutionQuestions'
import { type ConstitutionId, normalizeConstitutionId } from './constitutions'
import { CONSTITUTION_TYPES } from './constitutionTypes'

/** By type id: the sum of the points for its signs, 0 to 2 for each answer. */
export type ConstitutionScores = Readonly<Record<string, number>>

const MAX_POINTS_PER_SIGN = 2
/** Up to this many points in total, too few signs apply to compute a score. */
const TOO_FEW_POINTS = 5
const DEFAULT_SCORE = 68
/** The score if half of the signs of balance apply, and no others. */
const HALF_BALANCED_SCORE = 80
/** How many points each percent adds or subtracts. */
const BALANCE_WEIGHT = 0.2
const STRONGEST_WEIGHT = 0.25
const SECOND_WEIGHT = 0.15

export function computeConstitutionPercentages(scores: ConstitutionScores): Record<ConstitutionId, number> {
  const shares = CONSTITUTION_TYPES.map(({ id }) => {
    const maxPoints = CONSTITUTION_QUESTIONS.filter(({ typeId }) => typeId === id).length * MAX_POINTS_PER_SIGN
    return [id, clamp(Math.round(((scores[id] ?? 0) / maxPoints) * 100), 0, 100)]
  })
  return Object.fromEntries(shares)
}

/** The two strongest types. The order of `CONSTITUTION_TYPES` decides ties. */
export function pickConstitutionTypes(scores: ConstitutionScores) {
  const percentages = computeConstitutionPercentages(scores)
  const [main, secondary] = CONSTITUTION_TYPES.map(({ id }) => id).sort((a, b) => percentages[b] - percentages[a])
  return { mainTypeId: main!, secondaryTypeId: secondary! }
}

type SecondType = { secondaryBodyType?: string; secondaryBodyTypeIsOwn?: boolean; bodyTypeScores?: ConstitutionScores }

/** The second type; `undefined` if it has no points and only comes from the test, which always returns two types. */
export function getSecondaryType({ secondaryBodyType, secondaryBodyTypeIsOwn, bodyTypeScores = {} }: SecondType) {
  const hasTestResult = Object.keys(bodyTypeScores).length > 0
  if (secondaryBodyTypeIsOwn || !hasTestResult) return secondaryBodyType
  const id = normalizeConstitutionId(secondaryBodyType)
  const isFromTest = id === pickConstitutionTypes(bodyTypeScores).secondaryTypeId
  const hasPoints = Boolean(id && bodyTypeScores[id])
  return isFromTest && !hasPoints ? undefined : secondaryBodyType
}

/**
 * How balanced the user's constitution is, from 0 to 100. Signs of balance (pinghe) raise the score, and the two
 * strongest of the other types lower it.
 */
export function computeConstitutionScore(scores: ConstitutionScores | undefined): number {
  const points = Object.values(scores ?? {}).filter(Number.isFinite)
  if (!scores || sum(points) <= TOO_FEW_POINTS) return DEFAULT_SCORE
  const { pinghe, ...leanings } = computeConstitutionPercentages(scores)
  const [strongest, second] = Object.values(leanings).sort((a, b) => b - a)
  const balance = (pinghe - 50) * BALANCE_WEIGHT
  const imbalance = strongest! * STRONGEST_WEIGHT + second! * SECOND_WEIGHT
  return clamp(Math.round(HALF_BALANCED_SCORE + balance - imbalance), 0, 100)
}
