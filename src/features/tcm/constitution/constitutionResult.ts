import type { UserProfile } from '@/services/profile/userProfile'
import { computeConstitutionScore, getSecondaryType } from '@/services/wellness/constitutionScores'
import { CONSTITUTION_TYPES, type ConstitutionType, normalizeConstitutionId } from '@/services/wellness/constitutions'

/** A type with the points that the person has in it. */
export type RatedType = ConstitutionType & { points: number }

/** The type with the most points; of equal ones the first. */
const findTopId = (scores: Readonly<Record<string, number>>) =>
  Object.entries(scores).reduce((best, entry) => (entry[1] > best[1] ? entry : best), ['pinghe', -1] as const)[0]

/** What the page tells of the constitution in the profile. */
export function readConstitution(profile: UserProfile) {
  const { bodyType, bodyTypeScores, bodyConstitutionScore } = profile
  const scores = bodyTypeScores ?? {}
  const types = CONSTITUTION_TYPES.map((type): RatedType => ({ ...type, points: scores[type.id] ?? 0 }))
  const topId = findTopId(scores)
  const mainId = normalizeConstitutionId(bodyType) ?? topId
  const secondaryId = normalizeConstitutionId(getSecondaryType(profile))
  return {
    mainId,
    // A type of another application's making has a name that nobody here can explain.
    main: types.find(({ id }) => id === mainId) ?? { ...types[0]!, points: 0 },
    secondary: types.find(({ id }) => id === secondaryId),
    /** The person has chosen another main type than the test found. */
    isChosen: mainId !== topId,
    score: bodyConstitutionScore ?? computeConstitutionScore(scores),
    byPoints: types.toSorted((a, b) => b.points - a.points),
  }
}
