/** The rules of the fishing game: pure functions that return a new save. Random numbers and the time are arguments. */

import { sum } from '@/utils/numbers'
import { pickAtRandom } from '@/utils/random'
import {
  type CatchRarity,
  FISHING_BAITS,
  FISHING_FISH,
  FISHING_GEAR,
  FISHING_LAKES,
  FISHING_RODS,
  FISHING_STRANGE_ITEMS,
  FISHING_TRASH,
  type FishingBait,
  type FishingGear,
  type FishingLake,
  type FishingRod,
  type FishRarity,
  findRow,
} from './fishingCatalogue'

export type FishingCatch = {
  /** When it was stored. */
  id: number
  name: string
  rarity: CatchRarity
  basePrice: number
  /** The selling price, fixed when it is caught. */
  price: number
  exp: number
  /** Fish have an icon, other finds an emoji. */
  icon?: string
  emoji?: string
  description?: string
}
export type NewCatch = Omit<FishingCatch, 'id'>

export type FishingInventory = { rods: string[]; bait: Record<string, number>; gear: string[] }

export type FishingSave = {
  money: number
  level: number
  /** Experience gained since the last level. */
  exp: number
  currentLake: string | null
  currentRod: string
  currentBait: string | null
  inventory: FishingInventory
  caughtFish: FishingCatch[]
  /** The newest first. */
  messages: string[]
}

export const MAX_FISHING_MESSAGES = 10

export const STARTING_MONEY = 500
const STARTING_WORMS = 10

export const newInventory = (): FishingInventory => ({ rods: ['rod1'], bait: { bait1: STARTING_WORMS }, gear: [] })

export const newFishingSave = (): FishingSave => ({
  money: STARTING_MONEY,
  level: 1,
  exp: 0,
  currentLake: null,
  currentRod: 'rod1',
  currentBait: null,
  inventory: newInventory(),
  caughtFish: [],
  messages: [`🎮 欢迎来到欢乐钓鱼！初始金币：${STARTING_MONEY}，蚯蚓×${STARTING_WORMS}`],
})

export const addFishingMessage = (save: FishingSave, text: string): FishingSave => ({
  ...save,
  messages: [text, ...save.messages].slice(0, MAX_FISHING_MESSAGES),
})

/** The experience that it takes to pass a level. */
export const fishingExpForLevel = (level: number) => Math.floor(100 * 1.5 ** (level - 1))

export function gainFishingExp(save: FishingSave, amount: number): FishingSave {
  let next = { ...save, exp: save.exp + amount }
  while (next.exp >= fishingExpForLevel(next.level)) {
    const exp = next.exp - fishingExpForLevel(next.level)
    const level = next.level + 1
    next = addFishingMessage({ ...next, level, exp }, `🎊 恭喜升级！当前等级: ${level}`)
  }
  return next
}

/** The effect of the user's gear of this type; 0 if they own none. */
const getGearEffect = ({ inventory }: FishingSave, type: FishingGear['type']) =>
  FISHING_GEAR.find((gear) => gear.type === type && inventory.gear.includes(gear.id))?.effect ?? 0

/** How many catches can be stored without a basket. */
const STORAGE_CAP = 50

/**
 * Stores a catch. If the storage is full, sorts it by price and drops the cheapest one, which may be the new one. The
 * others stay in this order.
 */
export function storeCatch(save: FishingSave, caught: NewCatch, now: number): FishingSave {
  const caughtFish = [...save.caughtFish, { ...caught, id: now }]
  const cap = STORAGE_CAP + getGearEffect(save, 'basket')
  if (caughtFish.length <= cap) return { ...save, caughtFish }
  const [, ...remaining] = caughtFish.sort((a, b) => a.price - b.price)
  return addFishingMessage({ ...save, caughtFish: remaining }, '⚠️ 背包已满，放生了最便宜的鱼')
}

const getRodPower = (id: string) => findRow(FISHING_RODS, id)?.power ?? 0

/** The strongest of the owned rods; of equally strong ones, the last. */
export const chooseRod = (owned: readonly string[]) =>
  owned.reduce((best, id) => (getRodPower(id) >= getRodPower(best) ? id : best))

export type Cast = { lake: FishingLake; rod: FishingRod; bait: FishingBait; hatBonus: number }

export const countBait = ({ inventory }: FishingSave, id: string) => inventory.bait[id] ?? 0

/** The selected bait; if that is used up, the strongest in stock. */
function chooseBait(save: FishingSave): FishingBait | undefined {
  const inStock = FISHING_BAITS.filter(({ id }) => countBait(save, id) > 0)
  return findRow(inStock, save.currentBait) ?? inStock.toSorted((a, b) => b.power - a.power)[0]
}

/** Returns the lake and equipment for a cast, or a message that says what is missing. */
export function prepareCast(save: FishingSave): Cast | { problem: string } {
  const lake = findRow(FISHING_LAKES, save.currentLake)
  if (!lake) return { problem: '⚠️ 请先在“水域”选一个湖' }
  const rod = findRow(FISHING_RODS, save.currentRod)
  if (!rod) return { problem: '⚠️ 请先装备钓竿' }
  const bait = chooseBait(save)
  if (!bait) return { problem: '⚠️ 饵料不足，请去购买' }
  return { lake, rod, bait, hatBonus: getGearEffect(save, 'hat') }
}

const withBaitCount = ({ inventory }: FishingSave, id: string, count: number): FishingInventory => ({
  ...inventory,
  bait: { ...inventory.bait, [id]: count },
})

export const spendBait = (save: FishingSave, { id }: FishingBait): FishingSave => ({
  ...save,
  currentBait: id,
  inventory: withBaitCount(save, id, Math.max(0, countBait(save, id) - 1)),
})

export type FishingMiss = { emoji: string; title: string; message: string }
type CastResult = { message: string } & ({ caught: NewCatch; missed?: never } | { missed: FishingMiss; caught?: never })

const TRASH_CHANCE = 0.05
const STRANGE_CHANCE = 0.05
const STRANGE_PRICE_SHARE = 0.65
const STRANGE_EXP = 5
const FISH_RARITY_PRICE_MULTIPLIERS: Readonly<Record<FishRarity, number>> = {
  common: 1,
  rare: 1.5,
  ultra_rare: 2,
  epic: 2.5,
  legendary: 4,
}
const ESCAPES = ['鱼儿逃跑了', '起风了', '没咬钩', '水草缠绕']

const BASE_FISH_CHANCE = 0.3
/** Added to the chance by a rod or a bait with a power of 100. */
const ROD_BONUS = 0.4
const BAIT_BONUS = 0.3

/** The chance of a fish, if the cast brings neither trash nor a strange item. Can exceed 1. */
export const getFishChance = ({ rod, bait, hatBonus }: Cast) =>
  BASE_FISH_CHANCE + (ROD_BONUS * rod.power) / 100 + (BAIT_BONUS * bait.power) / 100 + hatBonus

export function drawCast(cast: Cast, random: () => number): CastResult {
  const pick = <T>(list: readonly T[]) => pickAtRandom(list, random)
  const roll = random()
  if (roll < TRASH_CHANCE) {
    const { name, emoji } = pick(FISHING_TRASH)
    return { message: `😞 钓到了${name}`, missed: { emoji, title: '哎呀...', message: `钓到了${name}` } }
  }
  if (roll < TRASH_CHANCE + STRANGE_CHANCE) {
    const { id: _, ...item } = pick(FISHING_STRANGE_ITEMS)
    const price = Math.floor(item.basePrice * STRANGE_PRICE_SHARE)
    return {
      message: `🎯 钓到了${item.name}！可卖${price}金币`,
      caught: { ...item, rarity: 'strange', price, exp: STRANGE_EXP },
    }
  }
  if (random() < getFishChance(cast)) {
    const fish = FISHING_FISH[pick(cast.lake.fish)]
    const price = Math.floor(fish.basePrice * FISH_RARITY_PRICE_MULTIPLIERS[fish.rarity])
    return { message: `🎉 钓到了${fish.name}！可卖${price}金币`, caught: { ...fish, price } }
  }
  return { message: '💨 鱼儿逃跑了...', missed: { emoji: '💨', title: '空军了', message: pick(ESCAPES) } }
}

export function landCast(save: FishingSave, { message, caught }: CastResult, now: number): FishingSave {
  const next = addFishingMessage(save, message)
  return caught ? gainFishingExp(storeCatch(next, caught, now), caught.exp) : next
}

/** Returns `save` itself if the lake is locked, or if the user is already there. */
export function enterLake(save: FishingSave, { id, name, cost, levelReq }: FishingLake): FishingSave {
  if (save.level < levelReq || save.currentLake === id) return save
  if (save.money < cost) return addFishingMessage(save, `💰 金币不足！进入 ${name} 需要 ${cost} 金币`)
  const moved = { ...save, money: save.money - cost, currentLake: id }
  return addFishingMessage(moved, cost > 0 ? `🚣 已到达 ${name}，花费 ${cost} 金币` : `🚣 已到达 ${name}`)
}

const BAITS_PER_PACK = 10

export type FishingPurchase =
  { kind: 'rod'; item: FishingRod } | { kind: 'bait'; item: FishingBait } | { kind: 'gear'; item: FishingGear }

export function buyFishingItem(save: FishingSave, purchase: FishingPurchase): FishingSave {
  const { name, price } = purchase.item
  if (save.money < price) return addFishingMessage(save, '💰 金币不足！')
  return addFishingMessage({ ...addItem(save, purchase), money: save.money - price }, `✅ 购买了 ${name}`)
}

/** Adds a bought item to the inventory. Selects bait at once, and a rod if it is the strongest. */
function addItem(save: FishingSave, { kind, item: { id } }: FishingPurchase): FishingSave {
  const { inventory, currentRod } = save
  switch (kind) {
    case 'rod': {
      const rods = [...inventory.rods, id]
      // Includes the current rod, which is missing from the inventory in some saves of older versions.
      return { ...save, currentRod: chooseRod([...inventory.rods, currentRod, id]), inventory: { ...inventory, rods } }
    }
    case 'bait':
      return { ...save, currentBait: id, inventory: withBaitCount(save, id, countBait(save, id) + BAITS_PER_PACK) }
    case 'gear':
      return { ...save, inventory: { ...inventory, gear: [...inventory.gear, id] } }
  }
}

const sumPrices = (catches: readonly FishingCatch[]) => sum(catches.map(({ price }) => price))

/** Worms are free if the user has no bait, nothing to sell and too few coins for them. */
export function getBaitsForSale(save: FishingSave): readonly FishingBait[] {
  const [worms, ...others] = FISHING_BAITS as [FishingBait, ...FishingBait[]]
  const isStranded = !chooseBait(save) && sumPrices(save.caughtFish) === 0 && save.money < worms.price
  return isStranded ? [{ ...worms, price: 0 }, ...others] : FISHING_BAITS
}

export function sellFishByName(save: FishingSave, name: string): FishingSave {
  const sold = save.caughtFish.filter((caught) => caught.name === name)
  const caughtFish = save.caughtFish.filter((caught) => caught.name !== name)
  const earned = sumPrices(sold)
  return addFishingMessage(
    { ...save, money: save.money + earned, caughtFish },
    `💰 卖出 ${name}×${sold.length}，+${earned}金币`,
  )
}

export function sellAllFish(save: FishingSave): FishingSave {
  const earned = sumPrices(save.caughtFish)
  if (earned === 0) return save
  return addFishingMessage({ ...save, money: save.money + earned, caughtFish: [] }, `💰 全部卖出，+${earned}金币`)
}

type FishingGroup = FishingCatch & { count: number; totalPrice: number }

/** Groups the catches by name, in the order in which the names first occur. */
export const groupCatches = (catches: readonly FishingCatch[]): FishingGroup[] =>
  [...new Set(catches.map(({ name }) => name))].map((name) => {
    const group = catches.filter((caught) => caught.name === name)
    return { ...group[0]!, count: group.length, totalPrice: sumPrices(group) }
  })
