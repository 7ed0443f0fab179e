import { type Gradient, hueGradient, hueText } from '@/utils/hues'
import { clamp, mean } from '@/utils/numbers'
import type { ChakraId, ChakraStatus, UserProfile } from '../profile/userProfile'

/** One of the seven chakras. Scores range from -100 (blocked) through 0 (balanced) to 100 (overactive). */
export type Chakra = {
  id: ChakraId
  name: string
  shortName: string
  color: string
  gradient: Gradient
  crystal: string
  symbol: { name: string; text: string }
  /** Three short practices, without a final "。", as prompts insert them into a sentence. */
  tuning: readonly [string, string, string]
  frequency: string
  meaning: string
}

export const CHAKRAS: readonly Chakra[] = [
  {
    id: 'root',
    name: '海底轮',
    shortName: '海底',
    color: hueText('rose'),
    gradient: hueGradient('rose', 'red'),
    crystal: '黑曜石',
    symbol: { name: '安卡', text: '▲' },
    tuning: ['天暖时赤脚在草地上站一会儿，脚麻就穿鞋', '蹲下抱住双膝，慢慢呼吸', '默念「我在这里，我是安全的」'],
    frequency: '396Hz',
    meaning: '生存',
  },
  {
    id: 'sacral',
    name: '生殖轮',
    shortName: '生殖',
    color: hueText('orange'),
    gradient: hueGradient('orange', 'amber'),
    crystal: '橙月光石',
    symbol: { name: '新月', text: '◐' },
    tuning: ['手掌搓热，顺时针揉小腹', '把此刻的感受写成三行字', '看一会儿晚霞或橙色的画面'],
    frequency: '417Hz',
    meaning: '创造',
  },
  {
    id: 'solar',
    name: '太阳轮',
    shortName: '太阳',
    color: hueText('amber'),
    gradient: hueGradient('amber', 'yellow'),
    crystal: '黄水晶',
    symbol: { name: '太阳', text: '☀' },
    tuning: ['站直，收紧小腹，目视前方', '对自己说「我能决定，也能做到」', '小口喝一杯温热的蜂蜜水'],
    frequency: '528Hz',
    meaning: '意志',
  },
  {
    id: 'heart',
    name: '心轮',
    shortName: '心',
    color: hueText('emerald'),
    gradient: hueGradient('emerald', 'green'),
    crystal: '粉晶',
    symbol: { name: '莲花', text: '♥' },
    tuning: ['双手放在胸口，深呼吸十次', '轻声说「我接纳此刻的自己」', '用掌心轻拍胸廓两侧'],
    frequency: '639Hz',
    meaning: '爱',
  },
  {
    id: 'throat',
    name: '喉轮',
    shortName: '喉',
    color: hueText('cyan'),
    gradient: hueGradient('cyan', 'sky'),
    crystal: '海蓝宝',
    symbol: { name: '音', text: '≋' },
    tuning: ['哼一段旋律，或拉长声发「啊」', '喝几口温水，润一润嗓子', '对着镜子说一句真心话'],
    frequency: '741Hz',
    meaning: '表达',
  },
  {
    id: 'thirdEye',
    name: '眉心轮',
    shortName: '眉心',
    color: hueText('blue'),
    gradient: hueGradient('blue', 'indigo'),
    crystal: '青金石',
    symbol: { name: '第三眼', text: '◉' },
    tuning: ['闭眼，用指腹轻按眉心', '静静看着一点烛光，满一分钟', '静坐默想「我的直觉清明」'],
    frequency: '852Hz',
    meaning: '洞察',
  },
  {
    id: 'crown',
    name: '顶轮',
    shortName: '顶',
    color: hueText('violet'),
    gradient: hueGradient('violet', 'fuchsia'),
    crystal: '紫水晶',
    symbol: { name: '星光', text: '✦' },
    tuning: ['头顶轻抵墙面或枕头，停一分钟', '关掉灯，听一首没有歌词的曲子', '默念「我与天地相连，心里安宁」'],
    frequency: '963Hz',
    meaning: '觉知',
  },
]

/** For chakras without a stored score. */
export const CHAKRA_ZERO_SCORES: Readonly<ChakraStatus> = {
  root: 0,
  sacral: 0,
  solar: 0,
  heart: 0,
  throat: 0,
  thirdEye: 0,
  crown: 0,
}

/** Shown before the first test. */
export const CHAKRA_SAMPLE_SCORES: Readonly<ChakraStatus> = {
  root: 30,
  sacral: 34,
  solar: 40,
  heart: 44,
  throat: 32,
  thirdEye: 28,
  crown: 44,
}

/** The overall score before the first test: that of the sample scores. */
export const DEFAULT_CHAKRA_OVERALL_SCORE = 68

/**
 * The user's scores, with 0 for missing ones; the sample scores before the first test. An empty status is never saved:
 * tests and calibrations always give all scores.
 */
export const resolveChakraScores = ({ chakraStatus }: Pick<UserProfile, 'chakraStatus'>): Readonly<ChakraStatus> =>
  chakraStatus ? { ...CHAKRA_ZERO_SCORES, ...chakraStatus } : CHAKRA_SAMPLE_SCORES

/** Whether the scores are the user's own. If not, screens must say that they are samples. */
export const hasChakraStatus = ({ chakraStatus }: Pick<UserProfile, 'chakraStatus'>) =>
  Object.keys(chakraStatus ?? {}).length > 0

export type ChakraState = 'underactive' | 'balanced' | 'overactive'

const STATE_LABELS: Readonly<Record<ChakraState, string>> = {
  underactive: '不活跃',
  balanced: '适度活跃',
  overactive: '过度活跃',
}

/** Not symmetrical: a slightly raised score still counts as balanced. */
export function getChakraState(score: number): ChakraState {
  if (score <= -30) return 'underactive'
  return score >= 40 ? 'overactive' : 'balanced'
}

export const getChakraStateLabel = (score: number) => STATE_LABELS[getChakraState(score)]

export const clampChakraScore = (score: number) => clamp(Math.round(score), -100, 100)

/** The overall score from 0 to 100. It is 50 if every score is 0. */
export function computeChakraOverallScore(scores: Partial<ChakraStatus>): number {
  const shares = CHAKRAS.map(({ id }) => (clampChakraScore(scores[id] ?? 0) + 100) / 2)
  return Math.round(mean(shares))
}

/** The stored overall score, or else the one computed from the user's scores; `undefined` before the first test. */
export function getOwnChakraOverall({
  chakraOverallScore,
  chakraStatus,
}: Pick<UserProfile, 'chakraOverallScore' | 'chakraStatus'>): number | undefined {
  if (chakraOverallScore !== undefined) return clamp(Math.round(chakraOverallScore), 0, 100)
  return hasChakraStatus({ chakraStatus }) ? computeChakraOverallScore(chakraStatus ?? {}) : undefined
}

/**
 * Corrects an overall score that doesn't match the single ones: earlier versions computed it differently. A difference
 * of 1 is only rounding.
 */
export function repairChakraOverall(profile: UserProfile): UserProfile {
  if (!hasChakraStatus(profile)) return profile
  const computed = computeChakraOverallScore(resolveChakraScores(profile))
  const stored = profile.chakraOverallScore
  if (typeof stored === 'number' && Math.abs(stored - computed) <= 1) return profile
  return {
    ...profile,
    chakraOverallScore: computed,
    // Without a time, the profile page would show that there was no test.
    chakraLastUpdated: profile.chakraLastUpdated ?? new Date().toISOString(),
  }
}

export function getChakraOverallLabel(overall: number) {
  if (overall < 45) return '能量偏低'
  return overall >= 80 ? '能量偏亢' : '整体平衡'
}
