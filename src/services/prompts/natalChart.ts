import { array, fallback, type InferOutput, minLength, number, object, pipe, string, transform, union } from 'valibot'
import { isChinaSummerTime } from '@/utils/calendar/trueSolarTime'
import { parseNumber } from '@/utils/numbers'
import { resolveChartLongitude } from '../profile/birthFacts'
import { readBirthClock } from '../profile/birthMoment'
import type { ChartBirth } from '../profile/samplePerson'
import type { BirthPlace } from '../profile/userProfile'
import { Degrees, Flag, LooseText, LooseTextOrEmpty, listOrEmpty, NumberOrZero, Numeric } from './answerFields'
import { askAndParse, askForText, parseJsonAs, standIn } from './answers'
import { describeNickname } from './wording'

/** Arc minutes, with or without their sign: 40, "40'". */
const Minutes = fallback(
  pipe(
    union([number(), string()]),
    transform((minutes) => parseNumber(String(minutes).replace(/['′’分]\s*$/, ''))),
    number(),
  ),
  0,
)

/** Converts a fraction of a degree to minutes if there are none: 6.5° becomes 6°30'. */
const splitDegrees = <Position extends { degree: number; minutes: number }>({
  degree,
  minutes,
  ...position
}: Position) => ({
  ...position,
  degree: Math.floor(degree),
  minutes: minutes || Math.min(59, Math.round((degree % 1) * 60)),
})

const POSITION = { sign: LooseText, degree: Degrees, minutes: Minutes }

/** A Western birth chart. Signs and planets have the Chinese names listed in the prompt. */
export const NatalChartSchema = object({
  planets: pipe(
    array(
      pipe(object({ name: LooseText, ...POSITION, house: NumberOrZero, isRetrograde: Flag }), transform(splitDegrees)),
    ),
    minLength(1),
  ),
  houses: listOrEmpty(pipe(object({ number: Numeric, ...POSITION }), transform(splitDegrees))),
  aspects: listOrEmpty(object({ planet1: LooseText, planet2: LooseText, type: LooseText, orb: fallback(Degrees, 0) })),
  ascendant: LooseTextOrEmpty,
  midheaven: LooseTextOrEmpty,
})
export type NatalChartData = InferOutput<typeof NatalChartSchema>

export const isBirthplaceKnown = ({ city, longitude, latitude }: BirthPlace) =>
  Boolean(city) || (longitude !== undefined && latitude !== undefined)

/**
 * `null` if there is no valid answer, or no birthplace: houses and ascendant depend on it. The date and time of birth
 * must be known, too, which the screen checks.
 */
export async function generateNatalChartData(profile: ChartBirth): Promise<NatalChartData | null> {
  if (!isBirthplaceKnown(profile.birthPlace)) return null
  return askAndParse(
    { prompt: buildChartPrompt(profile), label: 'AI Birth Chart Data Error:' },
    parseJsonAs(NatalChartSchema),
  )
}

/** The prompt mentions summer time, as one hour moves the ascendant by half a sign. */
function describeSummerTime(birth: ChartBirth) {
  const clock = readBirthClock(birth)
  return clock && isChinaSummerTime(clock, resolveChartLongitude(birth))
    ? '\n- 夏令时：若出生在中国大陆，当时正实行夏令时，钟表比标准时间快 1 小时，请先减去 1 小时再校正'
    : ''
}

const buildChartPrompt = (birth: ChartBirth) =>
  `你是一位精通西洋占星学（回归黄道/Placidus分宫制）的算法专家。请根据以下出生信息推算完整的本命星盘。

注意：所给时间为标准时间，请先根据出生地经度和日期校正为真太阳时（True Solar Time），再进行推算。

用户信息：
- 出生日期：${birth.birthday}
- 出生时间：${birth.birthTime} (请视为标准时间，需校正为真太阳时)${describeSummerTime(birth)}
- 出生地点：${describePlace(birth.birthPlace)}

输出要求：
1. 只输出严格的 JSON，不要任何解释文字。
2. planets：日、月、水、金、火、木、土、天、海、冥十颗行星，再加上升点（ASC）和中天（MC）。名称依次写作太阳、月亮、水星、金星、火星、木星、土星、天王星、海王星、冥王星、上升点、中天。
3. houses：十二宫各自的起始星座与度数，从第1宫到第12宫。
4. aspects：主要相位，type 只用合相、六分相、三分相、四分相、对分相，行星名称与 planets 一致。
5. 星座一律使用中文全称：白羊座、金牛座、双子座、巨蟹座、狮子座、处女座、天秤座、天蝎座、射手座、摩羯座、水瓶座、双鱼座。

JSON结构：
{
  "planets": [{ "name": "太阳", "sign": "星座", "degree": 0-29, "minutes": 0-59, "house": 1-12, "isRetrograde": false }],
  "houses": [{ "number": 1-12, "sign": "星座", "degree": 0-29, "minutes": 0-59 }],
  "aspects": [{ "planet1": "太阳", "planet2": "月亮", "type": "相位", "orb": 容许度数值 }],
  "ascendant": "上升星座",
  "midheaven": "中天星座"
}`

const describePlace = ({ city, longitude, latitude }: BirthPlace) =>
  `${city || '未知'}${longitude === undefined || latitude === undefined ? '' : ` (经度:${longitude}, 纬度:${latitude})`}`

const READING_STAND_INS = {
  empty: standIn('星图复杂，请稍后再试。'),
  failed: standIn('星图演算异常，请稍后再试。'),
}

export const generateNatalChartReading = (chart: NatalChartData, profile: ChartBirth) =>
  askForText({ prompt: buildReadingPrompt(chart, profile), label: 'AI Birth Chart Reading Error:' }, READING_STAND_INS)

const buildReadingPrompt = ({ planets, aspects, ascendant, midheaven }: NatalChartData, { nickname }: ChartBirth) =>
  `你是一位深度心理占星师。请为用户“${describeNickname(nickname)}”写一份详细的个人星盘解读。

【星盘数据简述】
- 主要行星：${planets.map(({ name, sign, degree }) => `${name}在${sign}${degree}度`).join(', ')}
- 上升点：${ascendant}，中天：${midheaven}
- 重要相位：${aspects.map(({ planet1, type, planet2 }) => `${planet1}${type}${planet2}`).join(', ')}

【解读任务】
1. **核心人格**：从太阳、月亮与上升点看性格的底色。
2. **情感与关系**：从金星、月亮及其相位看情感需要与相处方式。
3. **事业与抱负**：从中天、土星与木星看志向所在与发展方向。
4. **成长课题**：指出这张星盘里最核心的一项挑战，以及它想教会人的事。
5. **AI 建议**：给出一条可以长久受用的人生指引。

【风格要求】
- 深刻、客观、专业，能够共情
- 不谈宿命，着眼于心理成长与自我觉醒
- 各部分用【】标出小标题，纯文本，全文 600 到 800 字`
