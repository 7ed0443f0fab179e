import { finite, type InferOutput, number, object, picklist, pipe, transform } from 'valibot'
import { clamp } from '@/utils/numbers'
import { getConstitutionName } from '../wellness/constitutions'
import { TextOrEmpty, texts } from './answerFields'
import { askAndParse, parseJsonAs } from './answers'
import { withTimeContext } from './timeContext'

const TREND_DAYS = 7
const MAX_ENTRIES = 60
const MAX_REMINDERS = 5

const Percent = pipe(
  number(),
  finite(),
  transform((share) => clamp(Math.round(share), 0, 100)),
)

export const DietAnalysisSchema = object({
  caloriesEstimate: pipe(
    number(),
    finite(),
    transform((calories) => Math.max(0, Math.round(calories))),
  ),
  macro: object({ carbPct: Percent, proteinPct: Percent, fatPct: Percent }),
  sugarOilRisk: picklist(['低', '中', '高']),
  summary: TextOrEmpty,
  reminders: texts(MAX_REMINDERS),
})
export type DietAnalysis = InferOutput<typeof DietAnalysisSchema>

export type DailyDietInput = {
  dateKey: string
  /** The constitution's id or its name; may be empty. */
  bodyType: string
  targetCalories: number
  /** Oldest day first. */
  recentCaloriesTrend: readonly { dateKey: string; calories: number }[]
  entries: readonly LoggedFood[]
}

type LoggedFood = {
  meal: string
  category: string
  name: string
  /** Out of 10. */
  score: number
  calories?: number
  /** Whether the user entered the calories; otherwise they are an estimate. */
  isByHand?: boolean
}

/** Evaluates the meals of a day; `null` if there is no valid answer. */
export const analyzeDailyDiet = (input: DailyDietInput): Promise<DietAnalysis | null> =>
  askAndParse(
    { prompt: withTimeContext(buildDailyDietPrompt(input)), label: 'AI Diet Log Summary Error:' },
    parseDietAnalysis,
  )

export const parseDietAnalysis: (answer: string) => DietAnalysis | null = parseJsonAs(DietAnalysisSchema)

function buildDailyDietPrompt(input: DailyDietInput) {
  const trend = input.recentCaloriesTrend
    .slice(-TREND_DAYS)
    .map(({ dateKey, calories }) => `${dateKey}:${Math.round(calories)}`)
  const entries = input.entries.slice(0, MAX_ENTRIES).map(describeEntry)
  const trendTask = trend.length < 2 ? '' : '另有一条依据近几天的趋势。'
  return `你是一位中文营养师。请根据用户的饮食记录分析当日摄入，给出可执行的提醒，帮助用户避免长期高糖、高油的饮食。

日期：${input.dateKey}
用户体质：${getConstitutionName(input.bodyType) || '未知'}
每日目标热量：${Math.round(input.targetCalories)}kcal
近${TREND_DAYS}天热量趋势（kcal，可能为估算/手动混合）：${trend.join('，') || '无'}

饮食记录（按条列出）：
${entries.join('\n') || '无'}

任务：
1. 估算 caloriesEstimate，单位 kcal，取整数：把各条记录的热量相加，标“手动”的和标“约”的都算；没有热量的按分数与分类估算。
2. 估算 macro，包含 carbPct、proteinPct、fatPct，都是 0 到 100 的整数，合计约为 100。
3. 判断 sugarOilRisk，只能是“低”“中”“高”之一，并用一句话写成 summary。
4. 给出 3 到 ${MAX_REMINDERS} 条 reminders，每条不超过 24 个汉字，可执行，不恐吓。其中一条说明今天低于、接近还是超过目标热量。${trendTask}

只输出严格的 JSON，不要其他文字，不要 Markdown，不要表情符号。格式如下：
{
  "caloriesEstimate": 0,
  "macro": { "carbPct": 0, "proteinPct": 0, "fatPct": 0 },
  "sugarOilRisk": "低",
  "summary": "一句话总结",
  "reminders": ["提醒一", "提醒二", "提醒三"]
}`
}

function describeEntry({ meal, category, name, score, isByHand, calories }: LoggedFood, index: number) {
  const energy = calories === undefined ? '' : `；${isByHand ? '手动' : '约'}${Math.round(calories)}kcal`
  return `${index + 1}. ${meal}/${category}：${name}（分数${score}/10${energy}）`
}
