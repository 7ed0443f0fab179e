import { getMbti } from '../profile/mbti'
import type { KnownPerson } from '../profile/samplePerson'
import type { MeridianHour } from '../wellness/meridianClock'
import { askForText, standIn } from './answers'
import { describeGender } from './wording'

export type SeasonalDietInput = KnownPerson & {
  /** The day's festival or solar term, else its season. */
  eventName: string
  solarTermName: string
  solarTermDaysDiff: number
  ageGroup: string
  /** The Chinese name of the constitution. */
  bodyType: string
  organRhythm?: Pick<MeridianHour, 'timeRange' | 'organ' | 'description'>
  energyStatus?: { physical: number; mental: number; emotional: number }
}

const DIET_ADVICE_STAND_IN = standIn('愿你今日三餐有节，起居有常，万物皆是药石，唯心平气和最补。')

export const SOLAR_TERM_DIET_PRINCIPLES: Readonly<Record<string, string>> = {
  立春: '春生发陈，宜食辛温发散之品',
  雨水: '春雨润物，宜食健脾祛湿之物',
  惊蛰: '春雷惊醒，宜食清淡养肝之食',
  春分: '阴阳平衡，宜食时令新鲜蔬菜',
  清明: '清气上升，宜食清淡养肝之品',
  谷雨: '雨生百谷，宜食健脾祛湿之物',
  立夏: '夏气始至，宜食清淡养心之食',
  小满: '麦粒渐满，宜食清热解暑之品',
  芒种: '忙种之时，宜食清淡易消化之物',
  夏至: '阳极阴生，宜食清热养阴之食',
  小暑: '暑气渐盛，宜食清凉解暑之品',
  大暑: '暑气最盛，宜食清热生津之物',
  立秋: '秋气始至，宜食滋阴润肺之品',
  处暑: '暑气将退，宜食清淡养胃之食',
  白露: '露凝而白，宜食温润防燥之物',
  秋分: '阴阳平衡，宜食滋阴润燥之品',
  寒露: '露气寒冷，宜食温润补肾之食',
  霜降: '霜始降，宜食温补养胃之物',
  立冬: '冬气始至，宜食温补养肾之品',
  小雪: '雪未盛，宜食温热补益之物',
  大雪: '雪盛矣，宜食温补滋养之食',
  冬至: '阴极阳生，宜食温补阳气之品',
  小寒: '寒气渐盛，宜食温热暖胃之物',
  大寒: '寒气最盛，宜食温补强身之食',
}

/** The day's diet advice; never rejects. The page shows its lines that begin with 【 as headings. */
export const generateSeasonalDietAdvice = (input: SeasonalDietInput): Promise<string> =>
  askForText(
    { prompt: buildSeasonalDietPrompt(input), label: 'AI Dietary Health Advice Error:' },
    { empty: DIET_ADVICE_STAND_IN, failed: DIET_ADVICE_STAND_IN },
  )

function buildSeasonalDietPrompt(input: SeasonalDietInput) {
  const { bodyType, organRhythm: rhythm, energyStatus: energy, solarTermName } = input
  const constitution = bodyType ? `体质判定：${bodyType}` : '体质未判定'
  const organ = rhythm ? `${rhythm.timeRange} ${rhythm.organ}经当令：${rhythm.description}` : '未获取时辰节律'
  const levels = energy && `体力${energy.physical}/脑力${energy.mental}/情绪${energy.emotional}`
  return `你是一位融合现代营养学与传统中医食疗的膳食顾问，擅长根据体质、时令、节律和能量状态定制个性化食谱。

【用户画像】
年龄：${input.age ? `${input.age}岁（${input.ageGroup}）` : '未知'}
性别：${describeGender(input.gender, '其他')}
MBTI：${getMbti(input) || '未知'}

【时令背景】
今日时令：${input.eventName}（最近节气${solarTermName}，已过${input.solarTermDaysDiff}天）
饮食原则：${SOLAR_TERM_DIET_PRINCIPLES[solarTermName] ?? '顺应时令，调理身心'}

【身体状况】
${constitution} | ${organ}
${levels ? `能量状态：${levels}` : '未获取能量状态'}

【今日食疗重点】
针对${bodyType || '当前体质'}，结合${levels ? `“${levels}”的能量状态` : '当季的气候特点'}安排饮食。

请按以下结构回答：
【核心养生点】
三到四点，说明今天饮食的重心和理由，把体质、时令与能量结合起来。
【推荐食材】
五到六种当季食材，各自说明对这种体质的好处。
【三餐食谱】
早餐、午餐、晚餐各一道，写明食材、简单做法和适合的理由，豆角、肉、蛋和水产都要熟透；午餐呼应身体的节律，晚餐附一句注意事项。
【饮食小贴士】
两到三条具体可行的提醒。
【今日寄语】
一句温暖的话。

【输出要求】
- 全文 380 到 500 字
- 专业而通俗，菜品用容易买到的食材
- 纯文本，各部分以【】标题分段，不用 Markdown 符号
- 适当换行，方便阅读`
}
