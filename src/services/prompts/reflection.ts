import { clamp, readNumber } from '@/utils/numbers'
import { asFiniteNumber, askForRecord, asOptionalString, parseJsonObject } from './answers'

type Reader = { nickname: string; zodiac: string; chineseZodiac: string }

/** What a day's diary entry says. */
type DayNotes = {
  dateKey: string
  mood: string
  wins: string
  gap: string
  next: string
  biasTags: string[]
  reasonTags: string[]
}

const LIFE_AREAS = ['learning', 'health', 'career', 'social'] as const
type LifeAreaScores = Record<(typeof LIFE_AREAS)[number], number>

export type DailyReflectReview = { summary: string }

export type WeeklyReflectReport = {
  weekRange: string
  overview: string
  strengths: string[]
  risks: string[]
  suggestions: string[]
  /** Whole numbers from 1 to 5. */
  radar: LifeAreaScores
}

const MAX_ENTRIES = 10
const MIDDLE_SCORE = 3

/** A coach's short summary of one day; null when there is none. */
export const generateDailyReview = (notes: Reader & DayNotes): Promise<DailyReflectReview | null> =>
  askForRecord({ prompt: buildDailyReviewPrompt(notes), label: 'AI Daily Review Error:' }, (answer) => {
    const summary = trimmedText(parseJsonObject(answer)?.summary)
    return summary ? { summary } : null
  })

/** A report on a week's diary entries; null when there is none. */
export const generateWeeklyReport = (
  week: Reader & { weekRange: string; entries: (DayNotes & { dimensionScores: LifeAreaScores })[] },
): Promise<WeeklyReflectReport | null> =>
  askForRecord({ prompt: buildWeeklyReportPrompt(week), label: 'AI Weekly Report Error:' }, (answer) =>
    readWeeklyReport(answer, week.weekRange),
  )

function readWeeklyReport(answer: string, weekRange: string): WeeklyReflectReport | null {
  const report = parseJsonObject(answer)
  const overview = trimmedText(report?.overview)
  const strengths = textItems(report?.strengths, 6)
  const suggestions = textItems(report?.suggestions, 8)
  if (!overview || strengths.length === 0 || suggestions.length === 0) return null
  return {
    weekRange: trimmedText(report?.weekRange) || weekRange,
    overview,
    strengths,
    risks: textItems(report?.risks, 6),
    suggestions,
    radar: readRadar(report?.radar),
  }
}

const trimmedText = (value: unknown) => asOptionalString(value)?.trim() ?? ''

const textItems = (value: unknown, limit: number) =>
  (Array.isArray(value) ? value : []).map(trimmedText).filter(Boolean).slice(0, limit)

function readRadar(value: unknown) {
  const radar = (value ?? {}) as Record<string, unknown>
  return Object.fromEntries(LIFE_AREAS.map((area) => [area, readScore(radar[area])])) as LifeAreaScores
}

function readScore(value: unknown) {
  const score = typeof value === 'string' ? readNumber(value) : asFiniteNumber(value)
  return clamp(Math.round(score ?? MIDDLE_SCORE), 1, 5)
}

const describeReader = ({ nickname, zodiac, chineseZodiac }: Reader) => `【用户信息】
昵称：${nickname || '你'}
星座：${zodiac.trim() || '未知'}
生肖：${chineseZodiac.trim() || '未知'}`

const buildDailyReviewPrompt = (notes: Reader & DayNotes) =>
  `你是一位克制、清晰的复盘教练，目标是把“复盘”变成可执行的改进计划，不恐吓，不下定论。

${describeReader(notes)}

【当日复盘】
日期：${notes.dateKey}
心情：${notes.mood}
成就（Wins）：${notes.wins.trim()}
差距（Gap）：${notes.gap.trim()}
迭代（Next）：${notes.next.trim()}
默认偏差标签：${notes.biasTags.join('、')}
原因标签：${notes.reasonTags.join('、')}

【任务】
写一段80-140字的“AI 总结”，依次包含：
1. 一句肯定：取自“成就”，说清做对了什么。
2. 一处归因：结合“差距”与标签，指出最可能的原因，只谈能够改变的部分。
3. 两个小行动：明天就能做，写明什么时候做、做什么。

【输出要求】
只输出严格的 JSON：{"summary": "..."}
不要输出 Markdown。`

const buildWeeklyReportPrompt = (week: Reader & { weekRange: string; entries: unknown[] }) =>
  `你是一位复盘教练 + 数据分析师。请基于最近一周复盘记录生成“周度分析报告”，语气克制、现实、可执行，避免宿命论。

${describeReader(week)}

【数据范围】
${week.weekRange}

【本周复盘数据（可能有缺失）】
${JSON.stringify(week.entries.slice(0, MAX_ENTRIES), null, 2)}

【任务】
1. overview：80-150字，概括本周的整体状态与关键规律，至少点名一次出现最多的偏差标签或原因标签。
2. strengths：2-4条值得继续沿用的好做法。
3. risks：2-4条容易让状态下滑的触发因素。
4. suggestions：3-5条下周的小策略，尽量写成“触发条件 -> 行动”。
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
}`
