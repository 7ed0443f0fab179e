import { type InferOutput, object, pipe, transform } from 'valibot'
import { noonOf, parseDateKey, toCalendarDay } from '@/utils/days'
import { Text, TextOrEmpty, texts, unlessEmpty } from './answerFields'
import { askAndParse, parseJsonAs } from './answers'
import { buildPromptSnapshot } from './promptSnapshot'
import { describeGender, describeNickname, noteUnknownTime } from './wording'

export const LUCKY_PLACE_CATEGORIES = [
  '办公室',
  '工位附近',
  '会议室',
  '图书馆',
  '书店',
  '公园',
  '河边步道',
  '咖啡馆',
  '健身房',
  '家中书桌',
  '阳台',
  '通勤路上',
  '商场中庭',
  '安静角落',
] as const

/** Converts variants such as 西北方, 正东方 and 南 to 西北, 正东 and 正南. */
function normalizeDirection(text: string) {
  const name = /[东西][南北]|[东南西北]/.exec(text)?.[0]
  return name?.length === 1 ? `正${name}` : (name ?? text)
}

const MAX_ELEMENTS = 6
const MAX_PLACES = 5

/** Some answers call the field `luckyPlaces` just `places`. */
export const LuckyDirectionSchema = pipe(
  object({
    direction: pipe(Text, transform(normalizeDirection)),
    reason: Text,
    city: Text,
    elements: texts(MAX_ELEMENTS),
    quote: TextOrEmpty,
    bestPlace: unlessEmpty(Text),
    luckyPlaces: unlessEmpty(texts(MAX_PLACES)),
    places: unlessEmpty(texts(MAX_PLACES)),
  }),
  transform(({ places, luckyPlaces = places, ...reading }) => ({ ...reading, luckyPlaces })),
)
export type LuckyDirectionReading = InferOutput<typeof LuckyDirectionSchema>

export type LuckyDirectionRequest = {
  nickname: string
  gender: string
  zodiac: string
  chineseZodiac: string
  /** `YYYY-MM-DD` */
  targetDate: string
  birthTime?: string
  /** The birth pillars. */
  pillars: readonly string[]
  /** The pillars of the target date at noon. */
  dailyPillars: readonly string[]
}

/** Never rejects; `null` if there is no valid answer. */
export const generateLuckyDirection = (request: LuckyDirectionRequest): Promise<LuckyDirectionReading | null> =>
  askAndParse({ prompt: buildLuckyDirectionPrompt(request), label: 'AI Lucky Direction Error:' }, parseLuckyDirection)

export const parseLuckyDirection: (answer: string) => LuckyDirectionReading | null = parseJsonAs(LuckyDirectionSchema)

function buildLuckyDirectionPrompt(request: LuckyDirectionRequest) {
  const day = parseDateKey(request.targetDate) ?? toCalendarDay(new Date())
  const { calendar } = buildPromptSnapshot({ now: noonOf(day), enableLocation: false })
  const term = `近节气${calendar.solar_term_name}（已过${calendar.solar_term_days_diff}天）`
  return `你是一位精通奇门遁甲与地理风水的命理顾问，但表达必须现代、克制、可执行，不要恐吓或下绝对断言。
请为 ${day.year}年${day.month}月${day.day}日 给出“幸运方位 + 推荐城市 + 幸运地点（场景）”。
地点只写场景类别，不写具体地址、坐标、门牌号，也不写公司或学校的全称。

【当日时令背景】
${calendar.season}季；${term}；${calendar.weekday}。

【用户档案】
命主：${describeNickname(request.nickname, '你')}（${describeGender(request.gender)}）
星座：${request.zodiac.trim() || '未知'}
生肖：${request.chineseZodiac.trim() || '未知'}
个人八字：${request.pillars.join(' ')}${noteUnknownTime(request.birthTime)}

【目标日期能量】
当日干支：${request.dailyPillars.join(' ')}

【任务要求】
1. 幸运方位：从“正东、正西、正南、正北、东南、东北、西南、西北”中选一个。
2. 理由：20 到 40 字。
3. 锦鲤之城：推荐一座中国境内的城市，方位与幸运方位大致相符。
4. 推荐要素：这座城市的 3 个关键标签或景观。
5. 幸运地点：选 1 个 bestPlace 和 2 到 4 个 luckyPlaces，都只能从这些场景中选：${LUCKY_PLACE_CATEGORIES.join('、')}。
6. 结语：一句有诗意的话。

【输出要求】
只输出严格的 JSON 文本，不要 Markdown 代码块。格式如下：
{
  "direction": "幸运方位",
  "reason": "理由",
  "city": "城市",
  "elements": ["要素一", "要素二", "要素三"],
  "bestPlace": "首选场景",
  "luckyPlaces": ["场景一", "场景二"],
  "quote": "结语"
}`
}
