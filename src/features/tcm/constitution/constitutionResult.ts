import type { UserProfile } from '@/services/profile/userProfile'
import {
  computeConstitutionScore,
  getSecondaryType,
  pickConstitutionTypes,
} from '@/services/wellness/constitutionScores'
import { normalizeConstitutionId } from '@/services/wellness/constitutions'
import { CONSTITUTION_TYPES, type ConstitutionType } from '@/services/wellness/constitutionTypes'

/** A type with the user's points. */
export type RatedType = ConstitutionType & { points: number }

/** The constitution in the profile, as the result page shows it. */
export function readConstitution(profile: UserProfile) {
  const { bodyType, bodyTypeScores, bodyConstitutionScore } = profile
  const scores = bodyTypeScores ?? {}
  const types = CONSTITUTION_TYPES.map((type): RatedType => ({ ...type, points: scores[type.id] ?? 0 }))
  // Without a test result, this is the first type, 平和质 (the balanced one).
  const { mainTypeId } = pickConstitutionTypes(scores)
  const mainId = normalizeConstitutionId(bodyType) ?? mainTypeId
  const secondaryId = normalizeConstitutionId(getSecondaryType(profile))
  return {
    /** As saved, even if it is unknown, as from an imported profile. */
    mainId,
    // An unknown type also counts as the balanced one, but without its points.
    main: types.find(({ id }) => id === mainId) ?? { ...types[0]!, points: 0 },
    secondary: types.find(({ id }) => id === secondaryId),
    /** Whether the user has chosen another main type than the one found by the test. */
    isChosen: mainId !== mainTypeId,
    score: bodyConstitutionScore ?? computeConstitutionScore(scores),
    byPoints: types.toSorted((a, b) => b.points - a.points),
  }
}
