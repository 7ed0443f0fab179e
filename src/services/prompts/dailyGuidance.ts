import type { ChakraStatus } from '../profile/userProfile'
import { askForText, standIn } from './answers'

/** Shown until there is an AI answer, or if the request fails. */
export const DAILY_GUIDANCE_FALLBACK = standIn('顺应自然的律动，感受内在的宁静。今日宜静心观照，守持平和。')

export type DailyGuidanceFacts = {
  /** Empty if the user's birthday is unknown. */
  rhythms: readonly { label: string; score: number }[]
  chakraStatus?: Partial<ChakraStatus>
}

/** One sentence for the day; never rejects. */
export const generateDailyGuidance = (facts: DailyGuidanceFacts): Promise<string> =>
  askForText(
    { prompt: buildDailyGuidancePrompt(facts), label: 'Failed to generate daily guidance:' },
    { empty: DAILY_GUIDANCE_FALLBACK, failed: DAILY_GUIDANCE_FALLBACK },
  )

export function buildDailyGuidancePrompt({ rhythms, chakraStatus = {} }: DailyGuidanceFacts) {
  const rhythmLines = rhythms.map(({ label, score }) => `- ${label}: ${score}%`)
  const chakraLines = Object.entries(chakraStatus).map(([id, score]) => `- ${id}: ${score}`)
  return [
    '你是应用内智能疗愈助手。请结合以下身心数据，为用户生成一段约30字的每日指引。',
    ...(rhythmLines.length > 0 ? ['身心节律数据：', ...rhythmLines] : []),
    '脉轮能量状态：',
    ...chakraLines,
    '要求：',
    '1. 语气温柔优雅，带一点诗意与哲思。',
    '2. 不要提到任何分数、数字、脉轮或节律，例如“体力”“脉轮”“分”这样的字眼。',
    '3. 把数据化为对生活状态的体会，用优美而有启发的话说出来。',
    '4. 参考例句：“即使生活偶尔沉重，这世界仍有无数未竟的美好，正静候你的探寻。”',
    '5. 严格控制在30字左右，不用表情符号。',
  ].join('\n')
}
