import { clamp, sum } from '@/utils/numbers'
import { CONSTITUTION_QUESTIONS } from './constitutionQuestions'
import { CONSTITUTION_TYPES, type ConstitutionId, normalizeConstitutionId } from './constitutions'

/** From the answers of the constitution questionnaire to a type and a score. */

/** The points of each type: its statements' answers, worth 0, 1 or 2, added up. */
export type ConstitutionScores = Readonly<Record<string, number>>

const MOST_POINTS = 2
/** Hardly any sign was ticked: the answers say too little for a score of their own. */
const TOO_FEW_POINTS = 5
const SCORE_WITHOUT_ANSWERS = 68

export function computeConstitutionPercentages(scores: ConstitutionScores): Record<ConstitutionId, number> {
  const shares = CONSTITUTION_TYPES.map(({ id }) => {
    const most = CONSTITUTION_QUESTIONS.filter(({ typeId }) => typeId === id).length * MOST_POINTS
    return [id, clamp(Math.round(((scores[id] ?? 0) / most) * 100), 0, 100)]
  })
  return Object.fromEntries(shares)
}

/** The two strongest types; of equal ones the earlier in the table comes first. */
export function pickConstitutionTypes(scores: ConstitutionScores) {
  const percentages = computeConstitutionPercentages(scores)
  const [main, secondary] = CONSTITUTION_TYPES.map(({ id }) => id).sort((a, b) => percentages[b] - percentages[a])
  return { mainTypeId: main!, secondaryTypeId: secondary! }
}

type SecondType = { secondaryBodyType?: string; secondaryBodyTypeIsOwn?: boolean; bodyTypeScores?: ConstitutionScores }

/** The second type, except one that the test itself gave without a point, since it always names two. */
export function getSecondaryType({ secondaryBodyType, secondaryBodyTypeIsOwn, bodyTypeScores = {} }: SecondType) {
  const id = normalizeConstitutionId(secondaryBodyType)
  const isOwn = secondaryBodyTypeIsOwn || Object.keys(bodyTypeScores).length === 0
  const hasPoints = Boolean(id && bodyTypeScores[id])
  return isOwn || hasPoints || id !== pickConstitutionTypes(bodyTypeScores).secondaryTypeId
    ? secondaryBodyType
    : undefined
}

/** How balanced the person is, from 0 to 100. */
export function computeConstitutionScore(scores: ConstitutionScores | undefined): number {
  const points = Object.values(scores ?? {}).filter(Number.isFinite)
  if (!scores || sum(points) <= TOO_FEW_POINTS) return SCORE_WITHOUT_ANSWERS
  const { pinghe, ...leanings } = computeConstitutionPercentages(scores)
  const [strongest, second] = Object.values(leanings).sort((a, b) => b - a)
  return clamp(Math.round(80 + (pinghe - 50) * 0.2 - strongest! * 0.25 - second! * 0.15), 0, 100)
}
