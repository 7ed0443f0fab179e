import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as keyValueStore from '@/platform/keyValueStore'
import { sum } from '@/utils/numbers'
import { mulberry32 } from '@/utils/random'
import { CARD_POOLS, type CardPityData, DAILY_DRAW_LIMIT, drawCard, getRarityWeights } from './cardDraw'
import {
  CARD_STORAGE_KEYS,
  cardCollection,
  cardPity,
  collectionStats,
  initCards,
  LEGACY_CARD_STORAGE_KEYS,
  recordDraw,
  remainingDraws,
} from './cardStore'
import type { CardRarity } from './collectibleCard'
import { HEXAGRAM_CARDS } from './hexagramCards'
import { TRADITIONAL_CARDS } from './traditionalCards'

const { resetStoreForTests, readText, writeText } = keyValueStore
const TODAY = new Date(2026, 0, 5, 12)
const TOMORROW = new Date(2026, 0, 6, 12)

beforeEach(resetStoreForTests)
afterEach(() => void vi.restoreAllMocks())

/** After this many draws without SR, and without SSR. */
const pityOf = (sr: number, ssr: number): CardPityData => ({ streak: { sr, ssr }, lastSR: null, lastSSR: null })

test('the catalogue has every card once, in pools of the right sizes', () => {
  expect(new Set([...TRADITIONAL_CARDS, ...HEXAGRAM_CARDS].map(({ id }) => id)).size).toBe(118)
  const sizes = Object.values(CARD_POOLS).map(({ R, SR, SSR }) => [R.length, SR.length, SSR.length])
  expect(sizes).toEqual([
    [27, 23, 4],
    [19, 31, 14],
  ])
})

test('descriptions are two short phrases, except for mythical beasts, and judgements are short', () => {
  for (const { type, description } of TRADITIONAL_CARDS) {
    if (type === 'mythical') continue
    // Those of the double hours begin with a name of two characters.
    expect(description).toMatch(type === 'hour' ? /^.{2}，.{4}$/ : /^.{4}，.{4}$/)
  }
  for (const { 卦辞: judgement } of HEXAGRAM_CARDS) expect(judgement).toMatch(/^.{2,20}$/)
})

test.each([
  ['qian', { name: '乾为天', icon: '☰', description: '天行健，君子以自强不息' }],
  ['xu', { name: '水天需', icon: '☵☰', description: '需：有孚，光亨，贞吉' }],
  ['bi_shan', { name: '山火贲', icon: '☶☲', upperTrigram: '艮', lowerTrigram: '离' }],
  ['lv_huo', { name: '火山旅', icon: '☲☶' }],
  ['xikan', { name: '习坎', icon: '☵☵', description: '习坎：有孚，维心亨，行有尚' }],
  ['zhen', { name: '震为雷', icon: '☳☳' }],
  ['bo', { 卦辞: '不利有攸往' }],
  ['dazhuang', { 卦辞: '利贞' }],
  ['kui', { 卦辞: '小事吉' }],
  ['guimei', { 卦辞: '征凶，无攸利' }],
])('builds the card %s from its hexagram', (id, card) => {
  expect(HEXAGRAM_CARDS.find((each) => each.id === id)).toMatchObject(card)
})

test.each([
  { pity: [9, 49], draws: 1, roll: 0.99, rarity: 'SSR', after: [0, 0], pityType: 'SSR' },
  { pity: [9, 20], draws: 1, roll: 0.01, rarity: 'SSR', after: [0, 0], pityType: undefined },
  { pity: [9, 20], draws: 1, roll: 0.99, rarity: 'SR', after: [0, 21], pityType: 'SR' },
  { pity: [9, 20], draws: 1, roll: 0.2, rarity: 'SR', after: [0, 21], pityType: 'SR' },
  { pity: [3, 30], draws: 1, roll: 0.3, rarity: 'R', after: [4, 31], pityType: undefined },
  { pity: [3, 30], draws: 0, roll: 0.3, rarity: 'SR', after: [0, 31], pityType: undefined },
] as const)('after $pity draws without SR and SSR, and $draws today, a roll of $roll gives $rarity', (row) => {
  const { rarity, updatedPityData, pityTriggered, pityType } = drawCard(
    row.draws,
    pityOf(row.pity[0], row.pity[1]),
    'hexagram',
    () => row.roll,
  )
  expect({ rarity, pityType, pityTriggered }).toEqual({
    rarity: row.rarity,
    pityType: row.pityType,
    pityTriggered: row.pityType !== undefined,
  })
  expect(Object.values(updatedPityData.streak)).toEqual(row.after)
})

test('a draw of SR or SSR updates the time of the last one', () => {
  const drawAt = (roll: number) => drawCard(1, pityOf(0, 0), 'hexagram', () => roll, TODAY).updatedPityData
  expect(drawAt(0.2)).toMatchObject({ lastSR: TODAY.toISOString(), lastSSR: null })
  expect(drawAt(0.01)).toMatchObject({ lastSR: null, lastSSR: TODAY.toISOString() })
})

// The guarantees replace less than 1 % of all cards, which would have been R, by better ones.
test('in many draws, R is a little rarer than its weight, and the other rarities are more frequent', () => {
  const DRAWS = 300_000
  const random = mulberry32(64)
  const counts = { R: 0, SR: 0, SSR: 0 }
  let pity = pityOf(0, 0)
  for (let draw = 0; draw < DRAWS; draw++) {
    const result = drawCard(draw % DAILY_DRAW_LIMIT, pity, 'traditional', random, TODAY)
    counts[result.rarity]++
    pity = result.updatedPityData
  }
  const weightsOfDay = Array.from({ length: DAILY_DRAW_LIMIT }, (_, draw) => getRarityWeights(draw))
  /** How much more frequent a rarity is than its average weight, in percentage points. */
  const getSurplus = (rarity: CardRarity) =>
    (counts[rarity] / DRAWS) * 100 - sum(weightsOfDay.map((weights) => weights[rarity])) / DAILY_DRAW_LIMIT
  expect(getSurplus('R')).toBeGreaterThan(-1)
  expect(getSurplus('SR')).toBeGreaterThan(0)
  expect(getSurplus('SSR')).toBeGreaterThan(0)
})

/** Any card: this roll gives the rarity R. */
const drawOnce = () => drawCard(0, cardPity.read(), 'hexagram', () => 0.99)

test('a day has three draws, and the next day has new ones but the same pity', () => {
  initCards(TODAY)
  // One more than the limit, as if another browser tab had drawn the last card meanwhile.
  const draws = DAILY_DRAW_LIMIT + 1
  for (let draw = 0; draw < draws; draw++) recordDraw(drawOnce(), TODAY)
  initCards(TODAY)
  expect(remainingDraws.read()).toBe(0)
  initCards(TOMORROW)
  expect(readText(CARD_STORAGE_KEYS.DRAWS)).toBe(String(DAILY_DRAW_LIMIT))
  expect(cardPity.read().streak.sr).toBe(draws)
})

test('a card that was drawn twice is saved with its count, and counts once in the statistics', () => {
  const drawn = drawOnce()
  recordDraw(drawn, TODAY)
  recordDraw(drawn, TODAY)
  expect(cardCollection.read()).toMatchObject([{ cardId: drawn.card!.id, count: 2 }])
  expect(collectionStats(cardCollection.read())).toEqual({ traditional: 0, hexagram: 1 })
})

test('migrates the cards of the older version once, with the remaining draws of the same day', () => {
  // The older version had other ids for hexagrams: "h3" is now "zhen".
  const legacy = [{ cardId: 'h3', count: 2 }, { cardId: 't1' }, 'invalid']
  void writeText(LEGACY_CARD_STORAGE_KEYS.COLLECTION, JSON.stringify(legacy))
  void writeText(LEGACY_CARD_STORAGE_KEYS.LAST_DATE, TODAY.toLocaleDateString())
  void writeText(LEGACY_CARD_STORAGE_KEYS.DRAWS, '1')
  void cardCollection.write([{ cardId: 'zhen', collectedAt: '2025-12-01T00:00:00.000Z', count: 1 }])
  initCards(TODAY)
  initCards(TODAY)
  expect(cardCollection.read()).toEqual([
    { cardId: 'zhen', collectedAt: '2025-12-01T00:00:00.000Z', count: 3 },
    { cardId: 't1', collectedAt: expect.stringMatching(/Z$/), count: 1 },
  ])
  expect(remainingDraws.read()).toBe(1)
})

test('retries the migration on the next open if the collection was not valid JSON', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  void writeText(LEGACY_CARD_STORAGE_KEYS.COLLECTION, '{')
  initCards(TODAY)
  void writeText(LEGACY_CARD_STORAGE_KEYS.COLLECTION, '[{"cardId":"h1"}]')
  initCards(TODAY)
  expect(log).toHaveBeenCalledOnce()
  expect(cardCollection.read()).toMatchObject([{ cardId: 'qian' }])
})

test('retries the card migration on the next open if saving failed', async () => {
  void writeText(LEGACY_CARD_STORAGE_KEYS.COLLECTION, '[{"cardId":"h1"}]')
  const failingWrite = vi
    .spyOn(keyValueStore, 'writeText')
    .mockImplementation((key, text) =>
      writeText(key, text).then((isSaved) => isSaved && key !== CARD_STORAGE_KEYS.COLLECTION),
    )
  initCards(TODAY)
  expect(cardCollection.read()).toHaveLength(1)
  await vi.waitFor(() => expect(cardCollection.read()).toEqual([]), 10_000)
  failingWrite.mockRestore()
  initCards(TODAY)
  expect(cardCollection.read()).toMatchObject([{ cardId: 'qian', count: 1 }])
})
