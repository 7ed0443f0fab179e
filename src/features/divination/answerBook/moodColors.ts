import { type Hue, hueText } from '@/utils/hues'
import type { DayElements } from './dayElements'

export type MoodColor = {
  name: string
  hex: string
  textColor: string
  chakra: string
  property: string
  element: string
  parts: string
  symbol: string
}

const moodColor = ({ hue, ...color }: Omit<MoodColor, 'textColor'> & { hue: Hue }): MoodColor => ({
  ...color,
  textColor: hueText(hue),
})

export const MOOD_COLORS: readonly MoodColor[] = [
  moodColor({
    name: '堇色',
    hex: '#8B5CF6',
    hue: 'violet',
    chakra: '顶轮',
    property: '冷色调',
    element: '以太元素',
    parts: '大脑、松果体、皮肤',
    symbol: '灵性、统一、智慧',
  }),
  moodColor({
    name: '碧色',
    hex: '#10B981',
    hue: 'emerald',
    chakra: '心轮',
    property: '中性色调',
    element: '木元素',
    parts: '心脏、肺部、循环系统',
    symbol: '生长、疗愈、平和',
  }),
  moodColor({
    name: '赤色',
    hex: '#EF4444',
    hue: 'rose',
    chakra: '海底轮',
    property: '暖色调',
    element: '火元素',
    parts: '脊椎、肾脏、免疫系统',
    symbol: '热情、生命力、行动',
  }),
  moodColor({
    name: '金色',
    hex: '#F59E0B',
    hue: 'amber',
    chakra: '太阳轮',
    property: '暖色调',
    element: '金元素',
    parts: '胃部、肝脏、神经系统',
    symbol: '权力、自信、财富',
  }),
  moodColor({
    name: '蔚色',
    hex: '#3B82F6',
    hue: 'blue',
    chakra: '喉轮',
    property: '冷色调',
    element: '水元素',
    parts: '咽喉、甲状腺、呼吸道',
    symbol: '交流、真理、宁静',
  }),
]

/** The reading of a colour if AI interpretation is switched off. */
export const describeMoodColor = ({ name, chakra, element }: MoodColor, { dominantElement, sheng }: DayElements) =>
  `你选择了${name}。它对应${chakra}与${element}，像是在提醒你：把注意力放回当下的身体与感受。今天${dominantElement}气更明显，建议用“${sheng}”的方式给自己补能量：做一件小而确定的事，让心重新安定。`

/** The reading of a colour while the AI answer is missing. */
export const buildLocalColorReading = ({ name }: MoodColor, { dominantElement }: DayElements, hasFailed: boolean) =>
  `你选择了${name}，像是在为自己寻找一束更贴合当下的光。今天${dominantElement}气更明显，先照顾身体与节奏，再做决定。${
    hasFailed ? '' : '给自己一个小任务去完成，让能量重新回到你手里。'
  }`

/** The prompt asks the AI for these labels, in this order. The last one heads a paragraph, with or without a colon. */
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
