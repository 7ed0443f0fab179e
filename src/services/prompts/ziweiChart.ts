import { array, check, fallback, type InferOutput, length, object, pipe, transform } from 'valibot'
import { EARTHLY_BRANCHES } from '@/utils/calendar/elements'
import type { ChartBirth } from '../profile/samplePerson'
import { Flag, LooseText, LooseTextOrEmpty, listOrEmpty } from './answerFields'
import { askAndParse, askForText, parseJsonAs, standIn } from './answers'
import {
  type ChartFacts,
  describeChartFacts,
  describeLongitude,
  describePillars,
  getChartFacts,
  USE_CORRECTED_FACTS,
} from './chartFacts'
import { describeGender, describeNickname } from './wording'

const PalaceSchema = object({
  name: LooseText,
  /** `type` is major, minor, lucky or unlucky, `level` the star's brightness. */
  stars: listOrEmpty(object({ name: LooseText, type: LooseTextOrEmpty, level: LooseTextOrEmpty })),
  gan: LooseTextOrEmpty,
  zhi: LooseText,
  /** The transformation that the palace's stem triggers. */
  siHua: LooseTextOrEmpty,
  isMingGong: Flag,
  isShenGong: Flag,
})
type Palace = InferOutput<typeof PalaceSchema>

const BRANCHES = EARTHLY_BRANCHES.join('')
const sortByBranch = (palaces: Palace[]) =>
  [...palaces].sort((a, b) => BRANCHES.indexOf(a.zhi) - BRANCHES.indexOf(b.zhi))

const NO_INFO = { gender: '', solarDate: '', lunarDate: '', bazi: '' }

const hasStars = (palaces: Palace[]) => palaces.some(({ stars }) => stars.length > 0)

/** A Zi Wei chart with its stars. The twelve palaces are sorted by earthly branch, 子 first. */
export const ZiweiChartSchema = object({
  palaces: pipe(array(PalaceSchema), length(12), check(hasStars), transform(sortByBranch)),
  mingZhu: LooseTextOrEmpty,
  shenZhu: LooseTextOrEmpty,
  wuXingJu: LooseTextOrEmpty,
  basicInfo: fallback(
    object({
      gender: LooseTextOrEmpty,
      solarDate: LooseTextOrEmpty,
      lunarDate: LooseTextOrEmpty,
      bazi: LooseTextOrEmpty,
    }),
    NO_INFO,
  ),
})
export type ZiweiChartData = InferOutput<typeof ZiweiChartSchema>

/** Some answers name the life palace 命, others only set `isMingGong`. */
const isLifePalace = ({ name, isMingGong }: Palace) => isMingGong || name.startsWith('命')

/**
 * `null` without a birthday or a valid answer. Each branch must have one palace, and the life palace must have the
 * branch computed for the birth.
 */
export async function generateZiweiChartData(profile: ChartBirth): Promise<ZiweiChartData | null> {
  const facts = getChartFacts(profile)
  if (!facts) return null
  const matchesBirth = ({ palaces }: ZiweiChartData) =>
    palaces.every((palace, index) => {
      const { zhi } = palace
      return zhi === EARTHLY_BRANCHES[index] && isLifePalace(palace) === (zhi === facts.lifeBranch)
    })
  // The model makes mistakes when it copies `basicInfo` from the prompt.
  const withFacts = (chart: ZiweiChartData): ZiweiChartData => ({
    ...chart,
    palaces: chart.palaces.map((palace) => ({ ...palace, isMingGong: isLifePalace(palace) })),
    basicInfo: {
      gender: describeGender(profile.gender),
      solarDate: `${facts.solarDate} ${facts.solarTime}`,
      lunarDate: facts.lunarDate,
      bazi: describePillars(facts),
    },
  })
  return askAndParse(
    { prompt: buildChartPrompt(profile, facts), label: 'AI ZiWei Chart Data Error:' },
    parseJsonAs(pipe(ZiweiChartSchema, check(matchesBirth), transform(withFacts))),
  )
}

const buildChartPrompt = (profile: ChartBirth, facts: ChartFacts) =>
  `你是一位精通紫微斗数（飞星四化派）的排盘专家。请根据以下出生信息推算完整的紫微斗数命盘。

用户信息：
- 姓名/昵称：${describeNickname(profile.nickname)}
- 性别：${describeGender(profile.gender)}
- 出生日期：${profile.birthday}
${describeChartFacts(facts, profile, '排盘')}
- 命宫地支：${facts.lifeBranch}
- 出生地点经度：${describeLongitude(profile)}

计算要求：
1. 以真太阳时安星，这是命盘准确的关键。${USE_CORRECTED_FACTS}
2. 推算每个宫位的本宫四化，即该宫天干所引动的星曜与化禄、化权、化科或化忌。
3. 列出十二宫的主星、辅星、吉星、煞星及其亮度。宫名用命宫、兄弟宫、夫妻宫、子女宫、财帛宫、疾厄宫、迁移宫、交友宫、事业宫、田宅宫、福德宫、父母宫。
4. palaces 按地支排列，依次为子、丑、寅、卯、辰、巳、午、未、申、酉、戌、亥，恰好 12 个。
5. 只输出严格的 JSON，不要任何解释文字。

JSON结构：
{
  "palaces": [
    {
      "name": "宫名",
      "stars": [{ "name": "星名", "type": "major|minor|lucky|unlucky", "level": "庙|旺|得|利|平|不|陷" }],
      "gan": "天干",
      "zhi": "地支",
      "siHua": "如：太阴化禄",
      "isMingGong": false,
      "isShenGong": false
    }
  ],
  "mingZhu": "命主星",
  "shenZhu": "身主星",
  "wuXingJu": "如：水二局",
  "basicInfo": {
    "gender": "男|女",
    "solarDate": "公历日期",
    "lunarDate": "农历日期",
    "bazi": "某某年 某某月 某某日 某某时"
  }
}`

const READING_STAND_INS = {
  empty: standIn('天机深奥，暂时无法解析此盘。'),
  failed: standIn('命盘解析异常，请稍后再试。'),
}

export const generateZiweiChartAnalysis = (chart: ZiweiChartData, profile: ChartBirth) =>
  askForText(
    { prompt: buildAnalysisPrompt(chart, profile), label: 'AI ZiWei Chart Analysis Error:' },
    READING_STAND_INS,
  )

/** Answers may omit 宫, or use the other name of the career palace, 官禄. */
const MAIN_PALACE_NAME = /^(?:事业|官禄|财帛|迁移)宫?$/
const isMainPalace = (palace: Palace) => isLifePalace(palace) || MAIN_PALACE_NAME.test(palace.name)

function describePalace(palace: Palace) {
  const { gan, zhi, stars } = palace
  const name = isLifePalace(palace) ? '命宫' : palace.name
  const majorStars = stars.filter(({ type }) => type === 'major').map((star) => star.name)
  return `${name}在${gan}${zhi}，主星：${majorStars.join(' ')}`
}

const buildAnalysisPrompt = (
  { palaces, mingZhu, shenZhu, wuXingJu, basicInfo }: ZiweiChartData,
  { nickname }: ChartBirth,
) =>
  `你是一位资深紫微斗数命理分析师。请为用户“${describeNickname(nickname)}”写一份深入的命盘解析报告。

【命盘基础】
- 性别：${basicInfo.gender}
- 八字：${basicInfo.bazi}
- 命局：${wuXingJu}
- 命主：${mingZhu}，身主：${shenZhu}
- 主要宫位：${palaces.filter(isMainPalace).map(describePalace).join('；')}

【分析任务】
1. **命局格局**：从命宫及其三方四正看整体格局。
2. **性格特质**：从命宫星曜与四化看性情与行事方式。
3. **事业财运**：从事业宫与财帛宫看适合的方向与财源所在。
4. **飞星四化**：解读化禄、化权、化科、化忌的飞化，指出机遇与危机。
5. **大师寄语**：给出收束全篇的忠告。

【风格要求】
- 专业、严谨、有穿透力，传统命理与现代心理学相结合
- 各部分用【】标出小标题，纯文本，全文约 800 到 1000 字`
