import { fallback, object, picklist } from 'valibot'
import { type EmotionCoachRequest, type EmotionEnergyResult, ENERGY_STATES } from '@/services/prompts/answerBook'
import { LooseText, LooseTextOrEmpty, listOf } from '@/services/prompts/answerFields'
import { parseJsonAs } from '@/services/prompts/answers'

export type EmotionEnergyInput = Pick<
  EmotionCoachRequest,
  'valence' | 'arousal' | 'stress' | 'control' | 'bodyTension' | 'triggerText' | 'needText'
>

export const createDefaultEmotionInput = (): EmotionEnergyInput => ({
  valence: 42,
  arousal: 58,
  stress: 55,
  control: 46,
  bodyTension: 52,
  triggerText: '',
  needText: '',
})

const textsUpTo = (limit: number) => fallback(listOf(LooseText, limit), () => [])

/** Parses the AI answer; `null` without a valid `energyState`. Other missing or invalid fields get defaults. */
export const validateEmotionEnergyResult: (answer: string) => EmotionEnergyResult | null = parseJsonAs(
  object({
    coreEmotion: fallback(LooseText, '复杂'),
    energyState: picklist(ENERGY_STATES),
    tags: textsUpTo(6),
    summary: LooseTextOrEmpty,
    suggestions: textsUpTo(4),
    microAction: LooseTextOrEmpty,
    riskNote: LooseTextOrEmpty,
  }),
)

/** Limits on the sliders, which range from 0 to 100. */
const PLEASANT_VALENCE = 60
const LIVELY_AROUSAL = 55
const ANXIOUS_STRESS = 65
const HIGH_STRESS = 60
const LOW_CONTROL = 45
const HIGH_TENSION = 60
const LOW_VALENCE = 50

type Emotion = Pick<EmotionEnergyResult, 'energyState' | 'coreEmotion'>

function findEmotion({ valence, arousal, stress, control }: EmotionEnergyInput): Emotion {
  const isLively = arousal >= LIVELY_AROUSAL
  if (valence >= PLEASANT_VALENCE) {
    return isLively
      ? { energyState: '高能量高愉悦', coreEmotion: '兴奋' }
      : { energyState: '低能量高愉悦', coreEmotion: '平静' }
  }
  return isLively
    ? { energyState: '高能量低愉悦', coreEmotion: stress > ANXIOUS_STRESS ? '焦虑' : '愤怒' }
    : { energyState: '低能量低愉悦', coreEmotion: control < LOW_CONTROL ? '悲伤' : '失落' }
}

/** Interprets the sliders by fixed rules, for use without an AI answer. */
export function buildLocalEmotionEnergyReading(input: EmotionEnergyInput): EmotionEnergyResult {
  const { energyState, coreEmotion } = findEmotion(input)
  return {
    coreEmotion,
    energyState,
    tags: [
      input.stress > HIGH_STRESS ? '压力偏高' : '压力可控',
      input.control < LOW_CONTROL ? '掌控感不足' : '掌控感在线',
      input.bodyTension > HIGH_TENSION ? '身体紧绷' : '身体较放松',
      input.valence < LOW_VALENCE ? '低愉悦' : '积极感受',
    ],
    summary: `当前情绪更接近${coreEmotion}，主要受压力、掌控感与身体紧绷共同影响。先让身体降噪，再处理事件本身，会更稳。`,
    suggestions: ['先做6次慢呼吸，延长呼气', '把事件写成可执行下一步', '给自己一条清晰边界'],
    microAction: '双脚踩地30秒，做4轮慢呼吸',
    riskNote: '避免在情绪高峰时做重大决定',
  }
}
