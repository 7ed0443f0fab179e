import type { ChakraId, ChakraStatus } from '@/services/profile/userProfile'
import { CHAKRAS, clampChakraScore } from '@/services/wellness/chakras'
import { sum } from '@/utils/numbers'

export type ChakraTestQuestion = { id: number; chakraId: ChakraId; question: string }

/**
 * Two statements for each chakra. Full agreement with both gives 100, which counts as overactive; undecided answers
 * give 0, which counts as balanced.
 */
export const CHAKRA_TEST_QUESTIONS: readonly ChakraTestQuestion[] = [
  { id: 1, chakraId: 'root', question: '大多数日子里，我觉得脚下踏实，生活有着落。' },
  { id: 2, chakraId: 'root', question: '计划忽然变了，我也能很快稳住自己。' },
  { id: 3, chakraId: 'sacral', question: '高兴或难过时，我会让感受自然流过，不急着压下去。' },
  { id: 4, chakraId: 'sacral', question: '吃一顿饭、听一首歌，我能真正享受当下的滋味。' },
  { id: 5, chakraId: 'solar', question: '遇到没做过的事，我相信自己学得会、办得成。' },
  { id: 6, chakraId: 'solar', question: '关系到自己的事，我能自己拿主意，也愿意承担结果。' },
  { id: 7, chakraId: 'heart', question: '我能接纳现在的自己，包括不够好的那一面。' },
  { id: 8, chakraId: 'heart', question: '我愿意向人敞开心，也感受得到别人对我的爱。' },
  { id: 9, chakraId: 'throat', question: '需要什么、不想要什么，我能直接说清楚。' },
  { id: 10, chakraId: 'throat', question: '即使真话不讨喜，我也能温和地说出来。' },
  { id: 11, chakraId: 'thirdEye', question: '做事时我思路清楚，第一直觉也常常靠得住。' },
  { id: 12, chakraId: 'thirdEye', question: '事情纷乱时，我能退一步看到全局。' },
  { id: 13, chakraId: 'crown', question: '独自安静下来时，我心里是平和的。' },
  { id: 14, chakraId: 'crown', question: '我觉得自己与更大的意义相连，管不了的事也放得下。' },
]

export const CHAKRA_TEST_SCALE = [
  { text: '非常符合', value: 2 },
  { text: '比较符合', value: 1 },
  { text: '拿不准', value: 0 },
  { text: '比较不符合', value: -1 },
  { text: '完全不符合', value: -2 },
] as const

/** Full agreement with both statements of a chakra. */
const HIGHEST_SUM = 4

export function scoreChakraTest(answers: Readonly<Record<number, number>>): ChakraStatus {
  const scores = CHAKRAS.map(({ id }) => {
    const values = CHAKRA_TEST_QUESTIONS.filter(({ chakraId }) => chakraId === id).map(
      (question) => answers[question.id] ?? 0,
    )
    return [id, clampChakraScore((sum(values) / HIGHEST_SUM) * 100)]
  })
  return Object.fromEntries(scores) as ChakraStatus
}
