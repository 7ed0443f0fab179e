import type { UserProfile } from '@/services/profile/userProfile'
import { computeConstitutionScore, getSecondaryType } from '@/services/wellness/constitutionScores'
import { normalizeConstitutionId } from '@/services/wellness/constitutions'
import { CONSTITUTION_TYPES, type ConstitutionType } from '@/services/wellness/constitutionTypes'

/** A type with the user's points. */
export type RatedType = ConstitutionType & { points: number }

/**
 * The type with the most points; in a tie, the first. Without a test result, the balanced type. After a test, this
 * is the type that `pickConstitutionTypes` found. An imported profile may also have an unknown type.
 */
function findTopId(scores: Readonly<Record<string, number>>): string {
  let topId = 'pinghe'
  let topPoints = -1
  for (const [id, points] of Object.entries(scores)) {
    if (points > topPoints) {
      topId = id
      topPoints = points
    }
  }
  return topId
}

/** The constitution in the profile, as the result page shows it. */
export function readConstitution(profile: UserProfile) {
  const { bodyType, bodyTypeScores, bodyConstitutionScore } = profile
  const scores = bodyTypeScores ?? {}
  const types = CONSTITUTION_TYPES.map((type): RatedType => ({ ...type, points: scores[type.id] ?? 0 }))
  const topId = findTopId(scores)
  const mainId = normalizeConstitutionId(bodyType) ?? topId
  const secondaryId = normalizeConstitutionId(getSecondaryType(profile))
  return {
    /** As saved, even if it is unknown, as from an imported profile. */
    mainId,
    // An unknown type counts as the first one, 平和质 (the balanced type), but without its points.
    main: types.find(({ id }) => id === mainId) ?? { ...types[0]!, points: 0 },
    secondary: types.find(({ id }) => id === secondaryId),
    /** Whether the user has chosen another main type than the one found by the test. */
    isChosen: mainId !== topId,
    score: bodyConstitutionScore ?? computeConstitutionScore(scores),
    byPoints: types.toSorted((a, b) => b.points - a.points),
  }
}
