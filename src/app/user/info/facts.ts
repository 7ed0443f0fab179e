/** Texts of the facts grid, computed from the profile and the body metrics. */

import { computeSolarBirth } from '@/services/profile/birthMoment'
import type { UserProfile } from '@/services/profile/userProfile'
import { type BodyMetrics, getBloodType } from '@/services/wellness/bodyMetrics'
import { DEFAULT_CHAKRA_OVERALL_SCORE, getChakraOverallLabel } from '@/services/wellness/chakras'
import { computeConstitutionScore, getSecondaryType } from '@/services/wellness/constitutionScores'
import { findConstitutionId, getConstitutionName } from '@/services/wellness/constitutions'
import { formatLocaleDate, parseClock } from '@/utils/days'

/** The true solar time of birth; `undefined` if the time or longitude is unknown. */
export const getSolarBirthTime = (profile: UserProfile) =>
  parseClock(profile.birthTime) && profile.birthPlace.longitude !== undefined
    ? computeSolarBirth(profile)?.formattedTime
    : undefined

export function getConstitutionSummary(profile: UserProfile) {
  const main = findConstitutionId(profile.bodyType)
  const second = findConstitutionId(getSecondaryType(profile))
  if (!main) return undefined
  const describe = (id: string) => ({ name: getConstitutionName(id), score: profile.bodyTypeScores?.[id] ?? 0 })
  return {
    overall: profile.bodyConstitutionScore ?? computeConstitutionScore(profile.bodyTypeScores),
    main: describe(main),
    second: second && describe(second),
  }
}

export function describeChakras({ chakraOverallScore = DEFAULT_CHAKRA_OVERALL_SCORE, chakraLastUpdated }: UserProfile) {
  const updated = chakraLastUpdated ? `更新：${formatLocaleDate(chakraLastUpdated) || '—'}` : '未测评（默认值）'
  return { overall: chakraOverallScore, state: getChakraOverallLabel(chakraOverallScore), updated }
}

export function describeBody(profile: UserProfile, metrics: BodyMetrics): string[] {
  const { age, physiologicalAge } = profile
  const facts = [
    `血型: ${getBloodType(metrics, profile) || '未设置'}`,
    `身高: ${metrics.height || '--'} cm`,
    `体重: ${metrics.weight || '--'} kg`,
    `生理: ${physiologicalAge || age || '--'}岁`,
  ]
  if (!age || !physiologicalAge) return facts
  if (physiologicalAge < age) facts.push(`年轻${age - physiologicalAge}岁`)
  if (physiologicalAge > age) facts.push(`偏老${physiologicalAge - age}岁`)
  return facts
}
