import type { UserProfile } from '../profile/userProfile'
import { CHAKRAS, hasChakraStatus, resolveChakraScores } from '../wellness/chakras'
import { ask, standIn } from './answers'

const NO_ADVICE = standIn('暂时无法获取 AI 建议，请稍后再试。')

type ChakraFacts = Pick<UserProfile, 'chakraStatus'>

/** Advice on the user's seven chakra scores. Rejects if the request fails. */
export const generateChakraGuidance = async (profile: ChakraFacts): Promise<string> =>
  (await ask({ prompt: buildChakraGuidancePrompt(profile), label: 'Failed to fetch AI advice:' })) || NO_ADVICE

export function buildChakraGuidancePrompt(profile: ChakraFacts): string {
  const scores = resolveChakraScores(profile)
  const status = CHAKRAS.map(({ id, name }) => ({ name, score: scores[id] }))
  const sampleNote = '（以上是示例数据：用户还没有测评。请说明这一点，不要当作用户本人的状态。）\n'
  return `
你是中文“灵性能量管理专家”。请根据用户的脉轮能量图谱提供调整和利用建议。
当前脉轮状态（-100~100）：
${JSON.stringify(status)}
${hasChakraStatus(profile) ? '' : sampleNote}
请提供以下方面的深度洞察：
1. **能量现状分析**：指出最突出的优势和最需要留意的阻塞。
2. **日常管理建议**：说明如何平衡失衡的脉轮，给出具体的做法和习惯。
3. **能量利用指南**：说明如何用最强脉轮的能量，帮助工作、社交和自我成长。

要求：
- 语气专业而疗愈。
- 建议具体，今天就能做。
- 总字数控制在 300 字以内。
- 使用 Markdown 格式。
`
}
