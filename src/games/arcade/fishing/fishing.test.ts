import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as keyValueStore from '@/platform/keyValueStore'
import { gameEventBus } from '@/services/games/eventBus'
import {
  FISHING_BAITS,
  FISHING_FISH,
  FISHING_GEAR,
  FISHING_LAKES,
  FISHING_RODS,
  FISHING_STRANGE_ITEMS,
  FISHING_TRASH,
} from './fishingCatalogue'
import { toReadableColor } from './fishingColors'
import { createFishingController } from './fishingController'
import {
  buyFishingItem,
  type FishingSave,
  gainFishingExp,
  getBaitsForSale,
  getFishChance,
  type NewCatch,
  newFishingSave,
  prepareCast,
  storeCatch,
} from './fishingRules'
import { changeFishingSave, fishingSave } from './fishingSave'

const { readText, resetStoreForTests, writeText } = keyValueStore

beforeEach(() => {
  resetStoreForTests()
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const caught = (name: string, price: number): NewCatch => ({ name, price, rarity: 'common', basePrice: price, exp: 5 })

test('all descriptions have a suitable length, and every fish lives in a lake', () => {
  const lengths = (rows: readonly { description: string }[]) => rows.map(({ description }) => description.length)
  for (const [rows, shortest, longest] of [
    [FISHING_LAKES, 14, 23],
    [FISHING_TRASH, 5, 8],
    [FISHING_STRANGE_ITEMS, 8, 10],
  ] as const) {
    expect(Math.min(...lengths(rows))).toBeGreaterThanOrEqual(shortest)
    expect(Math.max(...lengths(rows))).toBeLessThanOrEqual(longest)
  }
  expect(new Set(FISHING_LAKES.flatMap(({ fish }) => fish))).toEqual(new Set(Object.keys(FISHING_FISH)))
})

test('a first game: a cast needs a lake and uses up a worm; a caught fish is stored, and can be sold', () => {
  const coins: number[] = []
  const unsubscribe = gameEventBus.on('coins:earned', ({ data }) => void coins.push(data.amount))
  // The random numbers: neither trash nor a strange item, a bite, and the last species of the lake.
  const draws = [0.5, 0, 0.99]
  const controller = createFishingController(() => draws.shift()!)
  controller.open()
  controller.toggleLog()
  controller.castLine()
  expect(controller.read().showsLog).toBe(true)
  expect(fishingSave.read().messages).toEqual(['⚠️ 请先在“水域”选一个湖', '🎮 欢迎来到欢乐钓鱼！初始金币：500，蚯蚓×10'])
  void changeFishingSave((save) => ({ ...save, level: 2 }))
  controller.enterLake(FISHING_LAKES[1]!)
  controller.castLine()
  controller.castLine()
  expect(fishingSave.read()).toMatchObject({ money: 450, currentBait: 'bait1', inventory: { bait: { bait1: 9 } } })
  vi.advanceTimersByTime(1500)
  expect(controller.read().caught).toMatchObject({ name: '大口黑鲈', price: 97, exp: 25 })
  expect(fishingSave.read().messages[0]).toBe('🎉 钓到了大口黑鲈！可卖97金币')
  expect(JSON.parse(readText('fishingGameSave_v3')!)).toMatchObject({ exp: 25, caughtFish: [{ icon: 'bass' }] })
  controller.sellFishByName('大口黑鲈')
  controller.sellAllFish()
  unsubscribe()
  expect(fishingSave.read()).toMatchObject({ money: 547, caughtFish: [] })
  expect(fishingSave.read().messages[0]).toBe('💰 卖出 大口黑鲈×1，+97金币')
  expect(coins).toEqual([97, 97])
})

test.each([
  ['trash, which is not stored', [0.049, 0], { missed: { message: '钓到了破旧的鞋子' } }, 0],
  ['a strange item', [0.099, 0.99], { caught: { name: '神秘的水晶', price: 13, exp: 5 } }, 1],
  ['nothing', [0.1, 0.37, 0.99], { missed: { title: '空军了', message: '水草缠绕' } }, 0],
])('a cast can bring %s, and then earns no coins', (_, draws, shown, stored) => {
  const onCoins = vi.fn()
  const unsubscribe = gameEventBus.on('coins:earned', onCoins)
  const controller = createFishingController(() => draws.shift()!)
  controller.enterLake(FISHING_LAKES[0]!)
  controller.castLine()
  vi.advanceTimersByTime(1500)
  unsubscribe()
  expect(controller.read()).toMatchObject(shown)
  expect(fishingSave.read().caughtFish).toHaveLength(stored)
  expect(onCoins).not.toHaveBeenCalled()
})

test('closing the screen during a cast cancels it, but the bait is used up', () => {
  const controller = createFishingController(() => 0.06)
  controller.enterLake(FISHING_LAKES[0]!)
  controller.castLine()
  controller.close()
  vi.advanceTimersByTime(5000)
  expect(fishingSave.read()).toMatchObject({ caughtFish: [], inventory: { bait: { bait1: 9 } } })
})

test('uses up the selected bait first, then the strongest in stock', () => {
  const save: FishingSave = { ...newFishingSave(), currentLake: 'lake1', currentRod: 'rod10', currentBait: 'bait1' }
  const castWith = (bait: Record<string, number>) =>
    prepareCast({ ...save, inventory: { rods: [], bait, gear: ['hat1'] } })
  expect(castWith({ bait1: 1, bait8: 1 })).toMatchObject({ bait: { id: 'bait1' } })
  const best = castWith({ bait1: 0, bait2: 1, bait8: 1, unknown: 5 })
  expect(best).toMatchObject({ rod: { id: 'rod10' }, bait: { id: 'bait8' }, hasHat: true })
  expect(castWith({ unknown: 5 })).toEqual({ problem: '⚠️ 饵料不足，请去购买' })
})

test('a stronger rod or bait raises the chance of a fish, and the hat by the percentage in the shop', () => {
  const tackle = { lake: FISHING_LAKES[0]!, rod: FISHING_RODS[0]!, bait: FISHING_BAITS[0]!, hasHat: false }
  const chance = getFishChance(tackle)
  expect(getFishChance({ ...tackle, rod: FISHING_RODS[1]! })).toBeGreaterThan(chance)
  expect(getFishChance({ ...tackle, bait: FISHING_BAITS[1]! })).toBeGreaterThan(chance)
  const gain = getFishChance({ ...tackle, hasHat: true }) - chance
  expect(FISHING_GEAR.find(({ id }) => id === 'hat1')?.description).toContain(`${Math.round(gain * 100)}%`)
})

test('a large gain of experience passes several levels, with a message for each', () => {
  expect(gainFishingExp({ ...newFishingSave(), messages: [] }, 300)).toMatchObject({
    level: 3,
    exp: 50,
    messages: ['🎊 恭喜升级！当前等级: 3', '🎊 恭喜升级！当前等级: 2'],
  })
})

test('a full storage drops the cheapest fish, and of equal ones the oldest', () => {
  let save = newFishingSave()
  for (let id = 1; id <= 51; id++) save = storeCatch(save, caught(`${id}`, id === 30 || id === 40 ? 1 : 100 - id), id)
  expect(save.caughtFish).toHaveLength(50)
  expect(save.caughtFish.slice(0, 2)).toMatchObject([{ name: '40' }, { name: '51' }])
  save = storeCatch({ ...save, inventory: { ...save.inventory, gear: ['basket1'] } }, caught('new', 0), 52)
  expect(save.caughtFish.at(-1)).toMatchObject({ name: 'new' })
})

test('worms are free only if the user has no bait, nothing to sell and too few coins', () => {
  const save: FishingSave = {
    ...newFishingSave(),
    money: 4,
    inventory: { rods: ['rod1'], bait: { bait1: 0 }, gear: [] },
  }
  const priceOfWorms = (changes: Partial<FishingSave>) => getBaitsForSale({ ...save, ...changes })[0]!.price
  expect(priceOfWorms({})).toBe(0)
  expect(priceOfWorms({ money: 5 })).toBe(5)
  expect(priceOfWorms({ caughtFish: [{ ...caught('鲫鱼', 15), id: 1 }] })).toBe(5)
  expect(priceOfWorms({ inventory: { ...save.inventory, bait: { bait2: 1 } } })).toBe(5)
  const withFreeWorms = buyFishingItem(save, { kind: 'bait', item: getBaitsForSale(save)[0]! })
  expect(withFreeWorms).toMatchObject({ money: 4, currentBait: 'bait1', inventory: { bait: { bait1: 10 } } })
  expect(buyFishingItem(save, { kind: 'bait', item: FISHING_BAITS[0]! })).toMatchObject({
    money: 4,
    messages: ['💰 金币不足！', save.messages[0]],
  })
})

test('a new rod is used at once, unless the user owns a stronger one', () => {
  const buy = (save: FishingSave, index: number) => buyFishingItem(save, { kind: 'rod', item: FISHING_RODS[index]! })
  const second = buy(newFishingSave(), 1)
  expect(second).toMatchObject({ money: 300, currentRod: 'rod2', inventory: { rods: ['rod1', 'rod2'] } })
  const rich = { ...second, money: 10_000 }
  expect([4, 5, 3].reduce(buy, rich)).toMatchObject({ currentRod: 'rod6' })
})

test('selects the strongest rod in a save that uses a weaker one', () => {
  const inventory = { rods: ['rod1', 'rod10', 'rod2'] }
  void writeText('fishingGameSave_v3', JSON.stringify({ currentRod: 'rod2', inventory }))
  expect(fishingSave.read()).toMatchObject({ currentRod: 'rod10', inventory })
})

test('migrates the save of an older version, and replaces only its invalid fields with defaults', () => {
  const older = JSON.stringify({
    money: 'many',
    level: 2.7,
    currentLake: 'lake99',
    currentRod: 'rod99',
    inventory: { bait: { bait2: '4.9' } },
    caughtFish: [{ name: '鲫鱼', price: 12 }, null, { price: 3 }],
    messages: Array.from({ length: 12 }, (_, index) => `${index}`),
    season: 'spring',
  })
  void writeText('fishingGameSave_v2', older)
  createFishingController().open()
  const saved = JSON.parse(readText('fishingGameSave_v3')!)
  expect(saved).toMatchObject({
    money: 500,
    level: 2,
    exp: 0,
    currentLake: null,
    currentRod: 'rod1',
    inventory: { rods: ['rod1'], bait: { bait2: 4 }, gear: [] },
    caughtFish: [{ name: '鲫鱼', icon: 'crucian', rarity: 'common', basePrice: 15, exp: 5, price: 12 }],
    season: 'spring',
  })
  expect(saved.messages).toHaveLength(10)
  expect(readText('fishingGameSave_v2')).toBe(older)
})

test('starts a new game if the save is unreadable', () => {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
  void writeText('fishingGameSave_v3', '{"money":')
  createFishingController().open()
  expect(logged).toHaveBeenCalledWith('Failed to load fishing game save')
  expect(JSON.parse(readText('fishingGameSave_v3')!)).toMatchObject({ money: 500, messages: newFishingSave().messages })
  logged.mockRestore()
})

test('opening the screen saves a new game, unless there is a save that could not be read', () => {
  const unreadableKeys = vi.spyOn(keyValueStore, 'getUnreadableKeys').mockReturnValue(['fishingGameSave_v3'])
  const controller = createFishingController()
  controller.open()
  expect(readText('fishingGameSave_v3')).toBeUndefined()
  unreadableKeys.mockReturnValue([])
  controller.open()
  expect(readText('fishingGameSave_v3')).toContain('"money":500')
})

test.each([
  ['#1e3a8a', 'rgb(113 154 248)'],
  ['#4b5563', 'rgb(146 158 175)'],
  ['#f59e0b', 'rgb(245 158 11)'],
])('shows text of the colour %s as %s: brighter only if needed, in the same hue', (color, shown) => {
  expect(toReadableColor(color)).toBe(shown)
})
