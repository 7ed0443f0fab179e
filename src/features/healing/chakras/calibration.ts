/** The quick chakra test: three answers and some randomness set all scores. */

import type { ChakraId, ChakraStatus } from '@/services/profile/userProfile'
import { CHAKRA_ZERO_SCORES, CHAKRAS, clampChakraScore } from '@/services/wellness/chakras'
import { drawBetween } from '@/utils/random'

export type CalibrationOption = {
  id: string
  label: string
  /** How much the option lowers the score of each chakra. */
  weights: Readonly<Partial<ChakraStatus>>
}

export const CALIBRATION_MOODS: readonly CalibrationOption[] = [
  { id: 'anxious', label: '焦虑/紧张', weights: { root: 3, throat: 1, thirdEye: 1 } },
  { id: 'insecure', label: '缺安全感/害怕', weights: { root: 4 } },
  { id: 'stressed', label: '压力大/易崩', weights: { solar: 3, throat: 2 } },
  { id: 'sad', label: '低落/委屈', weights: { heart: 4, root: 1 } },
  { id: 'angry', label: '易怒/烦躁', weights: { solar: 4, throat: 1 } },
  { id: 'numb', label: '麻木/无感', weights: { sacral: 4, heart: 1 } },
  // Also lowers two chakras, but too little for a blockage unless other answers lower them, too.
  { id: 'calm', label: '平静/稳定', weights: { heart: 2, crown: 2 } },
]

export const CALIBRATION_BODY_SIGNS: readonly CalibrationOption[] = [
  { id: 'tight_chest', label: '胸口紧/呼吸浅', weights: { heart: 4 } },
  { id: 'sore_throat', label: '喉咙紧/想说说不出', weights: { throat: 4 } },
  { id: 'stomach', label: '胃胀/反酸/没胃口', weights: { solar: 4 } },
  { id: 'lower_abdomen', label: '小腹紧/情绪堵', weights: { sacral: 4 } },
  { id: 'lower_back', label: '腰/下肢酸沉', weights: { root: 4 } },
  { id: 'headache', label: '头紧/用脑过度', weights: { thirdEye: 4 } },
  { id: 'insomnia', label: '睡不实/夜醒', weights: { crown: 4, thirdEye: 1 } },
  { id: 'fatigue', label: '乏力/没电', weights: { root: 2, solar: 2 } },
]

export const CALIBRATION_GOALS: readonly CalibrationOption[] = [
  { id: 'security', label: '缓解焦虑，找回安全感', weights: { root: 5 } },
  { id: 'intimacy', label: '恢复感受力与亲密感', weights: { sacral: 5 } },
  { id: 'confidence', label: '提升自信与行动力', weights: { solar: 5 } },
  { id: 'love', label: '更柔软地接纳与连接', weights: { heart: 5 } },
  { id: 'expression', label: '更敢表达，说出真心话', weights: { throat: 5 } },
  { id: 'intuition', label: '增强直觉与清晰感', weights: { thirdEye: 5 } },
  { id: 'calmness', label: '获得内在平静与连接感', weights: { crown: 5 } },
]

export type CalibrationAnswers = { moodId: string; bodyId: string; goalId: string }

export const DEFAULT_ANSWERS: CalibrationAnswers = {
  moodId: CALIBRATION_MOODS[0]!.id,
  bodyId: CALIBRATION_BODY_SIGNS[0]!.id,
  goalId: CALIBRATION_GOALS[0]!.id,
}

/** Adds up the weights of the chosen options for each chakra. */
export function computeChakraCalibrationWeights({ moodId, bodyId, goalId }: CalibrationAnswers): ChakraStatus {
  const sums = { ...CHAKRA_ZERO_SCORES }
  const chosen = [
    CALIBRATION_MOODS.find(({ id }) => id === moodId),
    CALIBRATION_BODY_SIGNS.find(({ id }) => id === bodyId),
    CALIBRATION_GOALS.find(({ id }) => id === goalId),
  ]
  for (const option of chosen) {
    for (const [id, weight] of Object.entries(option?.weights ?? {})) sums[id as ChakraId] += weight
  }
  return sums
}

const SCORE_PER_WEIGHT = -6

/**
 * Chakras with a weight get a negative score, which varies by a few points; the others get a random one from -5 to 14
 * (nearly balanced).
 */
export function calibrateChakraStatus(answers: CalibrationAnswers): ChakraStatus {
  const weights = computeChakraCalibrationWeights(answers)
  const scores = CHAKRAS.map(({ id }) => {
    const weight = weights[id]
    const score =
      weight > 0
        ? clampChakraScore(SCORE_PER_WEIGHT * weight + drawBetween(Math.random, -5, 4))
        : drawBetween(Math.random, -5, 14)
    return [id, score]
  })
  return Object.fromEntries(scores) as ChakraStatus
}
