import { fallback, type InferOutput, object } from 'valibot'
import type { ZiWeiPalace } from '@/utils/calendar/ziweiCalculator'
import { TextOrEmpty } from './answerFields'
import { askForJson, parseJsonAs } from './answers'
import type { SevenGovernorsReading } from './sevenGovernors'
import { buildTimeContextHeader } from './timeContext'

const EMPTY_ANALYSIS = { zhengyu: '', ziwei: '', liuNian: '', wealthStar: '' }
const EMPTY_TIPS = { color: '', item: '', action: '', money: '', plant: '' }

export const WealthAnalysisSchema = object({
  /** The reading of the life palace in the seven-governors chart. */
  zhengyu: TextOrEmpty,
  /** The reading of the wealth palace in the Zi Wei chart. */
  ziwei: TextOrEmpty,
  /** Advice for the current year. */
  liuNian: TextOrEmpty,
  /** The name of the strongest star of wealth. */
  wealthStar: TextOrEmpty,
})

export const WealthTipsSchema = object({
  color: TextOrEmpty,
  item: TextOrEmpty,
  action: TextOrEmpty,
  money: TextOrEmpty,
  plant: TextOrEmpty,
})
export type WealthTips = InferOutput<typeof WealthTipsSchema>

const WealthReadingSchema = object({
  analysis: fallback(WealthAnalysisSchema, EMPTY_ANALYSIS),
  tips: fallback(WealthTipsSchema, EMPTY_TIPS),
})
export type WealthReading = InferOutput<typeof WealthReadingSchema>

export type WealthRequest = {
  reading: SevenGovernorsReading
  /** The wealth palace (财帛宫). */
  palace: ZiWeiPalace | undefined
  palaceDescription: string
  /** The season of the calendar quarter, which can differ from the one in `buildTimeContextHeader`. */
  season: string
  now: Date
}

/** `null` if the answer is invalid or empty; rejects if the request fails. */
export async function generateWealthReading(request: WealthRequest): Promise<WealthReading | null> {
  const label = 'AI wealth analysis failed'
  const reading = parseJsonAs(WealthReadingSchema)(await askForJson({ prompt: buildWealthPrompt(request), label }))
  if (reading && hasText(reading)) return reading
  console.error(label, 'the answer is invalid or empty')
  return null
}

/** The schema also accepts an answer without any of the texts. */
const hasText = ({ analysis, tips }: WealthReading) =>
  [analysis, tips].some((part) => Object.values(part).some(Boolean))

const buildWealthPrompt = ({
  reading: { chart, analysis },
  palace,
  palaceDescription,
  season,
  now,
}: WealthRequest) => `你是一位精通七政四余与紫微斗数的财运命理师。请结合当前的年份与季节（${now.getFullYear()}年${season}季），为用户写一份简明的财运分析与专属开运建议，以 JSON 回答。

【当前时间】${now.getFullYear()}年${now.getMonth() + 1}月${now.getDate()}日 (${season}季)

${buildTimeContextHeader(now)}

【用户政余命宫】
命宫地支：${chart.mingGong}
命身主：${chart.bodyMaster}
命宫原文财运分析：${analysis.wealth}

【用户紫微财帛宫】
宫位干支：${palace?.ganzhi ?? '未知'}
宫位强度：${palace?.strength.strength ?? '中'}
宫位描述：${palaceDescription}

请返回JSON（不含Markdown代码块）：
{
  "analysis": {
    "zhengyu": "从政余命宫看财运，50字以内",
    "ziwei": "从紫微财帛宫看财运，50字以内",
    "liuNian": "今年的求财提示，40字以内",
    "wealthStar": "命盘中最旺的财星名，2到4字"
  },
  "tips": {
    "color": "合于命宫喜用五行与当季气候的开运色彩，30字以内",
    "item": "招财物件与摆放位置，30字以内",
    "action": "本季最宜的行动：方向、合作对象或理财方式，30字以内",
    "money": "钱包的样子与用钱习惯，30字以内",
    "plant": "本季适合养护的生财植物，30字以内"
  }
}
建议要能在日常中做到，不许诺收益，不劝人借贷或押注。`
