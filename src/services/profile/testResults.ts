import { writeText } from '@/platform/keyValueStore'
import { clamp } from '@/utils/numbers'
import { computeChakraOverallScore } from '../wellness/chakras'
import {
  type ConstitutionScores,
  computeConstitutionScore,
  pickConstitutionTypes,
} from '../wellness/constitutionScores'
import { normalizeConstitutionId } from '../wellness/constitutions'
import { getProfile, saveInProfile, updateProfile } from './profileStore'
import type {
  BigFiveResult,
  ChakraStatus,
  CrystalAffinity,
  MentalAgeResult,
  ProfileUpdate,
  TotemGuardianResult,
  UserProfile,
} from './userProfile'

/** Adds a test result to the profile. Saves nothing: pass it to `saveInProfile`. */
type ProfileChange = (profile: UserProfile) => UserProfile

/** In a tie, the first one in these lists is the result. */
export const TEMPERAMENTS = ['胆汁质', '多血质', '粘液质', '抑郁质'] as const
export const ENNEAGRAM_NUMBERS = ['1', '2', '3', '4', '5', '6', '7', '8', '9'] as const
export type Temperament = (typeof TEMPERAMENTS)[number]
export type EnneagramNumber = (typeof ENNEAGRAM_NUMBERS)[number]

/** The name with the highest score; in a tie, the first of them. */
const findHighest = (names: readonly string[], scores: Record<string, number>) =>
  names.reduce((best, name) => ((scores[name] ?? 0) > (scores[best] ?? 0) ? name : best))

export const withMbti =
  (mbti: string): ProfileChange =>
  (profile) => ({ ...profile, mbti, mbtiIsOwn: true })

export const withTemperament =
  (temperamentScores: Record<string, number>): ProfileChange =>
  (profile) => ({ ...profile, temperament: findHighest(TEMPERAMENTS, temperamentScores), temperamentScores })

export const withEnneagram =
  (enneagramScores: Record<string, number>): ProfileChange =>
  (profile) => ({ ...profile, enneagram: `${findHighest(ENNEAGRAM_NUMBERS, enneagramScores)}号`, enneagramScores })

export const withBigFive =
  (bigFive: BigFiveResult): ProfileChange =>
  (profile) => ({ ...profile, bigFive })

export const withMentalAge =
  (mentalAge: MentalAgeResult): ProfileChange =>
  (profile) => ({ ...profile, mentalAge })

export const withTotemGuardian =
  (totemGuardian: TotemGuardianResult): ProfileChange =>
  (profile) => ({ ...profile, totemGuardian })

export const withChakras =
  (chakraStatus: ChakraStatus): ProfileChange =>
  (profile) => ({
    ...profile,
    chakraStatus,
    chakraOverallScore: computeChakraOverallScore(chakraStatus),
    chakraLastUpdated: new Date().toISOString(),
  })

export const withCrystalAffinity =
  (affinity: Pick<CrystalAffinity, 'crystalId' | 'feeling' | 'firstSightCrystalId' | 'aiReason'>): ProfileChange =>
  (profile) => ({
    ...profile,
    crystalAffinity: { ...affinity, recommendedAt: new Date().toISOString(), source: 'test_ai' },
  })

/** An example for the totem report, until the user has taken the test. Its date is not shown. */
export const DEFAULT_TOTEM_RESULT: TotemGuardianResult = {
  version: 1,
  animalId: 'eagle',
  plantId: 'lotus',
  dimensionScores: { traits: 50, emotions: 50, expectations: 50 },
  recommendedCrystals: ['clearQuartz'],
  symbolId: 'seedOfLife',
  answers: {},
  lastUpdated: new Date().toISOString(),
}

// --- constitution -------------------------------------------------------------------------------------------------

function changeConstitution(update: ProfileUpdate) {
  updateProfile(update)
  copyConstitution()
}

/** Copies the constitution in the profile to a key of its own, which the AI search reads. */
export function copyConstitution() {
  const { bodyType, secondaryBodyType, bodyConstitutionScore, bodyTypeScores } = getProfile()
  const data = {
    mainType: normalizeConstitutionId(bodyType) ?? bodyType,
    secondaryType: normalizeConstitutionId(secondaryBodyType),
    overallScore: bodyConstitutionScore,
    scores: bodyTypeScores,
  }
  void writeText('body_constitution_data', JSON.stringify(data))
}

export function saveConstitutionTest(scores: ConstitutionScores) {
  const { mainTypeId, secondaryTypeId } = pickConstitutionTypes(scores)
  changeConstitution((profile) => ({
    ...profile,
    bodyType: mainTypeId,
    secondaryBodyType: secondaryTypeId,
    secondaryBodyTypeIsOwn: undefined,
    bodyTypeScores: scores,
    bodyConstitutionScore: computeConstitutionScore(scores),
  }))
}

const withConstitutionType =
  (main: string, secondary?: string): ProfileChange =>
  (profile) => {
    const bodyTypeScores = profile.bodyTypeScores ?? {}
    return {
      ...profile,
      // Screens always pass a type. The balanced one is only a fallback for an empty text.
      bodyType: normalizeConstitutionId(main) ?? 'pinghe',
      secondaryBodyType: normalizeConstitutionId(secondary),
      secondaryBodyTypeIsOwn: true,
      bodyTypeScores,
      bodyConstitutionScore: profile.bodyConstitutionScore ?? computeConstitutionScore(bodyTypeScores),
    }
  }

const withConstitutionScore =
  (value: number): ProfileChange =>
  (profile) => ({
    ...profile,
    bodyTypeScores: profile.bodyTypeScores ?? {},
    bodyConstitutionScore: clamp(Math.round(value), 0, 100),
  })

export const changeConstitutionType = (main: string, secondary?: string) =>
  changeConstitution(withConstitutionType(main, secondary))

export const changeConstitutionScore = (value: number) => changeConstitution(withConstitutionScore(value))

/** Saves both types and the score. If that fails, restores the previous ones and resolves to `false`. */
export const saveConstitution = (main: string, secondary: string, score: number): Promise<boolean> =>
  saveInProfile(changeConstitution, (profile) =>
    withConstitutionScore(score)(withConstitutionType(main, secondary)(profile)),
  )
