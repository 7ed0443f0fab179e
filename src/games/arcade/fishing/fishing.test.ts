/*
 * Checks the fishing game through its rules, its controller and its stored save, with chance and
 * time under control. The rules are called as plain functions on a save object, while the
 * controller tests go through `fishingSave` and the key-value store. A typical cast gets prepared
 * random numbers, enters a lake, casts and then moves the fake clock by `CAST_MS`, since the
 * result is there only after that time. Many expected names, prices and powers come from the real
 * catalogue, so a change there can fail a test here.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import * as keyValueStore from '@/platform/keyValueStore'
import { gameEventBus } from '@/services/games/eventBus'
import { FISHING_BAITS, FISHING_FISH, FISHING_GEAR, FISHING_LAKES, FISHING_RODS } from './fishingCatalogue'
import { toReadableColor } from './fishingColors'
import { CAST_MS, createFishingController } from './fishingController'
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

/**
 * The module is imported as a namespace so that a later test can replace `getUnreadableKeys` on it
 * with `vi.spyOn`.
 */
const { readText, resetStoreForTests, writeText } = keyValueStore

beforeEach(() => {
  // Without this, the coins, bait and catches of one test would carry over into the next.
  resetStoreForTests()
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
  // Stands here rather than at the end of the tests that spy, so that a failed test can't leave
  // `console.error` or the store mocked for the next one.
  vi.restoreAllMocks()
})

/**
 * Has no `id`, unlike a stored catch, so a test that puts one straight into `caughtFish` adds it.
 */
const newCatch = (name: string, price: number): NewCatch => ({
  name,
  price,
  rarity: 'common',
  basePrice: price,
  exp: 5,
})

/** The amounts of all coins that the game reports during the test. */
function recordCoins() {
  const amounts: number[] = []
  // `on` returns the function that ends the subscription, which is passed on to run after the
  // test. Otherwise the listener would go on recording the coins of later tests.
  onTestFinished(gameEventBus.on('coins:earned', ({ data }) => void amounts.push(data.amount)))
  // The same array keeps filling after the return, so tests call this before the cast and compare
  // it at the end.
  return amounts
}

/** Returns the given random numbers one after the other. A cast needs two or three. */
const draws = (...values: number[]) => {
  const remaining = [...values]
  // Gives `undefined` once the numbers have run out, so a test has to list as many as its cast
  // draws.
  return () => remaining.shift()!
}
/** Neither trash nor a strange item, then a bite, then the last species of the lake. */
const LAST_FISH = [0.5, 0, 0.99]

test('every fish lives in a lake', () => {
  // Works in both directions: a fish without a lake fails, and so does a lake with an unknown
  // fish. The sets allow one fish to live in several lakes.
  expect(new Set(FISHING_LAKES.flatMap(({ fish }) => fish))).toEqual(new Set(Object.keys(FISHING_FISH)))
})

test('a cast without a lake opens the log, which says what is missing', () => {
  const controller = createFishingController()
  // The log is open at first, so this closes it, and only the cast can be the reason that it shows
  // again.
  controller.toggleLog()
  expect(controller.read().showsLog).toBe(false)
  controller.castLine()
  expect(controller.read().showsLog).toBe(true)
  expect(fishingSave.read().messages[0]).toBe('⚠️ 请先在“水域”选一个湖')
})

test('going to a lake costs coins each time', () => {
  void changeFishingSave((save) => ({ ...save, level: 2 }))
  const controller = createFishingController()
  const [free, paid] = FISHING_LAKES
  for (const lake of [paid!, free!, paid!]) controller.enterLake(lake)
  // Of the 500 coins at the start 400 are left, 50 less for each of the two visits to the paid
  // lake. The free lake in between costs nothing.
  expect(fishingSave.read()).toMatchObject({ money: 400, currentLake: 'lake2' })
})

test('a cast uses up one worm, even if the button is tapped twice, and stores the fish that it catches', () => {
  const controller = createFishingController(draws(...LAST_FISH))
  controller.enterLake(FISHING_LAKES[0]!)
  controller.castLine()
  // Falls into the pending cast and must do nothing. A new save has ten worms, so nine have to be
  // left, not eight.
  controller.castLine()
  expect(fishingSave.read()).toMatchObject({ currentBait: 'bait1', inventory: { bait: { bait1: 9 } } })
  vi.advanceTimersByTime(CAST_MS)
  expect(controller.read().caught).toMatchObject({ name: '白鲢', price: 25, exp: 10 })
  expect(fishingSave.read().messages[0]).toBe('🎉 钓到了白鲢！可卖25金币')
  // Reads the store instead of `fishingSave`, to prove that the catch was also written.
  expect(JSON.parse(readText('fishingGameSave_v3')!)).toMatchObject({ exp: 10, caughtFish: [{ icon: 'silver_carp' }] })
})

test('a fish can be sold once, and its coins are reported when it is caught and when it is sold', () => {
  const coins = recordCoins()
  const controller = createFishingController(draws(...LAST_FISH))
  controller.enterLake(FISHING_LAKES[0]!)
  controller.castLine()
  vi.advanceTimersByTime(CAST_MS)
  controller.sellFishByName('白鲢')
  // Finds nothing left to sell, so it must add no coins, no event and no message: the newest
  // message is still that of the sale before.
  controller.sellAllFish()
  // A catch reports its 25 coins but doesn't add them to the money. That is why there are two
  // events, while 500 grows only to 525.
  expect(fishingSave.read()).toMatchObject({ money: 525, caughtFish: [] })
  expect(fishingSave.read().messages[0]).toBe('💰 卖出 白鲢×1，+25金币')
  expect(coins).toEqual([25, 25])
})

// The first number decides between trash (below 0.05), a strange item (below 0.1) and fishing. The worst rod and bait
// catch a fish if the second is below 0.37. The last number chooses the item or text.
test.each([
  ['trash, which is not stored', [0.049, 0], { missed: { message: '钓到了破旧的鞋子' } }, 0],
  ['a strange item', [0.099, 0.99], { caught: { name: '神秘的水晶', price: 13, exp: 5 } }, 1],
  ['nothing', [0.1, 0.37, 0.99], { missed: { title: '空军了', message: '水草缠绕' } }, 0],
])('a cast can bring %s, and then earns no coins', (_, numbers, view, storedCount) => {
  const coins = recordCoins()
  // The numbers lie at the limits. 0.049 is still trash and 0.099 still a strange item, while 0.1
  // already means fishing and 0.37 already means no fish, so the comparisons have to be strict.
  const controller = createFishingController(draws(...numbers))
  controller.enterLake(FISHING_LAKES[0]!)
  controller.castLine()
  vi.advanceTimersByTime(CAST_MS)
  expect(controller.read()).toMatchObject(view)
  // A strange item is stored like a fish although it reports no coins, so the two checks can't be
  // merged.
  expect(fishingSave.read().caughtFish).toHaveLength(storedCount)
  expect(coins).toEqual([])
})

test('closing the screen during a cast cancels it, but the bait is used up', () => {
  const controller = createFishingController(draws(...LAST_FISH))
  controller.enterLake(FISHING_LAKES[0]!)
  controller.castLine()
  // Comes before the clock moves. The numbers would bring a fish, so the empty storage shows that
  // the cast was really stopped.
  controller.close()
  vi.advanceTimersByTime(CAST_MS)
  expect(fishingSave.read()).toMatchObject({ caughtFish: [], inventory: { bait: { bait1: 9 } } })
})

test('uses up the selected bait first, then the strongest in stock, and ignores bait that no longer exists', () => {
  const save: FishingSave = { ...newFishingSave(), currentLake: 'lake1', currentBait: 'bait1' }
  const castWith = (bait: Record<string, number>) => prepareCast({ ...save, inventory: { ...save.inventory, bait } })
  expect(castWith({ bait1: 1, bait8: 1 })).toMatchObject({ bait: { id: 'bait1' } })
  // `bait1` is selected but has no pieces left, so the strongest in stock follows, which is
  // `bait8` and not `bait2`. The five pieces of `unknown` don't count.
  expect(castWith({ bait1: 0, bait2: 1, bait8: 1, unknown: 5 })).toMatchObject({ bait: { id: 'bait8' } })
  expect(castWith({ unknown: 5 })).toEqual({ problem: '⚠️ 饵料不足，请去购买' })
})

test('a cast uses the selected rod, and the hat if the user owns it', () => {
  const save: FishingSave = { ...newFishingSave(), currentLake: 'lake1', currentRod: 'rod10' }
  // The inventory holds only `rod1` here, so the result shows that `prepareCast` goes by
  // `currentRod`.
  expect(prepareCast(save)).toMatchObject({ rod: { id: 'rod10' }, hatBonus: 0 })
  expect(prepareCast({ ...save, inventory: { ...save.inventory, gear: ['hat1'] } })).toMatchObject({ hatBonus: 0.05 })
})

test('a stronger rod or bait raises the chance of a fish, and the hat by the percentage in the shop', () => {
  const tackle = { lake: FISHING_LAKES[0]!, rod: FISHING_RODS[0]!, bait: FISHING_BAITS[0]!, hatBonus: 0 }
  const chance = getFishChance(tackle)
  expect(getFishChance({ ...tackle, rod: FISHING_RODS[1]! })).toBeGreaterThan(chance)
  expect(getFishChance({ ...tackle, bait: FISHING_BAITS[1]! })).toBeGreaterThan(chance)
  const hat = FISHING_GEAR.find(({ type }) => type === 'hat')!
  const gain = getFishChance({ ...tackle, hatBonus: hat.effect }) - chance
  // Ties the effect in the rules to the text in the shop: a gain of 0.05 has to appear there as
  // `5%`. Rounding removes the remainder of the floating-point subtraction.
  expect(hat.description).toContain(`${Math.round(gain * 100)}%`)
})

// Of the 300 points, 100 lead to level 2 and 150 to level 3, which leaves 50. Messages are stored
// with the newest first, so level 3 comes before level 2.
test('a large gain of experience passes several levels, with a message for each', () => {
  // The first level takes 100 points, and the second 150.
  expect(gainFishingExp({ ...newFishingSave(), messages: [] }, 300)).toMatchObject({
    level: 3,
    exp: 50,
    messages: ['🎊 恭喜升级！当前等级: 3', '🎊 恭喜升级！当前等级: 2'],
  })
})

test('a full storage drops the cheapest fish, and of equal ones the oldest; a basket has room for more', () => {
  const expensive = Array.from({ length: 48 }, (_, index) => newCatch(`${index}`, 100))
  // The two cheap fish and the 48 expensive ones fill the storage to exactly 50, so nothing is
  // dropped until the next catch.
  const catches = [newCatch('older', 1), newCatch('newer', 1), ...expensive]
  const full = catches.reduce((save, caught, index) => storeCatch(save, caught, index), newFishingSave())
  expect(full.caughtFish).toHaveLength(50)
  const { caughtFish } = storeCatch(full, newCatch('last', 100), 50)
  expect(caughtFish).toHaveLength(50)
  // Both cheap fish cost 1, so only their age decides. As 50 remain, `older` is the only one that
  // was dropped.
  expect(caughtFish.map(({ name }) => name)).not.toContain('older')

  const withBasket = { ...full, inventory: { ...full.inventory, gear: ['basket1'] } }
  expect(storeCatch(withBasket, newCatch('last', 100), 50).caughtFish).toHaveLength(51)
})

test('worms are free only if the user has no bait, nothing to sell and too few coins', () => {
  // Meets all three conditions at once. Each of the later checks that expects a price of 5 breaks
  // just one of them.
  const save: FishingSave = {
    ...newFishingSave(),
    money: 4,
    inventory: { rods: ['rod1'], bait: { bait1: 0 }, gear: [] },
  }
  const priceOfWorms = (changes: Partial<FishingSave>) => getBaitsForSale({ ...save, ...changes })[0]!.price
  expect(priceOfWorms({})).toBe(0)
  expect(priceOfWorms({ money: 5 })).toBe(5)
  expect(priceOfWorms({ caughtFish: [{ ...newCatch('鲫鱼', 15), id: 1 }] })).toBe(5)
  expect(priceOfWorms({ inventory: { ...save.inventory, bait: { bait2: 1 } } })).toBe(5)
  // Passes on the offer from `getBaitsForSale`, whose price is 0. The catalogue's own entry costs
  // 5, more than the 4 coins here.
  const withFreeWorms = buyFishingItem(save, { kind: 'bait', item: getBaitsForSale(save)[0]! })
  expect(withFreeWorms).toMatchObject({ money: 4, inventory: { bait: { bait1: 10 } } })
})

test('buys ten pieces of bait and selects them, but only with enough coins', () => {
  const [worms] = FISHING_BAITS
  const save: FishingSave = { ...newFishingSave(), money: 5 }
  const after = buyFishingItem(save, { kind: 'bait', item: worms! })
  // Ten worms from the start and ten new ones make 20. The price equals the money, so spending the
  // last coin is allowed.
  expect(after).toMatchObject({ money: 0, currentBait: 'bait1', inventory: { bait: { bait1: 20 } } })
  // Compares the whole save: a refused purchase adds its message at the front and changes nothing
  // else.
  expect(buyFishingItem(after, { kind: 'bait', item: worms! })).toEqual({
    ...after,
    messages: ['💰 金币不足！', ...after.messages],
  })
})

test('a new rod is used at once, unless the user owns a stronger one', () => {
  const buy = (save: FishingSave, id: string) =>
    buyFishingItem(save, { kind: 'rod', item: FISHING_RODS.find((rod) => rod.id === id)! })
  const withSecond = buy(newFishingSave(), 'rod2')
  expect(withSecond).toMatchObject({ money: 300, currentRod: 'rod2', inventory: { rods: ['rod1', 'rod2'] } })
  // The fifth and sixth are equally strong, and the fourth is weaker.
  const rich = { ...withSecond, money: 10_000 }
  // `buy` serves as the reducer, so each purchase works on the save of the one before. `rod6`
  // replaces the equally strong `rod5`, but `rod4` is bought without being selected.
  expect(['rod5', 'rod6', 'rod4'].reduce(buy, rich)).toMatchObject({ currentRod: 'rod6' })
})

test('selects the strongest rod in a save that uses a weaker one', () => {
  // `rod10` is neither first nor last nor selected, so only a comparison of power can find it.
  const inventory = { rods: ['rod1', 'rod10', 'rod2'] }
  void writeText('fishingGameSave_v3', JSON.stringify({ currentRod: 'rod2', inventory }))
  expect(fishingSave.read()).toMatchObject({ currentRod: 'rod10', inventory })
})

test('migrates the save of an older version, and replaces only its invalid fields and catches', () => {
  // Each field is wrong in its own way. Text for the money gives the starting 500, an unknown lake
  // gives `null` and an unknown rod the first one, while 2.7 and `'4.9'` are cut to 2 and 4. The
  // unknown field `season` is kept.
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
  // Only the first of the three entries is a catch with a name, so it alone survives. Its missing
  // fields are filled in from the catalogue, but its own price of 12 stays, although the base
  // price is 15.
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
  // The migration writes under the new key and leaves the old entry as it was.
  expect(readText('fishingGameSave_v2')).toBe(older)
})

test('starts a new game if the save is not valid JSON, and logs the failure', () => {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
  void writeText('fishingGameSave_v3', '{"money":')
  createFishingController().open()
  expect(logged).toHaveBeenCalledWith('Failed to load fishing game save')
  expect(JSON.parse(readText('fishingGameSave_v3')!)).toMatchObject({ money: 500, messages: newFishingSave().messages })
})

test('opening the screen saves a new game, unless there is a save that could not be read', () => {
  // Stands for a save that exists but can't be read at the moment. Storing a new game would then
  // overwrite it, so opening has to write nothing.
  const unreadableKeys = vi.spyOn(keyValueStore, 'getUnreadableKeys').mockReturnValue(['fishingGameSave_v3'])
  const controller = createFishingController()
  controller.open()
  expect(readText('fishingGameSave_v3')).toBeUndefined()
  unreadableKeys.mockReturnValue([])
  // Uses the same controller again, so the check has to be repeated at each opening and not
  // remembered from the first.
  controller.open()
  expect(JSON.parse(readText('fishingGameSave_v3')!)).toMatchObject({
    money: 500,
    messages: ['🎮 欢迎来到欢乐钓鱼！初始金币：500，蚯蚓×10'],
  })
})

test.each([
  ['#1e3a8a', 'rgb(113 154 248)'],
  ['#4b5563', 'rgb(146 158 175)'],
  ['#f59e0b', 'rgb(245 158 11)'],
])('shows text of the colour %s as %s: brighter only if needed, in the same hue', (color, shown) => {
  // The last colour is simply 245, 158 and 11 in decimal, so it comes back unchanged, while the
  // two dark ones get brighter.
  expect(toReadableColor(color)).toBe(shown)
})
