import { fallback, type InferOutput, object, optional } from 'valibot'
import { formatDay } from '@/utils/days'
import { computeSolarBirth } from '../profile/birthMoment'
import type { ChartBirth } from '../profile/samplePerson'
import { Degrees, listOrEmpty, Text, TextOrEmpty, texts } from './answerFields'
import { askForJson, parseJsonAs } from './answers'
import { describeLongitude } from './chartFacts'
import { withTimeContext } from './timeContext'
import { describeBirthTime, describeGender, describeNickname } from './wording'

const OptionalDegrees = fallback(optional(Degrees), undefined)

/** Missing texts and lists are empty, but the life palace is required. */
export const SevenGovernorsSchema = object({
  chart: object({
    /** The branch of the life palace. */
    mingGong: Text,
    bodyMaster: TextOrEmpty,
    shensha: texts(),
    palaces: listOrEmpty(object({ earthBranch: Text, name: TextOrEmpty, stars: texts() })),
    stars: listOrEmpty(
      object({
        name: Text,
        degree: OptionalDegrees,
        /** The branch of the star's palace. */
        palace: TextOrEmpty,
        lunarMansion: TextOrEmpty,
        mansionDegree: OptionalDegrees,
      }),
    ),
  }),
  analysis: object({
    summary: TextOrEmpty,
    personality: TextOrEmpty,
    career: TextOrEmpty,
    relationship: TextOrEmpty,
    wealth: TextOrEmpty,
    health: TextOrEmpty,
    advice: texts(),
  }),
})
export type SevenGovernorsReading = InferOutput<typeof SevenGovernorsSchema>

/** Has the AI compute and interpret the birth chart; `null` if the answer is invalid. Rejects if the request fails. */
export async function generateSevenGovernorsChart(profile: ChartBirth): Promise<SevenGovernorsReading | null> {
  const prompt = withTimeContext(buildSevenGovernorsPrompt(profile))
  const answer = await askForJson({ prompt, label: 'AI Seven Governors Error:' })
  const reading = parseJsonAs(SevenGovernorsSchema)(answer)
  if (answer && !reading) console.error('Failed to parse zhenyu analysis')
  return reading
}

/** Includes the date, which can differ from the clock's around midnight. */
function describeSolarTime(birth: ChartBirth) {
  const solar = computeSolarBirth(birth)
  return solar ? `${formatDay(solar)} ${solar.formattedTime}` : '未提供'
}

const buildSevenGovernorsPrompt = (
  profile: ChartBirth,
) => `你是一位精通七政四余（果老星宗）的星命大师。请根据用户的出生资料排出命盘，并作详细解读。

【用户信息】
姓名：${describeNickname(profile.nickname, '用户')}
性别：${describeGender(profile.gender)}
出生日期：${profile.birthday}
出生时间（钟表时）：${describeBirthTime(profile.birthTime)}
真太阳时：${describeSolarTime(profile)}
出生地：${profile.birthPlace.city || '未知'}
出生经度：${describeLongitude(profile)}
出生纬度：${profile.birthPlace.latitude ?? '未知'}

【任务要求】
1. 先定真太阳时
命宫由真太阳时而定。已提供真太阳时的，直接采用；未提供的，由出生经度和钟表时间推算，计入均时差与经度差。

2. 排盘，并以天文核对
- 按真太阳时定命宫。
- 严守各宫交界。例如 4 月 21 日出生的人，太阳已在 4 月 20 日前后进入金牛座，必须落在金牛座，不能写成白羊座。
- 列出七政（日、月、金、木、水、火、土）与四余（罗睺、计都、月孛、紫气）的黄道度数和所在宫位（地支）。
- 列出每颗星所在的二十八宿与入宿度数，例如太阳在娄宿 12 度。
- 列出命盘中主要的吉神与凶煞，例如天乙贵人、文昌、驿马、红鸾、天喜、孤辰、寡宿、羊刃、劫煞。
- 写明十二宫各在哪一个地支。
- 需要估算时，结果也要与天文相符：太阳的位置合于月份，月亮的位置合于农历日期。

3. 解读，每一项都说明依据哪些宫位与星曜
- 总论、性格、事业、情感、财运、健康
- 建议：3 到 5 条改善运势或修养身心的做法

【输出格式】
只输出严格的 JSON，不要 Markdown 代码块，不要其他文字。结构如下：
{
  "chart": {
    "mingGong": "命宫所在地支，如 子",
    "bodyMaster": "身命主星",
    "shensha": ["天乙贵人", "驿马"],
    "palaces": [{ "earthBranch": "子", "name": "命宫", "stars": ["月亮"] }],
    "stars": [{ "name": "太阳", "degree": 46.5, "palace": "酉", "lunarMansion": "娄", "mansionDegree": 12 }]
  },
  "analysis": {
    "summary": "总论",
    "personality": "性格",
    "career": "事业",
    "relationship": "情感",
    "wealth": "财运",
    "health": "健康",
    "advice": ["建议一", "建议二", "建议三"]
  }
}
说明：
- palaces 共 12 项，子到亥每个地支各一项。先定命宫，再按命、财、兄、田、子、奴、妻、疾、迁、官、福、相的次序逆时针排布；地支在盘上的位置固定，子在下，午在上。
- stars 共 11 项，name 依次为太阳、月亮、金星、木星、水星、火星、土星、罗睺、计都、月孛、紫气；degree 与 mansionDegree 为数字。`
