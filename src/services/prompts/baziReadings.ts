/** Readings of the four pillars of a birth. `pillars` are always in the order year, month, day, hour. */

import { type InferOutput, object, safeParse } from 'valibot'
import { BRANCH_ELEMENTS, STEM_ELEMENTS, STEM_YIN_YANG } from '@/utils/calendar/elements'
import { LunarCalendar } from '@/utils/calendar/lunarCalendar'
import { type DaYunPillar, PILLAR_NAMES } from '@/utils/calendar/pillars'
import { TextOrEmpty } from './answerFields'
import { askForJson, askForText, parseJsonOrNull, standIn } from './answers'
import { describeGender, describeNickname, noteUnknownTime } from './wording'

type Birth = { birthTime?: string; pillars: readonly string[] }
type Person = Birth & { nickname: string; gender: string; age: number }
type Shares = { percentages: Readonly<Record<string, number>> }

const describePerson = ({ nickname, gender, age }: Person) =>
  `${describeNickname(nickname, '你')}（${describeGender(gender)}，${age}岁）`

const MAX_TEN_GODS = 5
const MAX_LUCK_PERIODS = 6

/** Shares in percent, the highest first. */
const listShares = ({ percentages }: Shares, limit?: number) =>
  Object.entries(percentages)
    .sort(([, a], [, b]) => b - a)
    .slice(0, limit)
    .map(([name, percent]) => `${name}${percent}%`)
    .join('、')

// --- the day --------------------------------------------------------------------------------------------------------

export const BaziDailyAnalysisSchema = object({
  coreVerdict: TextOrEmpty,
  elementEnergy: TextOrEmpty,
  career: TextOrEmpty,
  wealth: TextOrEmpty,
  relationship: TextOrEmpty,
  health: TextOrEmpty,
  luckyMindset: TextOrEmpty,
})
export type BaziDailyAnalysis = InferOutput<typeof BaziDailyAnalysisSchema>

export type BaziDailyRequest = Birth & {
  dayMaster: string
  masterElement: string
  overallScore: number
  /** The labels of the day's tips. */
  suggestions: readonly string[]
}

/** `null` if the answer is invalid; rejects if the request fails. */
export async function generateBaziDailyAnalysis(request: BaziDailyRequest): Promise<BaziDailyAnalysis | null> {
  const prompt = `你是一位融合传统八字智慧与现代人生哲学的命理顾问，善于将古老的干支文化转化为对当下的洞察与指引。

【八字命盘】
${request.pillars.map((pillar, index) => `${PILLAR_NAMES[index]} ${pillar}：${describePillar(pillar)}`).join('\n')}${noteUnknownTime(request.birthTime)}

【命盘要点】
命主元神：${request.dayMaster}
命主五行：${request.masterElement}
今日干支：${describeToday()}
今日能量：${request.overallScore}%
锦囊提示：${request.suggestions.join('、')}

请解读今日的八字运势，以严格的 JSON 输出：
{
  "coreVerdict": "一句有禅意的核心断语，例如 '今日木火通明，宜主动进取'",
  "elementEnergy": "2 到 3 句话，说明今日干支对命主五行是生是克，以及如何应对",
  "career": "今日的事业方向",
  "wealth": "财星的状态与花费建议",
  "relationship": "从日主与夫妻宫看今日的情感与人际",
  "health": "依五行的平衡，指出需要留意的身体部位",
  "luckyMindset": "今日宜有的心态与行动"
}

风格要求：
- 专业而不迷信，重在启发，不作预言
- 给现代人用得上的指引，带一点古典韵味
- 全部内容合计 300 到 400 字
- 只输出 JSON 文本，不要代码块等 Markdown 标记，不要解释`
  return parseBaziDailyAnalysis(await askForJson({ prompt, label: 'AI Bazi Analysis Error:' }))
}

/** Today's pillars, which the model would otherwise invent. */
function describeToday() {
  const { year, month, day } = LunarCalendar.getFullGanzhi(new Date())
  return `${year}年 ${month}月 ${day}日`
}

/** Adds polarity and element: 庚午 becomes 庚阳金 午火. */
function describePillar([stem = '', branch = '']: string) {
  const stemLabel = `${STEM_YIN_YANG[stem] ?? ''}${STEM_ELEMENTS[stem] ?? ''}`
  return `${stem}${stemLabel} ${branch}${BRANCH_ELEMENTS[branch] ?? ''}`
}

/** Unlike `parseJsonAs`, accepts only code fences around the JSON, and no other text. */
function parseBaziDailyAnalysis(answer: string): BaziDailyAnalysis | null {
  const { success, output } = safeParse(BaziDailyAnalysisSchema, parseJsonOrNull(answer.replace(/```(json)?/g, '')))
  if (success && Object.values(output).some(Boolean)) return output
  if (answer) console.error('AI Bazi Analysis Error: the answer is invalid')
  return null
}

// --- the month and the year -----------------------------------------------------------------------------------------

type FortuneRequest = Person & { masterElement: string }

const MONTHLY_STAND_INS = { empty: '', failed: standIn('暂无月度格局解读。') } as const
const YEARLY_STAND_INS = { empty: '', failed: standIn('暂无年度天机解读。') } as const

const describeChart = (request: FortuneRequest) => `【用户档案】
命主：${describePerson(request)}
八字四柱：${request.pillars.join(' ')}${noteUnknownTime(request.birthTime)}
能量主轴：${request.masterElement}系能量`

/** Never rejects. */
export function generateMonthlyBaziFortune(request: FortuneRequest & { monthGanzhi: string }): Promise<string> {
  const prompt = `你是一位精通子平命理的流月运势专家。请为命主深入解读本月（${request.monthGanzhi}月）的运势。

${describeChart(request)}

请写一篇“月度格局”，包含：
1. 本月总断，一句话
2. 事业与学业
3. 财运
4. 情感与人际
5. 本月的具体建议

要求：
- 专业、稳重，古典中见现代
- 全文 200 到 300 字，用中文
- 各部分以【】标题分段，纯文本，不用 Markdown`
  return askForText({ prompt, label: 'AI Monthly Fortune Error:' }, MONTHLY_STAND_INS)
}

/** Never rejects. */
export function generateYearlyBaziFortune(request: FortuneRequest & { yearGanzhi: string }): Promise<string> {
  const prompt = `你是一位深谙流年天机的命理大师。请为命主解读今年（${request.yearGanzhi}年）的运势。

${describeChart(request)}

请写一篇“年度天机”，包含：
1. 今年的核心课题，一句话
2. 流年天干与地支对命局的作用
3. 事业与财运
4. 身心状态：需要留意的身体部位与情绪
5. 一句年度箴言，以及今年的开运建议

要求：
- 有智慧，有格局，给人启发
- 全文 250 到 350 字，用中文
- 各部分以【】标题分段，纯文本，不用 Markdown`
  return askForText({ prompt, label: 'AI Yearly Fortune Error:' }, YEARLY_STAND_INS)
}

// --- the user -------------------------------------------------------------------------------------------------------

type NatureRequest = Person & { fiveElements: Shares; tenGods: Shares }

const NATURE_STAND_INS = { empty: '', failed: standIn('暂无性情解读内容。') } as const

/** Never rejects. */
export function generateBaziPsychologyAnalysis(request: NatureRequest): Promise<string> {
  const prompt = `你是一位精通八字命理与心理学的分析师，擅长从命盘干支与十神配置中解析一个人的内在性情、行为风格与心理潜能。

【用户档案】
命主：${describePerson(request)}

【命盘特征】
四柱：${request.pillars.join(' ')}${noteUnknownTime(request.birthTime)}
五行能量：${listShares(request.fiveElements)}
十神配置：${listShares(request.tenGods, MAX_TEN_GODS)}

【任务要求】
请写一篇有深度的“性情信息解读”，分为四部分：
1. 内在本质：性情的底色与内心的驱动力
2. 行为风格：在工作与人际中的表现
3. 心理潜能：尚未充分发挥的天赋
4. 盲点提醒：容易忽略的地方

【输出要求】
- 专业、中立、有启发，不恐吓，不宣扬宿命
- 结合现代心理学的视角
- 全文 250 到 350 字，用中文
- 各部分以【】标题分段，纯文本，不用 Markdown`
  return askForText({ prompt, label: 'AI Bazi Psychology Error:' }, NATURE_STAND_INS)
}

export type LifePathRequest = NatureRequest & {
  /** The double-hour of birth, with a note if it is only assumed. */
  shichen: string
  useGod: string
  happyGods: readonly string[]
  avoidGods: readonly string[]
  dayun: readonly DaYunPillar[]
}

const USE_GOD_GUIDANCE: Readonly<Record<string, string>> = {
  金: '需要收敛决断之力，培养果决与清晰',
  木: '需要生发成长之力，培养规划与进取',
  水: '需要流动智慧之力，培养灵活与沟通',
  火: '需要热情表达之力，培养行动与影响',
  土: '需要承载稳定之力，培养务实与包容',
}

const LIFE_PATH_STAND_INS = {
  empty: standIn(`总评：格局可用，重在选对杠杆。
【优势结构】
1. 把优势投到可复利的技能与作品。
2. 用可量化指标推动长期积累。
【风险结构】
1. 避免在情绪波动时做重大决策。
2. 警惕短期高回报诱惑带来的结构性风险。
【关键杠杆】
1. 用稳定作息与预算系统提升长期胜率。
2. 用复盘机制把好运变成可复制的方法。
【未来三年行动建议】
1. 事业：确定一条主航道并沉淀作品集。
2. 事业：每季度完成一次可交付里程碑。
3. 财务：建立3-6个月应急金与自动储蓄。
4. 财务：将风险资产控制在可承受比例。
5. 关系：每周一次高质量沟通与约定规则。
6. 健康：固定运动与睡眠窗口，坚持体检。
【十年大运使用说明】
1. 以阶段目标为导向，顺势放大优势，逆势稳住底盘。
2. 运势不当作结果保证，把它当作资源配置的参考。`),
  failed: '',
} as const

/** Never rejects. */
export function generateLifePathAdvice(request: LifePathRequest): Promise<string> {
  const { age, pillars, useGod, happyGods, avoidGods, dayun } = request
  const prompt = `你是一位融合传统八字智慧与现代人生发展的命理顾问，善于将命盘信息转化为可执行的人生策略。

【命盘摘要】
命主：${describePerson(request)}
出生时辰：${request.shichen}

【四柱结构】
${pillars.map((pillar, index) => `${PILLAR_NAMES[index]} ${pillar}`).join(' | ')}

【能量分布】
五行占比：${listShares(request.fiveElements)}
十神配置：${listShares(request.tenGods, MAX_TEN_GODS)}
用神：${useGod}（${USE_GOD_GUIDANCE[useGod] ?? '命盘所需之能量'}）
喜神：${happyGods.join('、')}
忌神：${avoidGods.join('、')}

【大运走向】
${dayun
  .slice(0, MAX_LUCK_PERIODS)
  .map(({ startAge, endAge, pillar }) => `${startAge}-${endAge}岁 ${pillar}`)
  .join('\n')}

【解读任务】
1. 总评：用 16 到 24 个字概括整体格局。
2. 优势结构：指出 3 到 4 个优势，以及各自怎样用好。
3. 风险结构：指出 2 到 3 个需要留意的方面。
4. 关键杠杆：从用神出发，给出 2 到 3 条关键策略。
5. 未来三年行动建议（${age}岁到${age + 3}岁）：事业、财务、关系、健康，各给 2 个行动。
6. 十年大运使用说明：随着大运更替，策略该怎样调整。

【输出要求】
- 专业清晰，不迷信，不恐吓，建议具体
- 全文 400 到 500 字，用中文
- 各部分以【】标题分段，纯文本，不用 Markdown`
  return askForText({ prompt, label: 'AI Life Path Error:' }, LIFE_PATH_STAND_INS)
}
