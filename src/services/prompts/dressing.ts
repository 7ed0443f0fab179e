import { type InferOutput, object } from 'valibot'
import { getDayEvents } from '@/utils/calendar/dayEvents'
import { getLastSolarTerm, getSeason } from '@/utils/calendar/solarTerms'
import { getMbti } from '../profile/mbti'
import type { KnownPerson } from '../profile/samplePerson'
import { getConstitutionName } from '../wellness/constitutions'
import { TextOrEmpty, TextOrList } from './answerFields'
import { askAndParse, parseJsonAs } from './answers'
import { describeGender } from './wording'

export const DressingGuideSchema = object({
  summary: TextOrEmpty,
  outfitSuggestion: TextOrEmpty,
  dietSuggestion: TextOrEmpty,
  luckyColor: TextOrList,
  luckyFood: TextOrList,
})
export type DressingGuide = InferOutput<typeof DressingGuideSchema>

export type DressingGuideInput = {
  dateKey: string
  dominantElement: string
  userProfile: KnownPerson
  weather?: string
  temperature?: string
}

/** Advice on clothes and food for a date; `null` if there is no valid answer. */
export async function generateDressingGuide(input: DressingGuideInput): Promise<DressingGuide | null> {
  const prompt = buildDressingPrompt(input)
  const guide = await askAndParse({ prompt, label: 'AI Dressing Guide Error:' }, parseDressingGuide)
  return guide && Object.values(guide).some(Boolean) ? guide : null
}

export const parseDressingGuide: (answer: string) => DressingGuide | null = parseJsonAs(DressingGuideSchema)

/** Season, solar term and festivals of the guide's date, which can be up to six days ahead. */
function describeCalendar(dateKey: string) {
  const date = new Date(`${dateKey}T12:00`)
  const events = getDayEvents(date).map(({ name }) => `当天是${name}`)
  return [`${getSeason(date)}季`, `节气${getLastSolarTerm(date).name}`, ...events].join('，')
}

const buildDressingPrompt = ({ dateKey, dominantElement, userProfile, weather, temperature }: DressingGuideInput) =>
  `你是一位有审美的中文形象顾问，也是一位健康专家。请为用户给出当日的穿衣与饮食建议。

日期：${dateKey}（${describeCalendar(dateKey)}）
今日五行主导：${dominantElement}
天气：${weather || '未知'}
气温：${temperature || '未知'}
性别：${describeGender(userProfile.gender, '未知')}
体质：${getConstitutionName(userProfile.bodyType) || '未知'}
MBTI：${getMbti(userProfile) || '未知'}

任务：
1. summary：一句有诗意或有力量的话，概括这一天，不超过 20 字。
2. outfitSuggestion：结合五行能量、天气与体质，写明具体的材质、版型和风格，不超过 50 字；天气未知时按季节来定。
3. dietSuggestion：结合五行与体质给出饮食建议，不超过 50 字。
4. luckyColor：一到两种颜色。
5. luckyFood：一到两种食材。

只输出严格的 JSON，只含以下五个键：
{
  "summary": "一句话",
  "outfitSuggestion": "穿衣建议",
  "dietSuggestion": "饮食建议",
  "luckyColor": "颜色",
  "luckyFood": "食材"
}`
