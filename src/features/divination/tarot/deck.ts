import { SERVICE_URLS } from '@/services/serviceUrls'
import { shuffle } from '@/utils/random'
import type { TarotCard } from './catalogue'

export type TarotSpreadPosition = { id: string; name: string; desc: string }
export type TarotSpread = { id: string; name: string; description: string; positions: readonly TarotSpreadPosition[] }

export const TAROT_SPREADS = {
  single: {
    id: 'single',
    name: '单张牌',
    description: '快速获取当下主题与建议',
    positions: [{ id: 'theme', name: '主题', desc: '当前问题的核心能量与关键提示' }],
  },
  three: {
    id: 'three',
    name: '三张牌',
    description: '过去 / 现在 / 未来的时间线分析',
    positions: [
      { id: 'past', name: '过去', desc: '导致现状的背景与起因' },
      { id: 'present', name: '现在', desc: '当下的状态与可见力量' },
      { id: 'future', name: '未来', desc: '趋势与可能的走向（并非命定）' },
    ],
  },
  celtic_cross: {
    id: 'celtic_cross',
    name: '凯尔特十字',
    description: '更完整的结构化洞察：现状、阻碍、根基、目标、未来、环境与结果',
    positions: [
      { id: 'situation', name: '现状', desc: '当前局势的核心' },
      { id: 'challenge', name: '阻碍', desc: '阻力、挑战或交叉影响' },
      { id: 'foundation', name: '根基', desc: '潜意识动机、深层原因' },
      { id: 'past', name: '过去', desc: '近期的关键事件或旧模式' },
      { id: 'goal', name: '目标', desc: '理想方向、愿望或可达成的高点' },
      { id: 'near_future', name: '近期未来', desc: '接下来几天/几周的趋势' },
      { id: 'self', name: '自我', desc: '你目前的姿态、心态与角色' },
      { id: 'environment', name: '环境', desc: '外部条件、人际与客观限制' },
      { id: 'hopes_fears', name: '希望/恐惧', desc: '你对结果的期待与担忧' },
      { id: 'outcome', name: '结果', desc: '若按当前轨迹发展，最可能的落点' },
    ],
  },
} as const satisfies Record<string, TarotSpread>

export type TarotSpreadId = keyof typeof TAROT_SPREADS
export type Orientation = 'upright' | 'reversed'

export type DrawnCard = {
  card: TarotCard
  orientation: Orientation
  positionId: string
  positionName: string
  positionDesc: string
}

export const ORIENTATION_NAMES = { upright: '正位', reversed: '逆位' } as const

/** Deals one card to each position of a spread, upright or reversed at random. */
export function drawSpread(deck: readonly TarotCard[], spreadId: TarotSpreadId): DrawnCard[] {
  const shuffled = shuffle(deck, Math.random)
  return TAROT_SPREADS[spreadId].positions.map(({ id, name, desc }, index) => ({
    card: shuffled[index]!,
    orientation: Math.random() < 0.5 ? 'upright' : 'reversed',
    positionId: id,
    positionName: name,
    positionDesc: desc,
  }))
}

export const getCardKeywords = (card: TarotCard, orientation: Orientation) => card[orientation].keywords
export const getCardCore = (card: TarotCard, orientation: Orientation) => card[orientation].core
export const getCardAdvice = (card: TarotCard, orientation: Orientation) => card[orientation].advice

/** The URL of a card's image; empty if no image service is configured. */
export const getTarotCardImageUrl = (cardId: string) =>
  SERVICE_URLS.cardFaces && `${SERVICE_URLS.cardFaces}/9.x/shapes/svg?seed=${encodeURIComponent(cardId)}`
