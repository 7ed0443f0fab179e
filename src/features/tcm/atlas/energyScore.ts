import { maxValue, minValue, number, object, pipe, string } from 'valibot'
import { readCached, writeCached } from '@/services/cachedValue'
import type { UserProfile } from '@/services/profile/userProfile'
import { clamp } from '@/utils/numbers'

const SCORE_KEY = 'solvane_life_atlas_energy_score'
const ScoreSchema = object({ score: pipe(number(), minValue(0), maxValue(100)), chakraRef: string() })

type Energy = Pick<UserProfile, 'age' | 'physiologicalAge' | 'chakraOverallScore' | 'chakraLastUpdated'>

const getChakraRef = ({ chakraLastUpdated }: Energy) => chakraLastUpdated || 'init'

function computeEnergyScore({ age, physiologicalAge, chakraOverallScore }: Energy): number {
  const yearsYounger = age ? age - physiologicalAge : 0
  const body = clamp(80 + yearsYounger * 2, 60, 95)
  return Math.round(body * 0.6 + (chakraOverallScore ?? 75) * 0.4)
}

/** The saved score stays valid until the chakras are calibrated again. */
export function getEnergyScore(profile: Energy): number {
  const known = readCached(SCORE_KEY, ScoreSchema)
  return known?.chakraRef === getChakraRef(profile) ? known.score : computeEnergyScore(profile)
}

export const keepEnergyScore = (profile: Energy) =>
  writeCached(SCORE_KEY, { score: getEnergyScore(profile), chakraRef: getChakraRef(profile) })
