import type { ChakraStatus, UserProfile } from '@/services/profile/userProfile'
import { CHAKRAS, DEFAULT_CHAKRA_OVERALL_SCORE, getOwnChakraOverall } from '@/services/wellness/chakras'
import { clamp } from '@/utils/numbers'

/** From the crown down to the root. */
export const CHAKRAS_FROM_ABOVE = CHAKRAS.toReversed()

/** Unlike `clampChakraScore`, doesn't round. */
export const clampScore = (score: number) => clamp(score, -100, 100)

export const getShownOverallScore = (profile: UserProfile): number =>
  getOwnChakraOverall(profile) ?? DEFAULT_CHAKRA_OVERALL_SCORE

/** From 0 for a score of -100 to 1 for 100. */
const toShare = (score: number) => (clampScore(score) + 100) / 200

export const SEGMENT_COUNT = 15

/** The number of lit segments in the bar of a score: 0 at -100, all at 100. */
export const countLitSegments = (score: number) => Math.round(toShare(score) * SEGMENT_COUNT)

/** The lowest score for each tag, in descending order. */
const TAGS = [
  [70, '强'],
  [40, '良好'],
  [0, '稳定'],
  [-40, '波动'],
] as const

/** The tag of the weakest chakra, whatever its score. */
export const REPAIR_TAG = '今日修复'

export function tagChakras(scores: Readonly<ChakraStatus>) {
  const [weakest] = CHAKRAS.toSorted((a, b) => scores[a.id] - scores[b.id])
  return CHAKRAS_FROM_ABOVE.map((chakra) => {
    const score = scores[chakra.id]
    const word = TAGS.find(([from]) => score >= from)?.[1] ?? '需关注'
    return { chakra, score, tag: chakra === weakest ? REPAIR_TAG : word }
  })
}

export const findWeakestChakras = (scores: Readonly<ChakraStatus>) =>
  CHAKRAS.toSorted((a, b) => clampScore(scores[a.id]) - clampScore(scores[b.id])).slice(0, 3)

/** The value on a radar axis, from 20 to 100: near 0, where all axes meet, weak scores would look the same. */
export const getRadarValue = (score: number) => toShare(score) * 80 + 20
