/** The prompts of the life energy trajectory: a tip for the day, and a reading of a year. */

import { type InferOutput, object } from 'valibot'
import { firstCharacters } from '@/utils/characters'
import type { DailyFortune } from '../day/fortune'
import { LooseText, LooseTextOrEmpty, listOrEmpty, NonEmptyText } from './answerFields'
import { askAndParse, askForText, parseJsonAs, standIn } from './answers'

type Pillars = readonly string[]

// --- the day --------------------------------------------------------------------------------------------------------

const PLAIN_TIP_LENGTH = 100

export const EnergyAdviceSchema = listOrEmpty(object({ icon: LooseTextOrEmpty, label: LooseText }))
type EnergyAdvice = InferOutput<typeof EnergyAdviceSchema>

const EnergyTipSchema = object({
  tip: NonEmptyText,
  suggestions: EnergyAdviceSchema,
  attentions: EnergyAdviceSchema,
})
/** Without lists if the AI answered in plain text. */
export type EnergyTip = { tip: string; suggestions?: EnergyAdvice; attentions?: EnergyAdvice }

export const fetchDailyEnergyTip = (pillars: Pillars, { overallScore, description }: DailyFortune) =>
  askAndParse(
    {
      prompt: `作为一名命理AI助手，请根据以下八字和能量数据，为用户生成今日能量分析。

八字：${pillars.join(' ')}
今日能量得分：${overallScore}
运势描述：${description}

请只回答一个 JSON 对象，包含以下三项：
- tip：一句简短的能量提示，不超过 50 字，温暖而有洞察力
- suggestions：2 到 3 条今天适合做的事，每条含 icon（一个表情符号）和 label（简短的文字）
- attentions：2 到 3 条今天要留意的事，形式相同

不要添加 Markdown 代码标记，直接返回 JSON 文本。`,
      label: 'Failed to fetch AI tip:',
    },
    parseEnergyTip,
  )

export function parseEnergyTip(answer: string): EnergyTip | null {
  if (answer.includes('{')) return parseJsonAs(EnergyTipSchema)(answer)
  const words = answer.replaceAll(/```(?:json)?/g, '').trim()
  return words ? { tip: firstCharacters(words, PLAIN_TIP_LENGTH) } : null
}

// --- a year ---------------------------------------------------------------------------------------------------------

export const NO_READING = standIn('暂无分析数据')
const READING_FAILED = standIn('AI分析服务暂时不可用，请稍后再试。')

type YearOfLife = {
  year: number
  pillar: string
  overallScore: number
  radarData: readonly { label: string; value: number }[]
}

export const fetchTrendRadarAnalysis = (pillars: Pillars, { year, pillar, overallScore, radarData }: YearOfLife) =>
  askForText(
    {
      prompt: `作为一名命理AI助手，请根据以下信息分析用户${year}年的流年运势：

八字：${pillars.join(' ')}
流年：${year}年 (${pillar})
综合评分：${overallScore}
五维评分：${radarData.map(({ label, value }) => label + Math.round(value)).join('，')}

请给出一段100字左右的运势解析，重点分析得分最高和最低的维度，并给出一条核心建议。语气专业且充满关怀，不要包含Markdown格式。`,
      label: 'Failed to fetch trend analysis:',
    },
    { empty: NO_READING, failed: READING_FAILED },
  )
