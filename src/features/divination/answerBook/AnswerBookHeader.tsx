import { type Topic, TopicCard } from '@/ui/TopicCard'
import { paletteArea } from '@/utils/hues'
import { type DayElements, ELEMENT_GRADIENTS } from './dayElements'
import type { EmotionEnergyInput } from './emotionEnergy'

export const ANSWER_BOOK_TABS = [
  { id: 'mood', label: '心情颜色' },
  { id: 'book', label: '答案之书' },
  { id: 'emotion_energy', label: '情绪能量' },
] as const
type AnswerBookTab = (typeof ANSWER_BOOK_TABS)[number]['id']

type AnswerBookPage = { tab: AnswerBookTab; day: DayElements; colorName?: string; emotion: EmotionEnergyInput }

function getAnswerBookHeader({ tab, day, colorName, emotion }: AnswerBookPage): Topic {
  const { dominantElement, sheng, ke, elementDescription } = day
  switch (tab) {
    case 'mood':
      return {
        badge: `${dominantElement}气 · 今日心情颜色`,
        icon: '🎨',
        title: '心情颜色',
        subtitle: '凭第一直觉选一个最触动你的颜色',
        chips: { 今日主气: dominantElement, 选择: colorName ?? '-', 提示: sheng },
      }
    case 'book':
      return {
        badge: `${dominantElement}气 · 今日答案之书`,
        icon: '📖',
        title: '答案之书',
        subtitle: elementDescription,
        chips: { 今日主气: dominantElement, 相生: sheng, 相克: ke },
      }
    case 'emotion_energy':
      return {
        badge: `${dominantElement}气 · 情绪识别之轮`,
        icon: '🧭',
        title: '情绪能量',
        subtitle: '输入指标，识别当前情绪并获得AI引导',
        chips: { 愉悦度: emotion.valence, 激活度: emotion.arousal, 压力感: emotion.stress },
      }
  }
}

/** Introduces the selected tab, on a gradient in the colours of the day's element. */
export const AnswerBookHeader = (page: AnswerBookPage) => (
  <TopicCard {...getAnswerBookHeader(page)} background={paletteArea(ELEMENT_GRADIENTS[page.day.dominantElement])} />
)
