import { pickAtRandom } from '@/utils/random'
import type { CardPoolId, CardRarity, CollectibleCard } from './collectibleCard'
import { HEXAGRAM_CARDS } from './hexagramCards'
import { TRADITIONAL_CARDS } from './traditionalCards'

export const DAILY_DRAW_LIMIT = 3

/** A card of the rarity is guaranteed within this many draws. */
export const PITY_THRESHOLDS = { SR: { threshold: 10 }, SSR: { threshold: 50 } } as const

export const CARD_RARITIES: Readonly<Record<CardRarity, { chineseName: string; gradient: string }>> = {
  R: { chineseName: '普通', gradient: 'linear-gradient(135deg, #64748b, #94a3b8)' },
  SR: { chineseName: '稀有', gradient: 'linear-gradient(135deg, #92400e, #f59e0b)' },
  SSR: { chineseName: '传说', gradient: 'linear-gradient(135deg, #7c2d12, #f97316 50%, #fbbf24)' },
}

function groupByRarity(cards: readonly CollectibleCard[]): Readonly<Record<CardRarity, readonly CollectibleCard[]>> {
  const ofRarity = (rarity: CardRarity) => cards.filter((card) => card.rarity === rarity)
  return { R: ofRarity('R'), SR: ofRarity('SR'), SSR: ofRarity('SSR') }
}

export const CARD_POOLS = {
  traditional: groupByRarity(TRADITIONAL_CARDS),
  hexagram: groupByRarity(HEXAGRAM_CARDS),
} satisfies Record<CardPoolId, unknown>

/** `streak`: draws since the last SR or better, and since the last SSR, in both pools together. */
export type CardPityData = {
  streak: { sr: number; ssr: number }
  lastSR: string | null
  lastSSR: string | null
}
export type CardDrawResult = {
  card: CollectibleCard | null
  rarity: CardRarity
  updatedPityData: CardPityData
  /** Whether the rarity was guaranteed. */
  pityTriggered: boolean
  pityType?: 'SR' | 'SSR'
}

/** The first draw of a day has better chances. */
export const getRarityWeights = (drawsMade: number): Readonly<Record<CardRarity, number>> =>
  drawsMade === 0 ? { R: 60, SR: 30, SSR: 10 } : { R: 70, SR: 25, SSR: 5 }

export function rollRarity(drawsMade: number, random = Math.random): CardRarity {
  const { R, SR, SSR } = getRarityWeights(drawsMade)
  const roll = random() * (R + SR + SSR)
  if (roll < SSR) return 'SSR'
  return roll < SSR + SR ? 'SR' : 'R'
}

/** `null` if the pool has no cards of this rarity; so far, both pools have some of each. */
export function drawCardOfRarity(
  rarity: CardRarity,
  pool: CardPoolId = 'traditional',
  random = Math.random,
): CollectibleCard | null {
  const cards = CARD_POOLS[pool][rarity]
  if (cards.length === 0) {
    console.error(`卡牌池为空: ${pool} - ${rarity}`)
    return null
  }
  return pickAtRandom(cards, random)
}

export function getPityProgress({ streak }: CardPityData) {
  const measure = (current: number, max: number) => ({
    current,
    max,
    /** In percent. */
    progress: Math.min(100, (current / max) * 100),
    /** Whether the next draw is guaranteed to have this rarity. */
    guaranteed: current >= max - 1,
  })
  return {
    SR: measure(streak.sr, PITY_THRESHOLDS.SR.threshold),
    SSR: measure(streak.ssr, PITY_THRESHOLDS.SSR.threshold),
  }
}

/** Draws a card, but saves nothing. `drawsMade` is the number of earlier draws on the same day. */
export function drawCard(
  drawsMade: number,
  pity: CardPityData,
  pool: CardPoolId = 'traditional',
  random = Math.random,
  now = new Date(),
): CardDrawResult {
  const due = getPityProgress(pity)
  const rolled = due.SSR.guaranteed ? 'SSR' : rollRarity(drawsMade, random)
  const rarity = due.SR.guaranteed && rolled === 'R' ? 'SR' : rolled
  const pityType = getPityType(due, rarity)
  return {
    card: drawCardOfRarity(rarity, pool, random),
    rarity,
    updatedPityData: getPityAfterDraw(pity, rarity, now.toISOString()),
    pityTriggered: pityType !== undefined,
    ...(pityType && { pityType }),
  }
}

/** The rarity that was guaranteed, if any. It counts as such even if the roll had given it anyway. */
function getPityType(due: ReturnType<typeof getPityProgress>, rarity: CardRarity): CardDrawResult['pityType'] {
  if (due.SSR.guaranteed) return 'SSR'
  return due.SR.guaranteed && rarity === 'SR' ? 'SR' : undefined
}

function getPityAfterDraw({ streak, lastSR, lastSSR }: CardPityData, rarity: CardRarity, now: string): CardPityData {
  if (rarity === 'SSR') return { streak: { sr: 0, ssr: 0 }, lastSR, lastSSR: now }
  const ssr = streak.ssr + 1
  return rarity === 'SR'
    ? { streak: { sr: 0, ssr }, lastSR: now, lastSSR }
    : { streak: { sr: streak.sr + 1, ssr }, lastSR, lastSSR }
}
