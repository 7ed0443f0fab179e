import { type InferOutput, minLength, object, picklist, pipe } from 'valibot'
import { getDateKey, noonOf, parseClock, toCalendarDay } from '@/utils/days'
import { computePillars } from '../profile/birthChart'
import { getMbti } from '../profile/mbti'
import type { KnownPerson } from '../profile/samplePerson'
import { listOf, Text, texts, unlessEmpty } from './answerFields'
import { askForJson, parseJsonAs, standIn } from './answers'
import { buildPromptSnapshot } from './promptSnapshot'
import { describeNickname } from './wording'

export type AlmanacDaySummary = {
  lunarDate: string
  ganzhiYear: string
  ganzhiMonth: string
  ganzhiDay: string
  dayGan: string
  dayZhi: string
  dominantElement: string
  yi: string[]
  ji: string[]
  score: number
  level: string
}

/** A day that may be recommended. */
export type AlmanacDayCandidate = {
  date: string
  weekday: string
  lunarDate: string
  ganzhiDay: string
  dominantElement: string
  score: number
  level: string
  yi: string[]
  ji: string[]
}

export type AuspiciousHoursRequest = {
  /** Defaults to today. */
  selectedDate?: Date
  daily: AlmanacDaySummary
  weekRange: string
  monthRange: string
  weekCandidates: AlmanacDayCandidate[]
  monthCandidates: AlmanacDayCandidate[]
  userProfile: KnownPerson
}

// The numbers in these schemas limit the length of the lists.
const HourWindowSchema = object({
  shichen: Text,
  timeRange: Text,
  reason: Text,
  suitableFor: unlessEmpty(texts(6)),
  avoid: unlessEmpty(texts(6)),
})
const DayHighlightSchema = object({ kind: picklist(['good', 'avoid']), date: Text, title: Text, note: Text })

export const AuspiciousGuideSchema = object({
  today: object({
    date: Text,
    summary: Text,
    goodHours: pipe(listOf(HourWindowSchema, 6), minLength(1)),
    avoidHours: unlessEmpty(listOf(HourWindowSchema, 4)),
  }),
  week: object({ range: Text, highlights: pipe(listOf(DayHighlightSchema, 10), minLength(1)) }),
  month: object({ range: Text, highlights: pipe(listOf(DayHighlightSchema, 14), minLength(1)) }),
  riskTips: unlessEmpty(texts(12)),
  disclaimer: unlessEmpty(Text),
})

export type HourWindow = InferOutput<typeof HourWindowSchema>
export type DayHighlight = InferOutput<typeof DayHighlightSchema>
/** Good and bad double-hours of a day, and the days that stand out in its week and month. */
export type AuspiciousGuide = InferOutput<typeof AuspiciousGuideSchema>

/** Limit the prompt for longer lists. All days of a week or a month always fit. */
const MAX_WEEK_CANDIDATES = 14
const MAX_MONTH_CANDIDATES = 40

/** In the order of the day, from 子 on: the almanac reads it by index. */
export const DOUBLE_HOUR_WINDOWS = [
  { shichen: '子', timeRange: '23:00-00:59' },
  { shichen: '丑', timeRange: '01:00-02:59' },
  { shichen: '寅', timeRange: '03:00-04:59' },
  { shichen: '卯', timeRange: '05:00-06:59' },
  { shichen: '辰', timeRange: '07:00-08:59' },
  { shichen: '巳', timeRange: '09:00-10:59' },
  { shichen: '午', timeRange: '11:00-12:59' },
  { shichen: '未', timeRange: '13:00-14:59' },
  { shichen: '申', timeRange: '15:00-16:59' },
  { shichen: '酉', timeRange: '17:00-18:59' },
  { shichen: '戌', timeRange: '19:00-20:59' },
  { shichen: '亥', timeRange: '21:00-22:59' },
] as const

const NO_SUMMARY = standIn('暂未生成可用的吉时摘要，请稍后重试。')

/**
 * Plans the good hours of a day. Rejects if the request fails. If the answer is invalid, the summary of the guide is a
 * stand-in: the almanac then shows its local guide for the day.
 */
export async function generateAuspiciousHours(request: AuspiciousHoursRequest): Promise<AuspiciousGuide> {
  const answer = await askForJson({ prompt: buildAuspiciousHoursPrompt(request), label: 'AI Auspicious Hours Error:' })
  return parseGoodHoursPlan(answer) ?? buildFallbackGuide(request)
}

export const parseGoodHoursPlan: (answer: string) => AuspiciousGuide | null = parseJsonAs(AuspiciousGuideSchema)

const buildFallbackGuide = ({ selectedDate, weekRange, monthRange }: AuspiciousHoursRequest): AuspiciousGuide => ({
  today: {
    date: getDateKey(selectedDate),
    summary: NO_SUMMARY,
    goodHours: [{ shichen: '酉', timeRange: '17:00-18:59', reason: '先做收尾与整理', suitableFor: [], avoid: [] }],
  },
  week: { range: weekRange, highlights: [] },
  month: { range: monthRange, highlights: [] },
  disclaimer: '提示仅供参考，关键决策仍以现实条件与专业意见为准。',
})

const toJson = (value: unknown) => JSON.stringify(value, null, 2)

function buildAuspiciousHoursPrompt(request: AuspiciousHoursRequest) {
  const { selectedDate = new Date(), daily, weekRange, weekCandidates, monthRange, monthCandidates } = request
  const { calendar } = buildPromptSnapshot({ now: noonOf(toCalendarDay(selectedDate)), enableLocation: false })
  return `你是一位融合传统黄历择吉、五行生克与现代风险管理的中文顾问。
请把择日变成一份可以照着执行的日程：先给能用的时段，再给该避开的时段；不恐吓，不下定论。手术的日子由医生定，不评吉凶。

【时间与节气（以所选日期为准）】
${toJson({ date: getDateKey(selectedDate), calendar })}

【用户八字与属相（用于个性化提示）】
${toJson(describePerson(request.userProfile))}

【当日黄历摘要（由应用提供，不要自行重新计算）】
${toJson(daily)}

【今日候选时辰（必须只从这些时辰中选择）】
${toJson(DOUBLE_HOUR_WINDOWS)}

【本周候选日（必须只从这些日期中选择）】
范围：${weekRange}
${toJson(weekCandidates.slice(0, MAX_WEEK_CANDIDATES))}

【本月候选日（必须只从这些日期中选择）】
范围：${monthRange}
${toJson(monthCandidates.slice(0, MAX_MONTH_CANDIDATES))}

【任务】
1. 当日：只从候选时辰中选出 3 到 5 个吉时，各写一条不超过 22 字的理由，并列出 0 到 3 件适合做的事和 0 到 3 件不适合做的事（取自当日宜忌，或由五行推出）；另选 1 到 2 个宜避开的时辰，理由不超过 18 字。
2. 本周：只从本周候选日中选出 4 到 7 个重点日，kind=good 与 kind=avoid 都要有，title 不超过 16 字，note 不超过 26 字。要贴合用户的八字与属相，落到签约、搬家、开业、出行这类具体的事，不说绝对的话。
3. 本月：只从本月候选日中选出 6 到 10 个重点日，good 与 avoid 都要有，先写“大吉”和“凶”的日子、五行失衡的日子，以及连续几天偏紧张的阶段。
4. riskTips：写 6 到 10 条马上能做到的短句，每条不超过 14 字，不用迷信的说法吓人。

【输出要求】
只输出严格的 JSON，不要其他文字，不要 Markdown。结构如下：
{
  "today": {
    "date": "YYYY-MM-DD",
    "summary": "...",
    "goodHours": [{ "shichen": "...", "timeRange": "...", "reason": "...", "suitableFor": ["..."], "avoid": ["..."] }],
    "avoidHours": [{ "shichen": "...", "timeRange": "...", "reason": "..." }]
  },
  "week": {
    "range": "${weekRange}",
    "highlights": [{ "kind": "good|avoid", "date": "YYYY-MM-DD", "title": "...", "note": "..." }]
  },
  "month": {
    "range": "${monthRange}",
    "highlights": [{ "kind": "good|avoid", "date": "YYYY-MM-DD", "title": "...", "note": "..." }]
  },
  "riskTips": ["..."],
  "disclaimer": "..."
}`
}

const describePerson = (profile: KnownPerson) => ({
  nickname: describeNickname(profile.nickname, '你'),
  gender: profile.gender,
  mbti: getMbti(profile) || '未知',
  chineseZodiac: profile.chineseZodiac,
  bazi: summarizeBirthChart(profile),
})

/** Pillars, zodiac animal and day master in solar time; `null` without a valid date and time of birth. */
function summarizeBirthChart(profile: KnownPerson) {
  // `computePillars` would assume noon, and the hour pillar would then be a guess.
  const isTimeKnown = parseClock(profile.birthTime?.trim()) !== undefined
  const chart = isTimeKnown ? computePillars(profile) : undefined
  return chart ? { pillars: chart.pillars, zodiac: chart.zodiac, dayMaster: chart.details.day.gan } : null
}
