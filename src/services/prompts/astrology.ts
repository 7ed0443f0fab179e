import { boolean, type InferOutput, object, optional } from 'valibot'
import { LooseTextOrEmpty, NumberOrZero, texts } from './answerFields'
import { askAndParse, askForText, parseJsonAs, standIn } from './answers'

export const WESTERN_SIGN_TRAITS: Readonly<Record<string, string>> = {
  白羊座: '火象 - 开创、行动、热情',
  金牛座: '土象 - 稳定、务实、享受',
  双子座: '风象 - 灵活、沟通、好奇',
  巨蟹座: '水象 - 滋养、情感、直觉',
  狮子座: '火象 - 自信、创造、领导',
  处女座: '土象 - 细致、服务、完美',
  天秤座: '风象 - 和谐、审美、平衡',
  天蝎座: '水象 - 深刻、转化、洞察',
  射手座: '火象 - 探索、乐观、自由',
  摩羯座: '土象 - 责任、成就、规划',
  水瓶座: '风象 - 创新、独立、人道',
  双鱼座: '水象 - 想象、共情、灵性',
}

const describeSign = (zodiac: string) => `${zodiac}（${WESTERN_SIGN_TRAITS[zodiac] ?? '独特能量'}）`

// --- month and year of a sign ---------------------------------------------------------------------------------------

const MONTH_STAND_INS = {
  empty: standIn('星象变幻莫测，保持内心平静是最好的应对。'),
  failed: standIn('暂时无法连接星空能量，请稍后重试。'),
}

/** `month` as in 2026年3月. */
export const generateZodiacMonthlyFortune = ({ zodiac, month }: { zodiac: string; month: string }) =>
  askForText(
    { prompt: buildMonthPrompt(zodiac, month), label: 'AI Horoscope Monthly Analysis Error:' },
    MONTH_STAND_INS,
  )

const buildMonthPrompt = (zodiac: string, month: string) =>
  `你是一位融合西洋占星学与现代心理学的运势分析师，善于将星象能量转化为生活指引。

【星盘信息】
星座：${describeSign(zodiac)}
解析月份：${month}

【运势解读要求】
1. 本月主题：用一句有诗意的话点出本月基调，例如“本月是整理与重启的时光...”。
2. 星象影响：说明本月主要行星的动向带来什么，2 到 3 句。
3. 感情：结合这个星座的性情，谈亲密关系与相处。
4. 事业或学业：适合推进什么，适合放缓什么。
5. 财富：收支与理财上的提醒。
6. 身心：作息、情绪与调养。
7. 关键日期：列出 2 到 3 个值得留意的日子，并说明原因。
8. 本月箴言：一句可以随身带着的话。

【风格要求】
- 专业而不宿命，重启发，不作断言
- 温暖、鼓励，把占星当作认识自己、帮助成长的工具
- 全文 350 到 450 字，使用中文
- 各部分用【】标出小标题；纯文本，不用 Markdown 列表符号`

const YEAR_STAND_INS = {
  empty: standIn('星象轮转，每一刻都蕴含着无限可能。'),
  failed: standIn('年度星象演算较为复杂，请稍后再试。'),
}

/** The summary card of the horoscope shows the section 【年度综述】 of the answer. */
export const generateZodiacAnnualFortune = ({ zodiac, year }: { zodiac: string; year: number }) =>
  askForText({ prompt: buildYearPrompt(zodiac, year), label: 'AI Horoscope Annual Analysis Error:' }, YEAR_STAND_INS)

const buildYearPrompt = (zodiac: string, year: number) =>
  `你是一位专业的大师级占星师，擅长年度运势深度解读与人生规划指引。

【星盘信息】
星座：${describeSign(zodiac)}
解析年份：${year}年度

【运势解读要求】
1. 【年度综述】从大处着眼，概括${year}年的整体走向，并给出年度关键词。
2. 【感情运势】分别为单身的人和有伴侣的人给出指引。
3. 【事业财运】指出全年的转折点，并给出理财规划的方向。
4. 【健康身心】谈情绪管理与全年的调养重点。
5. 【月度能量】从1月到12月，每月用一句话说明能量走势。
6. 【年度箴言】送给这个星座的一句话。

【风格要求】
- 深刻、专业、优雅，有前瞻性
- 温暖，给人信心，让个人的意志与星辰共鸣
- 全文约 600 到 800 字，使用中文
- 以上述【】标题分段；纯文本，不用 Markdown 列表符号`

// --- the sky of a week or month -------------------------------------------------------------------------------------

const NO_FORECAST = standIn('星海辽阔，暂时无法读取更远的天机。')

/** `date` is the first day of the period, as in 2026年3月1日. */
export const generateSkyForecast = ({ period, date }: { period: 'week' | 'month'; date: string }) =>
  askForText(
    { prompt: buildSkyPrompt(period === 'week' ? '周' : '月', date), label: 'AI Astrological Forecast Error:' },
    { empty: NO_FORECAST, failed: NO_FORECAST },
  )

const buildSkyPrompt = (period: '周' | '月', date: string) =>
  `你是一位资深占星师。请为从${date}开始的这一${period}撰写一份专业的“星象预测”报告。

请依次写明：
1. **关键天象**：本${period}重要的行星换座、相位与逆行。
2. **整体氛围**：这些天象合在一起，给人怎样的感受与节奏。
3. **星座提示**：哪些星座需要多留心，哪些星座更顺遂；按火、土、风、水四象，或按开创、固定、变动三类来归纳。
4. **行动建议**：分别谈生活、工作与人际关系。
5. **AI 深度分析总结**：点明本${period}容易踩的坑和值得把握的机会。

风格要求：专业、准确、有洞察力，有仪式感而不失温暖；各部分用【】标出小标题，纯文本，全文 400 到 600 字。`

// --- Mercury retrograde ---------------------------------------------------------------------------------------------

/** The optional fields are for dates in a retrograde, or in the shadow period before or after it. */
const MercuryRetrogradeSchema = object({
  isActive: boolean(),
  period: optional(LooseTextOrEmpty),
  signTransition: optional(LooseTextOrEmpty),
  /** From 1 to 3 (strongest); 0 if it is invalid. */
  impactLevel: optional(NumberOrZero),
  aspects: optional(texts()),
  impacts: optional(texts()),
  affectedZodiacs: optional(texts()),
  summary: optional(LooseTextOrEmpty),
})
export type MercuryRetrogradeReport = InferOutput<typeof MercuryRetrogradeSchema>

/**
 * Checks a date such as 2026年3月1日 for Mercury retrograde. `isActive` is `false` if there is no valid answer: screens
 * only show a warning if it is `true`.
 */
export const analyzeMercuryRetrograde = async (date: string): Promise<MercuryRetrogradeReport> =>
  (await askAndParse(
    { prompt: buildMercuryPrompt(date), label: 'AI Mercury Retrograde Analysis Error:' },
    parseJsonAs(MercuryRetrogradeSchema),
  )) ?? { isActive: false }

const buildMercuryPrompt = (date: string) =>
  `你是一位专业占星师。请判断${date}是否处于“水星逆行”（水逆）期间，逆行前后的阴影期也算在内。

如果处于水逆或阴影期，请给出：
- isActive：true
- period：本次水逆的起止日期，例如“2/26 - 3/21”
- signTransition：水星逆行经过的星座，例如“双鱼座 -> 水瓶座”
- impactLevel：影响程度，1到3的整数，3为最强
- aspects：逆行期间的重要相位
- impacts：5 到 8 条具体影响，不谈手术和就医
- affectedZodiacs：受影响最大的星座
- summary：简明的应对建议

如果不在水逆或阴影期，只需给出 isActive：false。

只输出严格的 JSON，不要附带任何其他文字。结构如下：
{
  "isActive": boolean,
  "period": string,
  "signTransition": string,
  "impactLevel": number,
  "aspects": string[],
  "impacts": string[],
  "affectedZodiacs": string[],
  "summary": string
}`
