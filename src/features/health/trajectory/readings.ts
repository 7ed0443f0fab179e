/**
 * AI texts on today's energy and on a year of life. Only the newest answer of each is cached, with the time, which is
 * part of the data format but not needed here.
 */

import { fallback, type InferOutput, number, object, string } from 'valibot'
import { removeText } from '@/platform/keyValueStore'
import { readCached, writeCached } from '@/services/cachedValue'
import type { DailyFortune } from '@/services/day/fortune'
import { LooseText, LooseTextOrEmpty, listOrEmpty, NonEmptyText } from '@/services/prompts/answerFields'
import { askAndParse, askForText, parseJsonAs, standIn } from '@/services/prompts/answers'
import type { AnnualLuck } from './lifeEnergy'

type Pillars = readonly string[]

// --- the day --------------------------------------------------------------------------------------------------------

export const DAILY_ENERGY_TIP_CACHE_KEY = 'solvane_daily_energy_tip_cache_v2'
const PLAIN_TIP_LENGTH = 100

const AdviceList = listOrEmpty(object({ icon: LooseTextOrEmpty, label: LooseText }))
type AdviceList = InferOutput<typeof AdviceList>

/** Without lists if the AI answered in plain text. */
export type EnergyTip = { tip: string; suggestions?: AdviceList; attentions?: AdviceList }

const EnergyTipSchema = object({ tip: NonEmptyText, suggestions: AdviceList, attentions: AdviceList })
const CachedTipSchema = object({
  dateKey: string(),
  signature: string(),
  cachedAt: fallback(number(), 0),
  value: NonEmptyText,
  suggestions: AdviceList,
  attentions: AdviceList,
})

/** Options of `useAiAnswer` for the tip of a day. */
export function dailyEnergyTipFor(dateKey: string, pillars: Pillars, fortune: DailyFortune) {
  const signature = [pillars.join(' '), fortune.overallScore, fortune.description].join('|')
  return {
    id: `energy tip ${dateKey} ${signature}`,
    read: () => readEnergyTip(dateKey, signature),
    // A plain text is shown, but not cached, so that the next visit asks for the lists again.
    keep: ({ tip, suggestions, attentions }: EnergyTip) => {
      if (!suggestions) return
      const cached = { dateKey, signature, cachedAt: Date.now(), value: tip, suggestions, attentions }
      writeCached(DAILY_ENERGY_TIP_CACHE_KEY, cached)
    },
    ask: () => fetchDailyEnergyTip(pillars, fortune),
  }
}

/** Also removes a tip of another day, which is never shown again. */
function readEnergyTip(dateKey: string, signature: string): EnergyTip | undefined {
  const cached = readCached(DAILY_ENERGY_TIP_CACHE_KEY, CachedTipSchema)
  if (!cached) return undefined
  if (cached.dateKey !== dateKey) {
    void removeText(DAILY_ENERGY_TIP_CACHE_KEY)
    return undefined
  }
  if (cached.signature !== signature) return undefined
  return { tip: cached.value, suggestions: cached.suggestions, attentions: cached.attentions }
}

const fetchDailyEnergyTip = (pillars: Pillars, { overallScore, description }: DailyFortune) =>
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
  return words ? { tip: words.slice(0, PLAIN_TIP_LENGTH) } : null
}

// --- a year ---------------------------------------------------------------------------------------------------------

export const TREND_ANALYSIS_CACHE_KEY = 'solvane_trend_analysis_cache_v1'

export const NO_READING = standIn('暂无分析数据')
const READING_FAILED = standIn('AI分析服务暂时不可用，请稍后再试。')

const CachedReadingSchema = object({ year: number(), signature: string(), content: NonEmptyText })

/** Options of `useAiAnswer` for the reading of a year. */
export function trendReadingFor(pillars: Pillars, luck: AnnualLuck) {
  const { year, overallScore } = luck
  const signature = [pillars.join(''), year, overallScore].join('-')
  return {
    id: `trend ${signature}`,
    read: () => {
      const cached = readCached(TREND_ANALYSIS_CACHE_KEY, CachedReadingSchema)
      return cached?.year === year && cached.signature === signature ? cached.content : undefined
    },
    keep: (content: string) =>
      writeCached(TREND_ANALYSIS_CACHE_KEY, { year, signature, content, timestamp: Date.now() }),
    ask: () => fetchTrendRadarAnalysis(pillars, luck),
  }
}

const fetchTrendRadarAnalysis = (pillars: Pillars, { year, pillar, overallScore, radarData }: AnnualLuck) =>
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
