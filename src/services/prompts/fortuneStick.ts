import { getBranchAnimal } from '@/utils/calendar/lunarCalendar'
import { SimpleBaziCalculator } from '@/utils/calendar/simpleBaziCalculator'
import { toCalendarDay } from '@/utils/days'
import { askForText, standIn } from './answers'

/** A good-luck sign: its hexagram, title and message, and the areas of life that it concerns. */
export type GoodLuckSign = { 卦: string; name: string; msg: string; focus: string }

/** The section titles that the prompt asks for. `splitFortuneReading` splits the answer at them. */
export const FORTUNE_READING_TITLES = ['今日主旨', '需要注意', '可执行建议'] as const

export function buildFortuneStickPrompt(sign: GoodLuckSign, moment: Date) {
  const { year, month, day } = toCalendarDay(moment)
  const hour = moment.getHours()
  const minute = moment.getMinutes()
  const { pillars, details } = SimpleBaziCalculator.calculateBazi(year, month, day, hour, minute)
  return `你是「今日解签师」。请结合用户今日八字与抽到的签文进行解读。

今日八字：
四柱：${pillars.join(' ')}
生肖：${getBranchAnimal(details.year.zhi)}

签文：
卦名：${sign.卦}
签题：${sign.name}
签语：${sign.msg}
侧重点：${sign.focus}

要求：
1. 解读分为三段：${FORTUNE_READING_TITLES.join(' / ')}。每段的标题单独占一行，正文另起一行。
2. 语言温和而有力量，不说空泛的玄话。
3. 不要出现数字，也不要解释占卜术语。`
}

const NO_READING = standIn('今日之象温润有序，保持节奏，专注一步一个脚印。')

/** Interprets a sign together with the current pillars; never rejects. */
export const generateFortuneReading = (sign: GoodLuckSign, moment = new Date()): Promise<string> =>
  askForText(
    { prompt: buildFortuneStickPrompt(sign, moment), label: 'Failed to generate fortune interpretation' },
    { empty: NO_READING, failed: standIn(buildLocalReading(sign)) },
  )

function buildLocalReading({ msg }: GoodLuckSign) {
  const [theme, caution, advice] = FORTUNE_READING_TITLES
  return [
    theme,
    msg,
    caution,
    '保持内心平静，顺应自然节律，避免急功近利。',
    advice,
    '静坐五分钟，呼吸吐纳，专注当下的每一个细微动作。',
  ].join('\n')
}
