import { type InferOutput, object, picklist, pipe, string, transform, trim } from 'valibot'
import { clamp, roundTo } from '@/utils/numbers'
import type { KnownPerson } from '../profile/samplePerson'
import { Numeric, TextOrEmpty, texts, unlessEmpty } from './answerFields'
import { askAndParse, parseJsonAs } from './answers'
import { describeGender } from './wording'

const MIN_CAFFEINE_LIMIT_MG = 50
const MAX_CAFFEINE_LIMIT_MG = 800
const MAX_SUGAR_LIMIT_G = 120
const MAX_REMINDERS = 6

export const DrinkIntakeAdviceSchema = object({
  recommendedMaxCaffeineMg: pipe(
    Numeric,
    transform((limit) => clamp(Math.round(limit), MIN_CAFFEINE_LIMIT_MG, MAX_CAFFEINE_LIMIT_MG)),
  ),
  recommendedMaxSugarG: pipe(
    Numeric,
    transform((limit) => clamp(roundTo(limit, 1), 0, MAX_SUGAR_LIMIT_G)),
  ),
  status: picklist(['安全', '接近上限', '超标']),
  summary: TextOrEmpty,
  reminders: texts(MAX_REMINDERS),
  /** A text with line breaks, which the user can copy. */
  guide: unlessEmpty(
    pipe(
      string(),
      transform((text) => text.replaceAll('\r', '')),
      trim(),
    ),
  ),
})
export type DrinkIntakeAdvice = InferOutput<typeof DrinkIntakeAdviceSchema>

type Intake = { servings: number; caffeineMg: number; sugarG: number }

export type DrinkAdviceInput = KnownPerson & {
  dateKey: string
  /** The Chinese name of the constitution; may be empty. */
  bodyType: string
  /** The highest limits that the AI may set for a minor; `undefined` for adults. */
  highestLimits?: Omit<Intake, 'servings'>
  todayTotals: Intake
  /** Oldest day first. */
  recentTrend: readonly (Intake & { dateKey: string })[]
  entries: readonly DrinkLogEntry[]
}

type DrinkLogEntry = Intake & {
  name: string
  cupMl: number
  brand?: string
  /** Health labels of the drink catalogue, such as 高糖. */
  caffeineMark?: string
  sugarMark?: string
  tips?: readonly string[]
}

const TREND_DAYS = 7
const MAX_ENTRIES = 60
const MAX_TIPS = 3

/** The day's limits for caffeine and sugar, with advice; `null` if there is no valid answer. */
export const generateDrinkAdvice = (input: DrinkAdviceInput): Promise<DrinkIntakeAdvice | null> =>
  askAndParse({ prompt: buildDrinkPrompt(input), label: 'AI Tea Log Summary Error:' }, parseIntakeLevels)

export const parseIntakeLevels: (answer: string) => DrinkIntakeAdvice | null = parseJsonAs(DrinkIntakeAdviceSchema)

function buildDrinkPrompt({ todayTotals: today, highestLimits: highest, ...input }: DrinkAdviceInput) {
  const trend = input.recentTrend
    .slice(-TREND_DAYS)
    // Without entries, it is unknown how much the user drank.
    .filter(({ servings }) => servings > 0)
    .map(
      (day) =>
        `${day.dateKey}:${Math.round(day.caffeineMg)}mg/${roundTo(day.sugarG, 1)}g/${Math.round(day.servings)}杯`,
    )
  const entries = input.entries.slice(0, MAX_ENTRIES).map(describeEntry)
  return `你是一位中文健康营养师，专注茶饮与咖啡中的咖啡因和糖分。请结合用户的体质、年龄、性别、当日饮用、近${TREND_DAYS}天趋势和饮品的健康标记，给出当日上限与可执行的建议，避免饮品影响睡眠、心率、焦虑和代谢。

日期：${input.dateKey}
用户体质：${input.bodyType || '未知'}
用户年龄：${input.age ? Math.round(input.age) : '未知'}
用户性别：${describeGender(input.gender, '未知')}

今日合计：${today.servings}杯，咖啡因${Math.round(today.caffeineMg)}mg，糖${roundTo(today.sugarG, 1)}g
近${TREND_DAYS}天趋势：${trend.join('，') || '无'}

饮用记录：
${entries.join('\n') || '无'}

可参考的事实：
- 健康成年人每天的咖啡因上限为 400mg；对咖啡因敏感、睡眠差、焦虑、心悸的人，以及青少年和体弱者应更低，为 100 到 250mg。
- 每天的游离糖最好不超过 25g。
- 阴虚质、湿热质少喝提神和偏甜的饮品；痰湿质控制糖分与奶茶；气虚质、阳虚质避免过浓和冰饮；特禀质留意敏感反应与睡眠。${highest ? `\n- 用户未满 18 岁：咖啡因上限不得高于 ${highest.caffeineMg}mg，糖分上限不得高于 ${highest.sugarG}g，总结、提醒和 guide 都以此为准。` : ''}

任务：
1. recommendedMaxCaffeineMg：今日咖啡因上限，单位 mg，取整数。
2. recommendedMaxSugarG：今日糖分上限，单位 g，最多一位小数。
3. status：把今日摄入与上限相比，只能是“安全”“接近上限”“超标”之一。
4. summary：一句话总结，不超过 32 个字，不制造恐慌。
5. reminders：3 到 ${MAX_REMINDERS} 条，每条不超过 24 个字，可执行；咖啡因、糖分、体质至少各有一条；记录里有红灯、高糖、零咖啡因但高糖等标记时，要有针对它的提醒。
6. guide：一段可以直接复制的中文，用换行（写作 \\n）和编号排版，内容依次为：
根据你的今日摄入数据，结合健康提醒，以下是为你的定制的调整建议：
1. 咖啡因管理（写明今日 mg 数与上限）
当前状态：
建议行动：
提醒：
2. 糖分控制（写明今日 g 数与上限）
当前状态：
建议行动：
护齿提示：（可省略）
3. 综合健康优化
饮品选择：
明日小目标：
guide 里不要出现“##”“**”“-”“*”等 Markdown 符号；可以用中文冒号、分号、换行和“1.”“2.”“3.”编号。

只输出严格的 JSON，不要其他文字，不要 Markdown，不要表情符号。格式如下：
{
  "recommendedMaxCaffeineMg": 0,
  "recommendedMaxSugarG": 0,
  "status": "安全",
  "summary": "一句话总结",
  "reminders": ["提醒一", "提醒二", "提醒三"],
  "guide": "可复制的调整建议"
}`
}

function describeEntry(entry: DrinkLogEntry, index: number) {
  const { brand, caffeineMark, sugarMark, tips = [] } = entry
  const amounts = `${Math.round(entry.cupMl)}ml × ${Math.round(entry.servings)}杯；咖啡因${Math.round(entry.caffeineMg)}mg；糖${roundTo(entry.sugarG, 1)}g`
  const extras = [
    brand && `品牌${brand}`,
    caffeineMark && `咖啡因${caffeineMark}`,
    sugarMark && `含糖${sugarMark}`,
    tips.length > 0 && `提示${tips.slice(0, MAX_TIPS).join('/')}`,
  ]
  return `${index + 1}. ${entry.name}（${[amounts, ...extras].filter(Boolean).join('；')}）`
}
