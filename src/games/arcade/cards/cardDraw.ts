import { pickAtRandom } from '@/utils/random'
import type { CardPoolId, CardRarity, CollectibleCard } from './collectibleCard'
import { HEXAGRAM_CARDS } from './hexagramCards'
import { TRADITIONAL_CARDS } from './traditionalCards'

export const DAILY_DRAW_LIMIT = 3

/** A card of the rarity is guaranteed within `threshold` draws. `streak` is the counter of those without one. */
export const PITY_THRESHOLDS = { SR: { threshold: 10, streak: 'sr' }, SSR: { threshold: 50, streak: 'ssr' } } as const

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

/**
 * `streak`: draws since the last SR or better, and since the last SSR, in both pools together. `lastSR` and `lastSSR`:
 * when the last card of this rarity was drawn.
 */
export type CardPityData = {
  streak: { sr: number; ssr: number }
  lastSR: string | null
  lastSSR: string | null
}
export type CardDrawResult = {
  card: CollectibleCard | null
  rarity: CardRarity
  updatedPityData: CardPityData
} & PityResult
/** Whether a rarity was guaranteed, and which one. */
type PityResult = { pityTriggered: false; pityType?: never } | { pityTriggered: true; pityType: 'SR' | 'SSR' }

/** The first draw of a day has better chances. */
export const getRarityWeights = (drawsMade: number): Readonly<Record<CardRarity, number>> =>
  drawsMade === 0 ? { R: 60, SR: 30, SSR: 10 } : { R: 70, SR: 25, SSR: 5 }

export function rollRarity(drawsMade: number, random = Math.random): CardRarity {
  const { R, SR, SSR } = getRarityWeights(drawsMade)
  const roll = random() * (R + SR + SSR)
  if (roll < SSR) return 'SSR'
  return roll < SSR + SR ? 'SR' : 'R'
}

/** Returns `null` if the pool has no card of this rarity. */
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
  const measure = (rarity: 'SR' | 'SSR') => {
    const { threshold: max, streak: name } = PITY_THRESHOLDS[rarity]
    const current = streak[name]
    return {
      current,
      max,
      /** In percent. */
      progress: Math.min(100, (current / max) * 100),
      /** Whether the next draw is guaranteed to have this rarity. */
      guaranteed: current >= max - 1,
    }
  }
  return { SR: measure('SR'), SSR: measure('SSR') }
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
  return {
    card: drawCardOfRarity(rarity, pool, random),
    rarity,
    updatedPityData: getPityAfterDraw(pity, rarity, now.toISOString()),
    ...getPityResult(due, rarity),
  }
}

/** A guaranteed rarity counts as such even if the roll had given it anyway. */
function getPityResult(due: ReturnType<typeof getPityProgress>, rarity: CardRarity): PityResult {
  if (due.SSR.guaranteed) return { pityTriggered: true, pityType: 'SSR' }
  return due.SR.guaranteed && rarity === 'SR' ? { pityTriggered: true, pityType: 'SR' } : { pityTriggered: false }
}

function getPityAfterDraw({ streak, lastSR, lastSSR }: CardPityData, rarity: CardRarity, now: string): CardPityData {
  if (rarity === 'SSR') return { streak: { sr: 0, ssr: 0 }, lastSR, lastSSR: now }
  const ssr = streak.ssr + 1
  return rarity === 'SR'
    ? { streak: { sr: 0, ssr }, lastSR: now, lastSSR }
    : { streak: { sr: streak.sr + 1, ssr }, lastSR, lastSSR }
}
