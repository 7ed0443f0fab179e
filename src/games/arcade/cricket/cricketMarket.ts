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
import { generatePartName, type Random } from './cricketRules'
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

const CLOSED_CHANCE = 0.2
const FLASH_SALE_CHANCE = 0.22
const TRADE_ONLY_CHANCE = 0.3
const NO_BONUS_CHANCE = 0.5

/** A price is a random multiple of the base price, from the lowest markup up to the sum of both. */
const MIN_MARKUP = 1.2
const EXTRA_MARKUP = 0.8
const MARKET_BASE_PRICES: Record<PartRarity, number> = { common: 100, rare: 300, epic: 800, legendary: 2000 }

const rarityOrder = (rarity: PartRarity) => PART_RARITIES.indexOf(rarity)

/** Also `true` if the period ends later than possible: it began while the phone's date was wrong. */
export const isMarketPeriodOver = ({ nextRefresh }: MarketState, now: number) =>
  nextRefresh <= now || nextRefresh - now > MARKET_PERIOD_MS

/** Older versions put the name of the market before that of each part. */
const OLD_NAME = new RegExp(`^(${CRICKET_TEXTS['zh-CN'].MARKET_ITEM_PREFIX}|${CRICKET_TEXTS.en.MARKET_ITEM_PREFIX})\\s`)

/**
 * Offers in English are stale after a switch to Chinese, and so are those with a name of an older version. After a
 * switch to English, Chinese offers stay.
 */
const isStale = ({ part }: MarketItem, language: CricketLanguage) =>
  (language === 'zh-CN' && part.description === CRICKET_TEXTS.en.SMUGGLED_GOODS) || OLD_NAME.test(part.name)

/** Returns the same market until its period is over or an offer is stale, then a new one. */
export function refreshMarket(
  market: MarketState,
  language: CricketLanguage,
  now: number,
  random: Random,
): MarketState {
  // Neither is the case in a new game, nor in a closed market that an older version saved.
  const hasPeriod = market.isOpen || market.reasonKey !== ''
  const isCurrent = hasPeriod && !isMarketPeriodOver(market, now)
  if (isCurrent && !market.items.some((item) => isStale(item, language))) return market

  const nextRefresh = now + MARKET_PERIOD_MS
  if (random() < CLOSED_CHANCE) {
    const reasonKey = pickAtRandom(MARKET_CLOSE_REASONS, random)
    return { isOpen: false, reasonKey, nextRefresh, flashSale: NO_FLASH_SALE, items: [] }
  }
  const flashSale =
    random() < FLASH_SALE_CHANCE ? { active: true, ...pickAtRandom(FLASH_SALES, random) } : NO_FLASH_SALE
  const count = drawBetween(random, 3, 6)
  const items = Array.from({ length: count }, (_, index) => drawOffer({ index, flashSale, language, now, random }))
  return { isOpen: true, reasonKey: '', nextRefresh, flashSale, items }
}

type OfferInput = { index: number; flashSale: FlashSale; language: CricketLanguage; now: number; random: Random }

function drawOffer({ index, flashSale, language, now, random }: OfferInput): MarketItem {
  const tradeOnly = random() < TRADE_ONLY_CHANCE
  const rarity = toRarity(random())
  const type = pickAtRandom(CRICKET_SLOTS, random)
  const bonus = () => (random() > NO_BONUS_CHANCE ? drawBetween(random, 5, 24) : undefined)
  const part: CricketPart = {
    id: `m-part-${now}-${index}`,
    name: generatePartName(language, type, rarity, random),
    type,
    rarity,
    description: CRICKET_TEXTS[language].SMUGGLED_GOODS,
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
  const price = Math.floor(MARKET_BASE_PRICES[rarity] * (MIN_MARKUP + random() * EXTRA_MARKUP))
  if (!flashSale.active) return { ...offer, price }
  return { ...offer, price: Math.max(1, Math.floor(price * flashSale.multiplier)), originalPrice: price }
}

function toRarity(roll: number): PartRarity {
  if (roll > 0.9) return 'legendary'
  if (roll > 0.6) return 'epic'
  return roll > 0.3 ? 'rare' : 'common'
}

/** The shopkeeper lowers the price in 60 % of cases, keeps it in 30 % and raises it in 10 %. */
const NO_DISCOUNT_CHANCE = 0.4
const HIGHER_PRICE_CHANCE = 0.1
const RAISED_PRICE = 1.1
const MIN_DISCOUNT = 0.1
const EXTRA_DISCOUNT = 0.2

export type HaggleResult = { success: boolean; newPrice: number; message: string }

/** The shopkeeper's reply, and the new price of the offer, which can also rise or stay the same. */
export function haggle(item: MarketItem | undefined, language: CricketLanguage, random: Random): HaggleResult {
  // The market offers no haggling in these three cases, so their messages are not translated.
  if (!item) return { success: false, newPrice: 0, message: 'Item not found' }
  const { price } = item
  if (item.haggled) return { success: false, newPrice: price, message: 'Already haggled' }
  if (item.sold) return { success: false, newPrice: price, message: 'Sold out' }
  const texts = CRICKET_TEXTS[language]
  const mood = random()
  if (mood > NO_DISCOUNT_CHANCE) {
    const newPrice = Math.floor(price * (1 - (MIN_DISCOUNT + random() * EXTRA_DISCOUNT)))
    return { success: true, newPrice, message: interpolate(texts.HAGGLE_SUCCESS, { amount: price - newPrice }) }
  }
  if (mood < HIGHER_PRICE_CHANCE) {
    return { success: false, newPrice: Math.floor(price * RAISED_PRICE), message: texts.HAGGLE_CRITICAL_FAIL }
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
  const fail = (message: string): Purchase => ({ game, result: { success: false, message } })
  const item = game.marketState.items.find((offer) => offer.id === id)
  if (!item) return fail('Item not found')
  if (item.sold) return fail(texts.SOLD_OUT)

  const complete = (change: Partial<CricketGame>, parts: readonly CricketPart[], message: string): Purchase => ({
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
    if (game.credits < price) return fail(texts.INSUFFICIENT_FUNDS)
    return complete({ credits: game.credits - price }, game.myParts, 'Purchased!')
  }
  if (!tradeRequirement) return fail('Error')
  const tradedPart = findTradeItem(game.myParts, tradeRequirement)
  if (!tradedPart) return fail(texts.MISSING_TRADE_ITEM)
  return complete(
    {},
    game.myParts.filter((owned) => owned !== tradedPart),
    `Traded ${tradedPart.name} for ${part.name}!`,
  )
}

export const changeOffer = (market: MarketState, id: string, change: Partial<MarketItem>): MarketState => ({
  ...market,
  items: market.items.map((item) => (item.id === id ? { ...item, ...change } : item)),
})
