import { fallback, type InferOutput, minLength, object, parse, pipe, transform } from 'valibot'
import { clamp } from '@/utils/numbers'
import type { KnownPerson } from '../profile/samplePerson'
import { listOf, NonEmptyText, Numeric, TextOrEmpty, texts } from './answerFields'
import { askAndParse, parseJsonAs } from './answers'
import { describeNickname, EMERGENCY_INSTRUCTIONS } from './wording'

/** The diary entry of a day. */
type DayNotes = {
  dateKey: string
  mood: string
  wins: string
  gap: string
  next: string
  biasTags: string[]
  reasonTags: string[]
}

const DailyReviewSchema = object({ summary: NonEmptyText })
export type DailyReflectReview = InferOutput<typeof DailyReviewSchema>

const MIDDLE_SCORE = 3
const Score = fallback(
  pipe(
    Numeric,
    transform((score) => clamp(Math.round(score), 1, 5)),
  ),
  MIDDLE_SCORE,
)
/** Whole numbers from 1 to 5. */
const LifeAreaScoresSchema = object({ learning: Score, health: Score, career: Score, social: Score })
type LifeAreaScores = InferOutput<typeof LifeAreaScoresSchema>

/** The numbers limit the length of the lists. */
const WeeklyReportSchema = object({
  weekRange: TextOrEmpty,
  overview: NonEmptyText,
  strengths: pipe(listOf(NonEmptyText, 6), minLength(1)),
  risks: texts(6),
  suggestions: pipe(listOf(NonEmptyText, 8), minLength(1)),
  // Without scores, each area gets the middle one.
  radar: fallback(LifeAreaScoresSchema, () => parse(LifeAreaScoresSchema, {})),
})
export type WeeklyReflectReport = InferOutput<typeof WeeklyReportSchema>

/** Limits the prompt for longer lists. All days of a week always fit. */
const MAX_ENTRIES = 10

/** A coach's short summary of one day; `null` if there is no valid answer. */
export const generateDailyReview = (notes: KnownPerson & DayNotes): Promise<DailyReflectReview | null> =>
  askAndParse(
    { prompt: buildDailyReviewPrompt(notes), label: 'AI Daily Review Error:' },
    parseJsonAs(DailyReviewSchema),
  )

/** A report on a week's diary entries; `null` if there is no valid answer. */
export async function generateWeeklyReport(
  week: KnownPerson & { weekRange: string; entries: (DayNotes & { dimensionScores: LifeAreaScores })[] },
): Promise<WeeklyReflectReport | null> {
  const question = { prompt: buildWeeklyReportPrompt(week), label: 'AI Weekly Report Error:' }
  const report = await askAndParse(question, parseJsonAs(WeeklyReportSchema))
  return report && { ...report, weekRange: report.weekRange || week.weekRange }
}

const describeUser = ({ nickname, zodiac, chineseZodiac }: KnownPerson) => `【用户信息】
昵称：${describeNickname(nickname, '你')}
星座：${zodiac?.trim() || '未知'}
生肖：${chineseZodiac?.trim() || '未知'}`

const buildDailyReviewPrompt = (notes: KnownPerson & DayNotes) =>
  `你是一位克制、清晰的复盘教练，目标是把“复盘”变成可执行的改进计划，不恐吓，不下定论。

${describeUser(notes)}

【当日复盘】
日期：${notes.dateKey}
心情：${notes.mood}
成就（Wins）：${notes.wins.trim()}
差距（Gap）：${notes.gap.trim()}
迭代（Next）：${notes.next.trim()}
默认偏差标签：${notes.biasTags.join('、')}
原因标签：${notes.reasonTags.join('、')}

【任务】
写一段 80 到 140 字的“AI 总结”，依次包含：
1. 一句肯定：取自“成就”，说清做对了什么。
2. 一处归因：结合“差距”与标签，指出最可能的原因，只谈能够改变的部分。
3. 两个小行动：明天就能做，写明什么时候做、做什么。

【输出要求】
只输出严格的 JSON：{"summary": "..."}
不要输出 Markdown。

${EMERGENCY_INSTRUCTIONS}这些话写进 summary，不受字数限制。`

const buildWeeklyReportPrompt = (week: KnownPerson & { weekRange: string; entries: unknown[] }) =>
  `你是一位复盘教练 + 数据分析师。请基于最近一周复盘记录生成“周度分析报告”，语气克制、现实、可执行，避免宿命论。

${describeUser(week)}

【数据范围】
${week.weekRange}

【本周复盘数据（可能有缺失）】
${JSON.stringify(week.entries.slice(0, MAX_ENTRIES), null, 2)}

【任务】
1. overview：80 到 150 字，概括本周的整体状态与关键规律，至少点名一次出现最多的偏差标签或原因标签。
2. strengths：2 到 4 条值得继续沿用的好做法。
3. risks：2 到 4 条容易让状态下滑的触发因素。
4. suggestions：3 到 5 条下周的小策略，尽量写成“触发条件 -> 行动”。
5. radar：learning、health、career、social 各给1-5的整数，反映本周的平衡程度，与 dimensionScores 的均值相符，并与文字结论一致。

【输出要求】
只输出严格的 JSON，键名如下，不要输出 Markdown：
{
  "weekRange": "${week.weekRange}",
  "overview": "...",
  "strengths": ["..."],
  "risks": ["..."],
  "suggestions": ["..."],
  "radar": { "learning": 3, "health": 3, "career": 3, "social": 3 }
}

${EMERGENCY_INSTRUCTIONS}这些话写进 overview，不受字数限制；其余各项照常填写。`
