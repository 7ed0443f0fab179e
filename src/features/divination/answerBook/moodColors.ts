import { type Hue, hueText } from '@/utils/hues'
import type { DayElements } from './dayElements'

const moodColor = (
  name: string,
  hex: string,
  hue: Hue,
  chakra: string,
  property: string,
  element: string,
  parts: string,
  symbol: string,
) => ({ name, hex, textColor: hueText(hue), chakra, property, element, parts, symbol })

export type MoodColor = ReturnType<typeof moodColor>

export const MOOD_COLORS: readonly MoodColor[] = [
  moodColor('堇色', '#8B5CF6', 'violet', '顶轮', '冷色调', '以太元素', '大脑、松果体、皮肤', '灵性、统一、智慧'),
  moodColor('碧色', '#10B981', 'emerald', '心轮', '中性色调', '木元素', '心脏、肺部、循环系统', '生长、疗愈、平和'),
  moodColor('赤色', '#EF4444', 'rose', '海底轮', '暖色调', '火元素', '脊椎、肾脏、免疫系统', '热情、生命力、行动'),
  moodColor('金色', '#F59E0B', 'amber', '太阳轮', '暖色调', '金元素', '胃部、肝脏、神经系统', '权力、自信、财富'),
  moodColor('蔚色', '#3B82F6', 'blue', '喉轮', '冷色调', '水元素', '咽喉、甲状腺、呼吸道', '交流、真理、宁静'),
]

/** The reading of a colour if AI interpretation is switched off. */
export const describeMoodColor = ({ name, chakra, element }: MoodColor, { dominantElement, sheng }: DayElements) =>
  `你选择了${name}。它对应${chakra}与${element}，像是在提醒你：把注意力放回当下的身体与感受。今天${dominantElement}气更明显，建议用“${sheng}”的方式给自己补能量：做一件小而确定的事，让心重新安定。`

/** The reading of a colour while the AI answer is missing, or after it failed. */
export const buildLocalColorReading = ({ name }: MoodColor, { dominantElement }: DayElements, hasFailed: boolean) =>
  `你选择了${name}，像是在为自己寻找一束更贴合当下的光。今天${dominantElement}气更明显，先照顾身体与节奏，再做决定。${
    hasFailed ? '' : '给自己一个小任务去完成，让能量重新回到你手里。'
  }`

const READING_LABELS = [
  '今日色：',
  '对应脉轮：',
  '颜色属性：',
  '所属元素：',
  '对应身体部位：',
  '象征意义：',
  '今日解读',
]
const BEFORE_LABEL = new RegExp(`\\s+(?=${READING_LABELS.join('|')})`, 'g')

/** Starts a new line at each label, as AI models often put several on one line. */
export const formatColorReading = (text: string) =>
  text
    .replaceAll('\r\n', '\n')
    .replace(BEFORE_LABEL, '\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim()
