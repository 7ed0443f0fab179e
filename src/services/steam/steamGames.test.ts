import { expect, test } from 'vitest'
import {
  type DBGame,
  mergeGame,
  transformGames,
  transformListEntry,
  transformSeed,
  transformStoreDetails,
} from './steamGames'

const seed = {
  id: 10,
  n: '反恐精英',
  d: '',
  r: 0,
  rc: 0,
  cp: null,
  lp: 0,
  li: -1,
  c: '',
  ap: [0, ['225₴', 36.5]] as [0, [string, number]],
}

test.each([
  ['a discount', { d: '-75%', cp: 69.75 }, { discount: 75, currentPrice: 69.75, originalPrice: 279, isStub: false }],
  ['no discount', { cp: 42 }, { discount: 0, currentPrice: 42, originalPrice: 42 }],
  ['prices only in other regions', {}, { currentPrice: null, originalPrice: null, lowestIndex: -1, isStub: false }],
  ['no price at all', { ap: [0, 0] as const }, { isStub: true }],
])('converts a game of the initial catalogue with %s', (_, fields, game) => {
  expect(transformSeed({ ...seed, ...fields })).toMatchObject(game)
})

test('a region without a price does not shift the following ones', () => {
  expect(transformSeed(seed).prices).toEqual([
    { code: 'RU', name: '俄罗斯' },
    { code: 'KZ', name: '哈萨克斯坦', display: '225₴', cny: 36.5 },
  ])
})

test('accepts short and long field names from the price service, and drops invalid values', () => {
  const games = transformGames({
    list: [
      {
        id: '367520',
        n: '空洞骑士',
        cp: '24.5',
        d: '-50%',
        li: 0,
        r: {},
        publishers: 'none',
        ap: [['₽ 385', null], 0],
      },
      { id: 20, name: 'Second', currentPrice: 0, discount: 0, prices: [{ code: 'HK', name: '中国香港', cny: 3 }] },
      { id: 'x', n: '没有编号' },
      { id: 30, n: 1942 },
    ],
  })
  expect(games).toEqual([
    {
      id: 367520,
      name: '空洞骑士',
      currentPrice: 24.5,
      discount: 50,
      highestDiscount: 0,
      lowestIndex: 0,
      provider: 'Steam',
      developers: [],
      publishers: [],
      prices: [{ code: 'KZ', name: '哈萨克斯坦' }],
      lastUpdate: expect.any(String),
    },
    expect.objectContaining({ id: 20, discount: 0, prices: [{ code: 'HK', name: '中国香港', cny: 3 }] }),
    expect.objectContaining({ id: 30, name: 'AppID: 30' }),
  ])
  expect(games[1]).not.toHaveProperty('currentPrice')
})

test('converts entries of a game list, except those without an app id', () => {
  expect(transformListEntry({ appid: '20', price: '18' })).toMatchObject({ id: 20, name: 'Unknown', currentPrice: 18 })
  expect(transformListEntry({ id: 20, price: '￥1,298' })).toMatchObject({ currentPrice: 1298 })
  expect([transformListEntry({ n: '没有编号' }), transformListEntry(7)]).toEqual([undefined, undefined])
})

test('an entry of a game list is a stub until a price is known', () => {
  // 0 is an unknown price.
  expect(transformListEntry({ id: 20, ap: [['免费', 0]] })?.isStub).toBe(true)
  expect(transformListEntry({ id: 20, ap: [['₽ 385', 30]] })?.isStub).toBeUndefined()
})

test('converts prices of the Steam store, including free and unreleased games', () => {
  const data = { name: '空洞骑士', price_overview: { final: 4200, initial: 8400, discount_percent: 50 } }
  expect(transformStoreDetails(1, { success: true, data })).toMatchObject({
    currentPrice: 42,
    originalPrice: 84,
    discount: 50,
  })
  expect(transformStoreDetails(1, { success: true, data: { name: '未发售', is_free: false } })).toMatchObject({
    currentPrice: null,
    discount: 0,
  })
  expect(transformStoreDetails(1, { success: true, data: { name: '免费', is_free: true } })).toMatchObject({
    currentPrice: 0,
  })
  expect(transformStoreDetails(1, { success: false })).toBeUndefined()
})

const storedGame: DBGame = {
  id: 1,
  name: '空洞骑士',
  englishName: 'Hollow Knight',
  category: '动作',
  provider: 'Team Cherry',
  currentPrice: 48,
  originalPrice: 48,
  discount: 0,
  highestDiscount: 66,
  lowestPrice: 40,
  lowestIndex: 4,
  prices: [{ code: 'TR', name: '土耳其', cny: 40 }],
}

test.each<[string, Partial<DBGame>, { fromFile?: boolean }, Partial<DBGame>]>([
  [
    'keeps fields for which it has only placeholders',
    { name: 'Unknown', provider: 'Steam', category: '未分类', prices: [] },
    { fromFile: true },
    storedGame,
  ],
  ['keeps the Chinese name', { name: 'Hollow Knight' }, {}, { name: '空洞骑士' }],
  ['removes the old price', { currentPrice: null }, {}, { currentPrice: null, originalPrice: null, lowestPrice: 40 }],
  [
    'lowers the lowest price',
    { currentPrice: 24, originalPrice: 48, discount: 50, highestDiscount: 50 },
    {},
    { currentPrice: 24, discount: 50, highestDiscount: 66, lowestPrice: 24, lowestIndex: -1 },
  ],
])('merging less complete data %s', (_, change, options, expected) => {
  expect(mergeGame(storedGame, { id: 1, name: '空洞骑士', isStub: true, ...change }, options)).toMatchObject({
    ...expected,
    isStub: false,
  })
})

test.each([
  ['includes a sale that has ended', { discount: 80 }, { discount: 0 }, 80],
  ['includes a sale that begins', {}, { discount: 75 }, 75],
  ['stays unknown after a sale', { discount: 80, highestDiscount: 0 }, { discount: 0 }, 0],
])('the highest discount %s', (_, stored, change, highestDiscount) => {
  expect(mergeGame({ ...storedGame, ...stored }, { id: 1, name: '', ...change })).toMatchObject({ highestDiscount })
})

test('a free game stays free if new data contains no price', () => {
  expect(mergeGame({ ...storedGame, currentPrice: 0 }, { id: 1, name: '' })).toMatchObject({ currentPrice: 0 })
})
