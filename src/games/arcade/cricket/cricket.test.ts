import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import * as keyValueStore from '@/platform/keyValueStore'
import { mulberry32 } from '@/utils/random'
import { countDown, fightTurn, overclock, startBattle } from './cricketBattle'
import { buyOffer, haggle, MARKET_PERIOD_MS, refreshMarket } from './cricketMarket'
import {
  CRICKET_STORE_KEY,
  type CricketPart,
  type CricketSlot,
  type MarketItem,
  NO_FLASH_SALE,
  type PartRarity,
} from './cricketRecords'
import { applyExperience, calculateCricketStats, drawCatch, wouldBarCricket } from './cricketRules'
import {
  applyBattleReward,
  catchCricket,
  cyberCricketStore,
  ensureDefaultEnvironment,
  equipPart,
  getScanReport,
  getSelectedCricket,
  initMockData,
  selectCricket,
  spendAttributePoint,
  unequipPart,
} from './cricketStore'
import { CRICKET_TEXTS, type CricketTextKey } from './cricketTexts'

const { writeText } = keyValueStore
const game = () => cyberCricketStore.read()
const starter = () => getSelectedCricket(game())!
const setCredits = (credits: number) => cyberCricketStore.change((current) => ({ ...current, credits }))
/** A mock of `Math.random`: returns the given numbers one after the other, and then always the last. */
const draws = (...values: number[]) => {
  let next = 0
  return () => values[Math.min(next++, values.length - 1)]!
}

beforeEach(async () => {
  await writeText(CRICKET_STORE_KEY, '{}')
  ensureDefaultEnvironment()
  initMockData()
})

test('the texts have the same placeholders in both languages', () => {
  const placesOf = (text: string) => text.match(/\{\w+\}/g)?.sort() ?? []
  for (const key of Object.keys(CRICKET_TEXTS.en) as CricketTextKey[]) {
    expect(placesOf(CRICKET_TEXTS.en[key]), key).toEqual(placesOf(CRICKET_TEXTS['zh-CN'][key]))
  }
})

test('the first cricket exceeds both limits of the tournament until a part is removed', () => {
  expect(getScanReport()).toEqual({
    totalTflops: 140,
    totalLoad: 90,
    isPassed: false,
    errors: ['[警告] 算力溢出！当前: 140 > 上限: 120', '[警告] 机体超载！当前: 90 > 上限: 80'],
  })
  unequipPart('c-01', 'LEG')
  expect(getScanReport()).toEqual({ totalTflops: 90, totalLoad: 60, isPassed: true, errors: [] })
})

test('a cricket that reaches both limits exactly passes the scan', () => {
  // Without legs, 30 TFLOPS and 20 of load are missing.
  equipPart('c-01', { ...game().myParts[0]!, id: 'legs', type: 'LEG', tflops: 30, load: 20 })
  expect(getScanReport()).toMatchObject({ totalTflops: 120, totalLoad: 80, isPassed: true })
})

test('equipping a part takes it from the inventory, and returns the previous one to it', () => {
  const ownLegs = starter().equippedParts.LEG!
  const newLegs: CricketPart = { ...ownLegs, id: 'legs' }
  void cyberCricketStore.change((current) => ({ ...current, myParts: [newLegs] }))
  equipPart('c-01', newLegs)
  expect(starter().equippedParts.LEG).toEqual(newLegs)
  expect(game().myParts).toEqual([ownLegs])
})

test('experience carries over to the next level, and each new level gives two points', () => {
  // The first level takes 100, and the second 140.
  const after = (level: number, exp: number, xp: number) => {
    const { cricket, levelUps } = applyExperience({ ...starter(), level, exp }, xp)
    return [cricket.level, cricket.exp, cricket.attributePoints, levelUps]
  }
  expect(after(1, 80, 120)).toEqual([2, 100, 2, 1])
  expect(after(2, 139, 35)).toEqual([3, 34, 2, 1])
  expect(after(1, 0, 240)).toEqual([3, 0, 4, 2])
})

test('a battle rewards the selected cricket, and each of its points can be spent once', () => {
  expect(applyBattleReward('WIN')).toEqual({ xpGained: 120, creditsGained: 180, levelUps: 1 })
  expect([game().credits, starter().exp]).toEqual([1180, 20])
  // The new level has brought two points.
  expect((['HP', 'ATK', 'SPD'] as const).map((stat) => spendAttributePoint('c-01', stat))).toEqual([true, true, false])
  expect(starter()).toMatchObject({ baseHp: 112, baseAttack: 12, baseSpeed: 10, attributePoints: 0 })
})

// A point adds 8 TFLOPS or 6 of load. The limits are 120 and 80.
test.each([
  ['TFLOPS', { baseTflops: 112 }, false],
  ['TFLOPS', { baseTflops: 113 }, true],
  ['LOAD', { baseLoad: 75 }, true],
  ['HP', { baseTflops: 130, baseLoad: 90 }, false],
] as const)('whether a point for %s bars a cricket with %o from the tournament: %s', (stat, values, expected) => {
  expect(wouldBarCricket({ ...starter(), ...values }, stat, game().currentTournament!)).toBe(expected)
})

test('a scan costs credits even if it finds nothing, and is rejected if there are too few', () => {
  void setCredits(200)
  // A scan finds a cricket if this number is at most 0.78.
  expect(catchCricket(200, draws(0.79))).toEqual({ success: false, error: '捕捉失败，信号丢失。' })
  expect(game().credits).toBe(0)
  void setCredits(199)
  expect(catchCricket(200)).toEqual({ success: false, error: '信用点不足！需要 200' })
  expect(game().credits).toBe(199)
})

test('78 % of scans find a cricket; of these, 20 % are strong, and 11 % have strong parts', () => {
  const random = mulberry32(3)
  const scans = 20_000
  const caught = Array.from({ length: scans }, () => drawCatch('en', Date.now(), random)).filter((cricket) => !!cricket)
  const strong = caught.filter(({ level }) => level === 2)
  const partsOf = ({ equippedParts }: (typeof caught)[0]) => Object.values(equippedParts).filter((part) => !!part)
  const isStrongPart = ({ rarity }: CricketPart) => rarity === 'epic' || rarity === 'legendary'
  const augmented = strong.filter((cricket) => partsOf(cricket).some(isStrongPart))
  expect(caught.length / scans).toBeCloseTo(0.78, 2)
  expect(strong.length / caught.length).toBeCloseTo(0.2, 2)
  expect(augmented.length / caught.length).toBeCloseTo(0.11, 2)
})

test('the ids of a caught cricket and its parts contain the last digits of the time and a random number', () => {
  // This random number gives a strong cricket with one part.
  const { id, equippedParts } = drawCatch('en', 1_700_000_012_345, () => 0.1)!
  expect(id).toBe('c-12345-9')
  expect(equippedParts).toMatchObject({ JAW: { id: 'caught-part-12345-9-JAW' }, LEG: null, CORE: null, SHELL: null })
})

test('drops only the invalid fields and crickets of a save, and selects the first cricket if none is', async () => {
  // Older versions had no attribute points.
  const { attributePoints: _, ...older } = starter()
  const stored = { language: 'fr', credits: 'many', selectedCricketId: 'gone', myCrickets: [{ id: 'invalid' }, older] }
  await writeText(CRICKET_STORE_KEY, JSON.stringify(stored))
  ensureDefaultEnvironment()
  initMockData()
  expect(game()).toMatchObject({ language: 'zh-CN', credits: 1000, selectedCricketId: 'c-01' })
  expect(game().myCrickets).toEqual([{ ...older, attributePoints: 0 }])
})

test('the scan fails if no cricket is selected', () => {
  selectCricket('nobody')
  expect(getScanReport().errors).toEqual(['系统未就绪：缺少目标或赛事数据'])
})

test('opening the game saves no new one over a save that could not be read', async () => {
  onTestFinished(() => void vi.restoreAllMocks())
  await keyValueStore.removeText(CRICKET_STORE_KEY)
  vi.spyOn(keyValueStore, 'getUnreadableKeys').mockReturnValue([CRICKET_STORE_KEY])
  const save = vi.spyOn(keyValueStore, 'writeText')
  ensureDefaultEnvironment()
  initMockData()
  expect(starter().id).toBe('c-01')
  expect(save).not.toHaveBeenCalled()
})

describe('the black market', () => {
  const now = 1_700_000_000_000
  const createPart = (id: string, rarity: PartRarity, type: CricketSlot = 'SHELL'): CricketPart => ({
    id,
    rarity,
    type,
    name: id,
    description: '',
    tflops: 1,
    load: 1,
  })
  const offer: MarketItem = { id: 'market-0', part: createPart('new', 'epic'), price: 120, haggled: false, sold: false }
  const openMarket = (...items: MarketItem[]) => ({
    isOpen: true,
    reasonKey: '',
    nextRefresh: now + 1000,
    flashSale: NO_FLASH_SALE,
    items,
  })
  const withOffer = (item: MarketItem, change: { credits?: number; myParts?: CricketPart[] } = {}) => ({
    ...game(),
    ...change,
    marketState: openMarket(item),
  })

  test.each([
    ['continues while it runs', openMarket(offer), false],
    ['is replaced at its end', { ...openMarket(offer), nextRefresh: now }, true],
    [
      'is replaced if it began while the phone’s date was wrong',
      { ...openMarket(offer), nextRefresh: now + MARKET_PERIOD_MS + 1 },
      true,
    ],
    ['is replaced if it is closed without a reason', { ...openMarket(), isOpen: false }, true],
    [
      'is replaced if its offers are in English, but the game in Chinese',
      openMarket({ ...offer, part: { ...offer.part, description: 'Smuggled goods.' } }),
      true,
    ],
  ])('a market period %s', (_, market, isReplaced) => {
    expect(refreshMarket(market, 'zh-CN', now, mulberry32(1)) !== market).toBe(isReplaced)
  })

  test('four of five markets are open, with three to six offers at prices that depend on rarity and sales', () => {
    const random = mulberry32(3)
    // Each base price times 1.2 up to 2.
    const limits = { common: [120, 199], rare: [360, 599], epic: [960, 1599], legendary: [2400, 3999] }
    const market = openMarket()
    const periods = Array.from({ length: 2000 }, () => refreshMarket(market, 'en', market.nextRefresh, random))
    const trading = periods.filter(({ isOpen }) => isOpen)
    expect(trading.length / periods.length).toBeCloseTo(0.8, 1)
    for (const { items, flashSale } of trading) {
      expect(items.length).toBeGreaterThanOrEqual(3)
      expect(items.length).toBeLessThanOrEqual(6)
      for (const { price, originalPrice, part, tradeRequirement } of items) {
        // An offer without a price asks for a part instead.
        expect(price === 0).toBe(tradeRequirement !== undefined)
        if (price === 0) continue
        const full = originalPrice ?? price
        expect(full).toBeGreaterThanOrEqual(limits[part.rarity][0]!)
        expect(full).toBeLessThanOrEqual(limits[part.rarity][1]!)
        expect(price).toBe(Math.floor(full * flashSale.multiplier))
      }
    }
  })

  // The first number decides the result: a higher price below 0.1, a discount above 0.4. The second is its size.
  test.each([
    ['the highest discount', 120, [0.5, 0.9999], { success: true, newPrice: 84 }],
    ['no discount', 120, [0.4], { success: false, newPrice: 120 }],
    ['a higher price', 199, [0.05], { success: false, newPrice: 218 }],
  ])('haggling can result in %s', (_, price, chances, result) => {
    expect(haggle({ ...offer, price }, 'zh-CN', draws(...chances))).toMatchObject(result)
  })

  test('an offer can be bought with the last credit, and only once', () => {
    const { game: after, result } = buyOffer(withOffer(offer, { credits: 120 }), 'market-0')
    expect([result.success, after.credits, after.myParts.at(-1)?.id]).toEqual([true, 0, 'new'])
    expect(buyOffer(after, 'market-0').result.message).toBe('已售罄')
    const poor = withOffer(offer, { credits: 119 })
    expect(buyOffer(poor, 'market-0')).toEqual({ game: poor, result: { success: false, message: '余额不足！' } })
  })

  test('a trade takes the first part that is good enough', () => {
    const asking: MarketItem = { ...offer, price: 0, tradeRequirement: { type: 'SHELL', rarity: 'rare' } }
    const unsuitable = [createPart('poor', 'common'), createPart('jaw', 'epic', 'JAW')]
    const myParts = [...unsuitable, createPart('good', 'epic'), createPart('fair', 'rare')]
    const { game: after, result } = buyOffer(withOffer(asking, { myParts }), 'market-0')
    expect(result.message).toBe('Traded good for new!')
    expect(after.myParts.map(({ id }) => id)).toEqual(['poor', 'jaw', 'fair', 'new'])
    expect(buyOffer(withOffer(asking, { myParts: unsuitable }), 'market-0').result.success).toBe(false)
  })
})

// Each tap adds 5 % of voltage. Above 80 %, the attack is stronger, and above 100 % weaker.
test.each([
  ['LEG', 16, { outcome: 'WIN', turn: 5, hp: 32 }],
  ['LEG', 17, { outcome: 'WIN', turn: 4, hp: 49 }],
  ['LEG', 30, { outcome: 'LOSS', turn: 6, hp: 0, voltage: 120 }],
  ['JAW', 0, { outcome: 'WIN', turn: 20, hp: 24 }],
] as const)('the battle of a cricket without %s, after %i taps to overclock it, ends as %o', (slot, taps, end) => {
  unequipPart('c-01', slot)
  expect(runBattle(taps)).toMatchObject({ phase: 'END', ...end })
})

test('the name of the enemy contains the tier and a random number', () => {
  expect(startBattle(calculateCricketStats(starter()), 'K', 'en', draws(0.99)).enemy.name).toBe('Rogue AI-K08')
})

test('the log of a battle has the last five attacks, the newest first', () => {
  const { log, turn } = runBattle()
  expect(log).toHaveLength(5)
  expect(log[0]!.text).toContain(`[TURN ${turn}]`)
})

/** Runs a battle of the selected cricket to its end, after overclocking it with this many taps. */
function runBattle(taps = 0) {
  const stats = calculateCricketStats(starter())
  let battle = startBattle(stats, 'K', 'en', Math.random)
  for (let tap = 0; tap < taps; tap++) battle = overclock(battle)
  while (battle.phase === 'PREP') battle = countDown(battle)
  while (!battle.outcome) battle = fightTurn(battle, stats, 'en')
  return battle
}
