/** The black market. Every five minutes it gets new offers or closes. */

import { MINUTE_MS } from '@/utils/days'
import { drawBetween, pickAtRandom } from '@/utils/random'
import {
  CRICKET_SLOTS,
  type CricketGame,
  type CricketPart,
  type FlashSale,
  type MarketItem,
  type MarketState,
  NO_FLASH_SALE,
  PART_RARITIES,
  type PartRarity,
  type TradeRequirement,
} from './cricketRecords'
import { type Chance, generatePartName } from './cricketRules'
import { CRICKET_TEXTS, type CricketLanguage, type CricketTextKey, interpolate } from './cricketTexts'

export const MARKET_PERIOD_MS = 5 * MINUTE_MS

const FLASH_SALES: readonly { multiplier: number; sloganKey: CricketTextKey }[] = [
  { sloganKey: 'SALE_CRAZY_THURSDAY', multiplier: 0.75 },
  { sloganKey: 'SALE_ALIEN_INVASION', multiplier: 0.6 },
  { sloganKey: 'SALE_CHIP_SEIZURE', multiplier: 0.8 },
]

const MARKET_CLOSE_REASONS: readonly CricketTextKey[] = [
  'REASON_ACID_RAIN',
  'REASON_POLICE_RAID',
  'REASON_POWER_OUTAGE',
  'REASON_GANG_WAR',
  'REASON_SERVER_HACKED',
]

const MARKET_BASE_PRICES: Record<PartRarity, number> = { common: 100, rare: 300, epic: 800, legendary: 2000 }

const GOODS_DESCRIPTION: Record<CricketLanguage, string> = {
  'zh-CN': CRICKET_TEXTS['zh-CN'].SMUGGLED_GOODS,
  en: 'Smuggled goods.',
}

const rarityOrder = (rarity: PartRarity) => PART_RARITIES.indexOf(rarity)

/** Also `true` if the period ends later than possible: it began while the phone's date was wrong. */
export const isMarketPeriodOver = ({ nextRefresh }: MarketState, now: number) =>
  nextRefresh <= now || nextRefresh - now > MARKET_PERIOD_MS

const OLD_NAME = /^(BlackMarket|黑市)\s/

/** Offers in English are stale after a switch to Chinese, and so are those with a name of an older version. */
const isStale = ({ part }: MarketItem, language: CricketLanguage) =>
  (language === 'zh-CN' && part.description === GOODS_DESCRIPTION.en) || OLD_NAME.test(part.name)

/** Returns the same market until its period is over or an offer is stale, then a new one. */
export function refreshMarket(
  market: MarketState,
  language: CricketLanguage,
  now: number,
  random: Chance,
): MarketState {
  const isKnown = market.isOpen || market.reasonKey !== ''
  const isCurrent = isKnown && !isMarketPeriodOver(market, now)
  if (isCurrent && !market.items.some((item) => isStale(item, language))) return market

  const nextRefresh = now + MARKET_PERIOD_MS
  if (random() < 0.2) {
    const reasonKey = pickAtRandom(MARKET_CLOSE_REASONS, random)
    return { isOpen: false, reasonKey, nextRefresh, flashSale: NO_FLASH_SALE, items: [] }
  }
  const flashSale = random() < 0.22 ? { active: true, ...pickAtRandom(FLASH_SALES, random) } : NO_FLASH_SALE
  const count = drawBetween(random, 3, 6)
  const items = Array.from({ length: count }, (_, index) => drawOffer({ index, flashSale, language, now, random }))
  return { isOpen: true, reasonKey: '', nextRefresh, flashSale, items }
}

type OfferInput = { index: number; flashSale: FlashSale; language: CricketLanguage; now: number; random: Chance }

function drawOffer({ index, flashSale, language, now, random }: OfferInput): MarketItem {
  const tradeOnly = random() < 0.3
  const rarity = drawRarity(random())
  const type = pickAtRandom(CRICKET_SLOTS, random)
  const bonus = () => (random() > 0.5 ? drawBetween(random, 5, 24) : undefined)
  const part: CricketPart = {
    id: `m-part-${now}-${index}`,
    name: generatePartName(language, type, rarity, random),
    type,
    rarity,
    description: GOODS_DESCRIPTION[language],
    tflops: drawBetween(random, 20, 99),
    load: drawBetween(random, 10, 59),
    attack: bonus(),
    defense: bonus(),
    speed: bonus(),
  }
  const offer = { id: `market-${index}`, part, haggled: false, sold: false }
  if (tradeOnly) {
    const asked = PART_RARITIES[Math.max(0, rarityOrder(rarity) - 1)]!
    return { ...offer, price: 0, tradeRequirement: { type: pickAtRandom(CRICKET_SLOTS, random), rarity: asked } }
  }
  const price = Math.floor(MARKET_BASE_PRICES[rarity] * (1.2 + random() * 0.8))
  if (!flashSale.active) return { ...offer, price }
  return { ...offer, price: Math.max(1, Math.floor(price * flashSale.multiplier)), originalPrice: price }
}

function drawRarity(chance: number): PartRarity {
  if (chance > 0.9) return 'legendary'
  if (chance > 0.6) return 'epic'
  return chance > 0.3 ? 'rare' : 'common'
}

export type HaggleResult = { success: boolean; newPrice: number; message: string }

/** The shopkeeper's reply, and the new price of the offer, which can also rise or stay the same. */
export function haggle(item: MarketItem | undefined, language: CricketLanguage, random: Chance): HaggleResult {
  if (!item) return { success: false, newPrice: 0, message: 'Item not found' }
  const { price } = item
  if (item.haggled) return { success: false, newPrice: price, message: 'Already haggled' }
  if (item.sold) return { success: false, newPrice: price, message: 'Sold out' }
  const texts = CRICKET_TEXTS[language]
  const mood = random()
  if (mood > 0.4) {
    const newPrice = Math.floor(price * (1 - (0.1 + random() * 0.2)))
    return { success: true, newPrice, message: interpolate(texts.HAGGLE_SUCCESS, { amount: price - newPrice }) }
  }
  if (mood < 0.1) {
    return { success: false, newPrice: Math.floor(price * 1.1), message: texts.HAGGLE_CRITICAL_FAIL }
  }
  return { success: false, newPrice: price, message: texts.HAGGLE_FAIL }
}

const meets = ({ type, rarity }: TradeRequirement, part: CricketPart) =>
  part.type === type && rarityOrder(part.rarity) >= rarityOrder(rarity)

/** The part that a trade takes: the first suitable one in the inventory. */
export const findTradeItem = (parts: readonly CricketPart[], requirement: TradeRequirement) =>
  parts.find((part) => meets(requirement, part))

export const ownsTradeItem = (parts: readonly CricketPart[], requirement: TradeRequirement) =>
  findTradeItem(parts, requirement) !== undefined

export type PurchaseResult = { success: boolean; message: string }
type Purchase = { game: CricketGame; result: PurchaseResult }

/** Buys an offer, or trades it for a part of the inventory. */
export function buyOffer(game: CricketGame, id: string): Purchase {
  const texts = CRICKET_TEXTS[game.language]
  const refuse = (message: string): Purchase => ({ game, result: { success: false, message } })
  const item = game.marketState.items.find((offer) => offer.id === id)
  if (!item) return refuse('Item not found')
  if (item.sold) return refuse(texts.SOLD_OUT)

  const hand = (change: Partial<CricketGame>, parts: readonly CricketPart[], message: string): Purchase => ({
    game: {
      ...game,
      ...change,
      myParts: [...parts, item.part],
      marketState: changeOffer(game.marketState, id, { sold: true }),
    },
    result: { success: true, message },
  })
  const { price, part, tradeRequirement } = item
  if (price > 0) {
    if (game.credits < price) return refuse(texts.INSUFFICIENT_FUNDS)
    return hand({ credits: game.credits - price }, game.myParts, 'Purchased!')
  }
  if (!tradeRequirement) return refuse('Error')
  const given = findTradeItem(game.myParts, tradeRequirement)
  if (!given) return refuse(texts.MISSING_TRADE_ITEM)
  return hand(
    {},
    game.myParts.filter((owned) => owned !== given),
    `Traded ${given.name} for ${part.name}!`,
  )
}

export const changeOffer = (market: MarketState, id: string, change: Partial<MarketItem>): MarketState => ({
  ...market,
  items: market.items.map((item) => (item.id === id ? { ...item, ...change } : item)),
})
