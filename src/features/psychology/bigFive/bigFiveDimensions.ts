import { type Hue, hueText } from '@/utils/hues'

export const BIG_FIVE_TRAIT_ORDER = ['O', 'C', 'E', 'A', 'N'] as const
export type BigFiveTrait = (typeof BIG_FIVE_TRAIT_ORDER)[number]

type BigFiveDimension = {
  nameZh: string
  nameEn: string
  /** Describes a score in the upper half, including medium ones. */
  high: string
  low: string
}

export const BIG_FIVE_DIMENSIONS: Readonly<Record<BigFiveTrait, BigFiveDimension>> = {
  O: {
    nameZh: '开放性',
    nameEn: 'Openness',
    high: '高分：富有创造力、好奇心强、审美感强、思想开放。',
    low: '低分：务实、谨慎、偏好传统和常规。',
  },
  C: {
    nameZh: '尽责性',
    nameEn: 'Conscientiousness',
    high: '高分：有条理、负责任、自律、严谨。',
    low: '低分：松散、不拘小节、冲动、不善规划。',
  },
  E: {
    nameZh: '外向性',
    nameEn: 'Extraversion',
    high: '高分：热情、擅社交、活跃、果断、积极乐观。',
    low: '低分：内向、安静、深沉、孤独但自我享受。',
  },
  A: {
    nameZh: '宜人性',
    nameEn: 'Agreeableness',
    high: '高分：信任、利他、直率、谦虚、体贴。',
    low: '低分：批判、尖锐、冷静、竞争心强。',
  },
  N: {
    nameZh: '神经质',
    nameEn: 'Neuroticism',
    high: '高分：敏感、焦虑、脆弱、自我意识强。',
    low: '低分：坚韧、自信、情绪稳定、抗压能力强。',
  },
}

const HUES: Readonly<Record<BigFiveTrait, Hue>> = { O: 'purple', C: 'green', E: 'orange', A: 'rose', N: 'blue' }
export const getTraitColour = (trait: BigFiveTrait) => hueText(HUES[trait])

/** A trait has only two descriptions, so a medium score (中等) gets the one of its half. */
export const isInUpperHalf = (score: number) => score >= 50

export function getBigFiveLevel(score: number): string {
  if (score >= 70) return '偏高'
  return score <= 30 ? '偏低' : '中等'
}
