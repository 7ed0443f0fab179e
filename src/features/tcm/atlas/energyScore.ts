import { maxValue, minValue, number, object, pipe, string } from 'valibot'
import { readCached, writeCached } from '@/services/cachedValue'
import type { UserProfile } from '@/services/profile/userProfile'
import { clamp } from '@/utils/numbers'

const SCORE_KEY = 'solvane_life_atlas_energy_score'
const ScoreSchema = object({ score: pipe(number(), minValue(0), maxValue(100)), chakraRef: string() })

type EnergyInput = Pick<UserProfile, 'age' | 'physiologicalAge' | 'chakraOverallScore' | 'chakraLastUpdated'>

/** Identifies the calibration of the chakras for which a score was computed. */
const getChakraRef = ({ chakraLastUpdated }: EnergyInput) => chakraLastUpdated || 'init'

/** Before the first calibration. */
const DEFAULT_CHAKRA_SCORE = 75

/**
 * 60 % for the body, and 40 % for the chakras. The body has 80 points if it is as old as the user, and two more for
 * each year that it is younger, but never less than 60 or more than 95.
 */
function computeEnergyScore({ age, physiologicalAge, chakraOverallScore }: EnergyInput): number {
  const yearsYounger = age ? age - physiologicalAge : 0
  const body = clamp(80 + yearsYounger * 2, 60, 95)
  return Math.round(body * 0.6 + (chakraOverallScore ?? DEFAULT_CHAKRA_SCORE) * 0.4)
}

/** Until the next calibration of the chakras, no birthday or fitness test changes the score. */
export function getEnergyScore(profile: EnergyInput): number {
  const saved = readCached(SCORE_KEY, ScoreSchema)
  return saved?.chakraRef === getChakraRef(profile) ? saved.score : computeEnergyScore(profile)
}

export const saveEnergyScore = (profile: EnergyInput) =>
  writeCached(SCORE_KEY, { score: getEnergyScore(profile), chakraRef: getChakraRef(profile) })
