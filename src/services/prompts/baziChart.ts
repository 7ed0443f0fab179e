import { array, check, type InferOutput, length, minLength, object, pipe, transform } from 'valibot'
import { LunarCalendar } from '@/utils/calendar/lunarCalendar'
import type { ChartBirth } from '../profile/samplePerson'
import { LooseText, LooseTextOrEmpty, listOrEmpty, texts } from './answerFields'
import { askAndParse, askForText, parseJsonAs, standIn } from './answers'
import {
  type ChartFacts,
  describeChartFacts,
  describeLongitude,
  getChartFacts,
  USE_CORRECTED_FACTS,
} from './chartFacts'
import { describeGender, describeNickname } from './wording'

/** How often a rate-limited request (429) is retried. */
const RETRIES = 3

const JSON_ONLY = '注意：只输出 JSON，不要任何代码块包裹或解释文字。'

// --- the chart of a birth -------------------------------------------------------------------------------------------

export const BaziChartSchema = object({
  /** Year, month, day and hour. */
  pillars: pipe(
    array(
      object({
        pillar: LooseTextOrEmpty,
        shiShen: LooseTextOrEmpty,
        tianGan: LooseText,
        diZhi: LooseText,
        cangGan: listOrEmpty(LooseTextOrEmpty),
        /** The ten god of each hidden stem, at the same index as in `cangGan`; an empty text if it is missing. */
        zhiShen: listOrEmpty(LooseTextOrEmpty),
        naYin: LooseTextOrEmpty,
        kongWang: LooseTextOrEmpty,
        diShi: LooseTextOrEmpty,
        ziZuo: LooseTextOrEmpty,
        shenSha: texts(),
      }),
    ),
    length(4),
  ),
  diZhiRelations: texts(),
  /** Each element with its strength in the season of birth. */
  fiveElements: listOrEmpty(object({ name: LooseText, state: LooseTextOrEmpty })),
  solarDate: LooseTextOrEmpty,
  lunarDate: LooseTextOrEmpty,
  solarTerm: LooseTextOrEmpty,
})
export type BaziChartData = InferOutput<typeof BaziChartSchema>

/** `null` without a birthday or a valid answer. The pillars must be those computed for the birth. */
export async function generateBaziChartData(profile: ChartBirth): Promise<BaziChartData | null> {
  const facts = getChartFacts(profile)
  if (!facts) return null
  const hasPillarsOfBirth = ({ pillars }: BaziChartData) =>
    pillars.every(({ tianGan, diZhi }, index) => tianGan + diZhi === facts.pillars[index])
  // The model makes mistakes when it copies these three from the prompt.
  const withFacts = (chart: BaziChartData): BaziChartData => ({
    ...chart,
    solarDate: `${facts.solarDate} ${facts.solarTime}`,
    lunarDate: facts.lunarDate,
    solarTerm: facts.solarTerm,
  })
  return askAndParse(
    { prompt: buildBirthPrompt(profile, facts), label: 'AI Bazi Chart Data Error:', retries: RETRIES },
    parseJsonAs(pipe(BaziChartSchema, check(hasPillarsOfBirth), transform(withFacts))),
  )
}

const buildBirthPrompt = (profile: ChartBirth, facts: ChartFacts) =>
  `你是一位精通子平八字命理的排盘专家。请根据以下出生信息推算完整的八字命盘。

用户信息：
- 姓名：${describeNickname(profile.nickname)}
- 性别：${describeGender(profile.gender)}
- 出生日期：${profile.birthday}
${describeChartFacts(facts, profile, '推演')}
- 出生地经度：${describeLongitude(profile)}

计算要求：
1. ${USE_CORRECTED_FACTS}
2. 只输出严格的 JSON。
3. 依次排出年柱、月柱、日柱、时柱 (pillars)。
4. 每一柱给出：天干十神 (shiShen)、天干 (tianGan)、地支 (diZhi)、地支藏干 (cangGan)、藏干十神 (zhiShen，与藏干一一对应)、纳音 (naYin)、空亡 (kongWang)、地势即十二长生 (diShi)、自坐 (ziZuo)、神煞 (shenSha)。
5. 列出地支之间的合、冲、刑、破、害 (diZhiRelations)。
6. 给出五行在出生时令的旺、相、休、囚、死 (fiveElements)。

JSON结构：
{
  "pillars": [
    {
      "pillar": "年柱",
      "shiShen": "十神",
      "tianGan": "天干",
      "diZhi": "地支",
      "cangGan": ["藏干"],
      "zhiShen": ["十神"],
      "naYin": "纳音",
      "kongWang": "空亡",
      "diShi": "长生",
      "ziZuo": "自坐",
      "shenSha": ["神煞"]
    }
  ],
  "diZhiRelations": ["如：子午相冲"],
  "fiveElements": [{ "name": "金", "state": "相" }],
  "solarDate": "公历生日",
  "lunarDate": "农历生日",
  "solarTerm": "出生时所在节气"
}

${JSON_ONLY}`

// --- the chart of a year --------------------------------------------------------------------------------------------

const CurrentPillarSchema = object({ pillar: LooseTextOrEmpty, shiShen: LooseTextOrEmpty, diShi: LooseTextOrEmpty })

export const BaziYearlyChartSchema = object({
  /** Luck pillars, ten years each. */
  daYun: listOrEmpty(
    object({ pillar: LooseText, shiShen: LooseTextOrEmpty, startAge: LooseTextOrEmpty, year: LooseTextOrEmpty }),
  ),
  liuNian: pipe(
    array(object({ pillar: LooseText, shiShen: LooseTextOrEmpty, age: LooseTextOrEmpty, year: LooseTextOrEmpty })),
    minLength(1),
  ),
  liuYue: listOrEmpty(
    object({ month: LooseTextOrEmpty, term: LooseTextOrEmpty, pillar: LooseText, shiShen: LooseTextOrEmpty }),
  ),
  currentPillars: object({ daYun: CurrentPillarSchema, liuNian: CurrentPillarSchema, liuYue: CurrentPillarSchema }),
})
export type BaziYearlyChartData = InferOutput<typeof BaziYearlyChartSchema>

/** `null` without a birthday or a valid answer. */
export async function generateBaziYearlyChartData(
  profile: ChartBirth,
  today = new Date(),
): Promise<BaziYearlyChartData | null> {
  const facts = getChartFacts(profile)
  if (!facts) return null
  return askAndParse(
    { prompt: buildYearPrompt(profile, facts, today), label: 'AI Bazi Flow Chart Data Error:', retries: RETRIES },
    parseJsonAs(BaziYearlyChartSchema),
  )
}

const describeCurrentPillars = (today: Date) => {
  const { year, month } = LunarCalendar.getFullGanzhi(today)
  return `${year}年 ${month}月`
}

const buildYearPrompt = (profile: ChartBirth, facts: ChartFacts, today: Date) =>
  `你是一位精通子平八字命理的排盘专家。请根据以下信息推算用户的流年运势命盘数据。

用户信息：
- 出生信息：${profile.birthday} ${describeGender(profile.gender)}
${describeChartFacts(facts, profile, '推演')}
- 当前年份：${today.getFullYear()}
- 当前流年与流月：${describeCurrentPillars(today)}

输出要求：
1. ${USE_CORRECTED_FACTS}
2. 只输出严格的 JSON，所有值都用文本。
3. 大运列表 (daYun)：每步十年，给出起运年龄与起始年份。
4. 流年列表 (liuNian)：从当前年份起的十年。
5. 流月列表 (liuYue)：当前年份的十二个月，给出起始节气。
6. 当前的大运、流年、流月 (currentPillars)：结合神煞推演，给出各自的十神与十二长生。

JSON结构：
{
  "daYun": [{ "pillar": "干支", "shiShen": "十神", "startAge": "起运年龄", "year": "起始年份" }],
  "liuNian": [{ "pillar": "干支", "shiShen": "十神", "age": "年龄", "year": "年份" }],
  "liuYue": [{ "month": "月份", "term": "节气", "pillar": "干支", "shiShen": "十神" }],
  "currentPillars": {
    "daYun": { "pillar": "干支", "shiShen": "十神", "diShi": "长生" },
    "liuNian": { "pillar": "干支", "shiShen": "十神", "diShi": "长生" },
    "liuYue": { "pillar": "干支", "shiShen": "十神", "diShi": "长生" }
  }
}

${JSON_ONLY}`

// --- the reading of a chart -----------------------------------------------------------------------------------------

const READING_STAND_INS = {
  empty: standIn('乾坤易变，暂时无法给出详细解读。'),
  failed: standIn('命盘演算异常，请稍后再试。'),
}

/** The chart of a birth or of a year; `flow` stands for 流年, the "flowing year". */
export type BaziChartKind = 'birth' | 'flow'

export const generateBaziChartReading = (
  kind: BaziChartKind,
  chart: BaziChartData | BaziYearlyChartData,
  profile: ChartBirth,
) =>
  askForText(
    { prompt: buildReadingPrompt(kind, chart, profile), label: 'AI Bazi Chart Reading Error:', retries: RETRIES },
    READING_STAND_INS,
  )

const buildReadingPrompt = (kind: BaziChartKind, chart: object, { nickname }: ChartBirth) =>
  `你是一位资深命理师。请为用户“${describeNickname(nickname)}”的${kind === 'birth' ? '生辰' : '流年'}命盘写一份详细的个人解读。

【命盘数据】
${JSON.stringify(chart)}

【解读任务】
1. **格局与喜忌**：判断命盘层次与核心力量，说明喜用与忌神。
2. **性格与际遇**：分别解读性格、事业、财运与感情。
3. **${kind === 'birth' ? '人生核心挑战' : '当前流年关键点'}**：指出其中的难关与机会。
4. **改善方案**：给出切实可行的开运计划。

【风格要求】
- 专业、稳重、有洞察力
- 落到具体的干支关系上，不说空话
- 各部分用【】标出小标题，纯文本，全文约 800 到 1000 字`
