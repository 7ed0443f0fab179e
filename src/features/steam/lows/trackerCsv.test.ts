import { expect, test } from 'vitest'
import { formatTrackedGamesCsv, importTrackedGamesCsv } from './trackerCsv'
import type { Tracker } from './trackerStore'

const day = (text: string) => `${text}T00:00:00.000Z`

const EMPTY: Tracker = { publishers: [], games: [], customRates: [], customVersions: [], selectedId: '' }
const TRACKER: Tracker = {
  publishers: [
    // Names may be repeated. An import must not move the games of the second publisher to the first.
    { id: '1', name: 'EA' },
    { id: '2', name: 'EA' },
  ],
  games: [
    {
      id: 'a',
      publisherId: '2',
      name: '双人成行, "完整"',
      version: '黄金版',
      releaseDate: day('2021-03-26'),
      originalPrice: 198,
      entryDate: day('2022-07-01'),
      entryPrice: 59.4,
      isInLibrary: true,
      isFamilyShared: true,
      isCharityBundle: true,
      bundleEntryDate: day('2023-01-01'),
      discountRate: '-70%',
      firstDiscountDate: day('2021-06-24'),
      discountHistory: { '-30%': day('2021-06-24'), '-70%': day('2023-06-29') },
    },
    {
      id: 'b',
      publisherId: 'gone',
      name: '旧游戏',
      version: '标准版',
      releaseDate: day('2020-01-01'),
      originalPrice: 0,
      entryDate: null,
      entryPrice: null,
      isInLibrary: false,
      isFamilyShared: false,
      isCharityBundle: false,
      bundleEntryDate: null,
      // Without a `discountHistory`.
      discountRate: '-50%',
      firstDiscountDate: day('2020-06-25'),
    },
  ],
  customRates: [],
  customVersions: ['黄金版'],
  selectedId: '2',
}

const read = (text: string, tracker = EMPTY) => {
  const outcome = importTrackedGamesCsv(text, tracker)
  if (!outcome.ok) throw new Error(outcome.message)
  return outcome
}

test.each([
  ['directly', (text: string) => text],
  [
    'after editing it in a spreadsheet',
    (text: string) => text.replace(/(\d{4})-0?(\d+)-0?(\d+)/g, '$1/$2/$3').replaceAll('\n', '\r\n'),
  ],
])('importing an exported file %s changes nothing', (_, rewrite) => {
  const { tracker, message } = read(rewrite(formatTrackedGamesCsv(TRACKER.games, TRACKER.publishers)), TRACKER)
  expect(message).toBe('导入成功，已合并 2 条记录')
  const [game, orphan] = tracker.games
  expect(tracker.games).toHaveLength(2)
  expect(game).toEqual(TRACKER.games[0])
  // A game whose publisher was deleted gets a new one.
  expect(tracker.publishers.slice(2)).toEqual([{ id: orphan!.publisherId, name: '未知' }])
  expect(orphan).toEqual({ ...TRACKER.games[1], publisherId: orphan!.publisherId })
})

test('imports an exported file on another device', () => {
  const { tracker } = read(formatTrackedGamesCsv(TRACKER.games, TRACKER.publishers))
  const game = tracker.games[0]!
  expect(game).toMatchObject({
    name: '双人成行, "完整"',
    isFamilyShared: true,
    isCharityBundle: true,
    entryPrice: 59.4,
  })
  // A row has only the latest rate and the day of the first discount.
  expect(game.discountHistory).toEqual({ '-70%': day('2021-06-24') })
  expect(tracker.publishers[0]).toEqual({ id: game.publisherId, name: 'EA' })
  expect(tracker).toMatchObject({ customVersions: ['黄金版'], selectedId: game.publisherId })
})

test('gives each imported game its own id', () => {
  const { tracker } = read('发行商,游戏名称\nEA,双人成行\nEA,模拟人生')
  const [first, second] = tracker.games.map(({ id }) => id)
  expect(first).toMatch(/^\d+_[a-z0-9]{4}$/)
  expect(second).not.toBe(first)
})

test('merges the rows of a game: the latest price paid, all rates with their days, the earliest first discount', () => {
  // The day in the column of the version comes from a spreadsheet with shifted columns, and isn't a version.
  const { tracker } = read(
    [
      '发行商名称;游戏名;游戏版本;入库日期;入价;折扣率;首次折扣日期',
      '育碧;刺客信条:豪华版;2024-01-01;2024-01-01;100;45;2023-05-01',
      '育碧;刺客信条:豪华版;2024-01-01;2024-03-01;80元;-60%;2023-11-01',
      '育碧;刺客信条:豪华版;2024-01-01;;;;2023-02-01',
      // Skipped, with its rate.
      ';没有发行商;;;;-99%;',
    ].join('\n'),
  )
  expect(tracker.games).toMatchObject([
    {
      version: '豪华版',
      entryDate: day('2024-03-01'),
      entryPrice: 80,
      discountRate: '-60%',
      firstDiscountDate: day('2023-02-01'),
      discountHistory: { '-45%': day('2023-05-01'), '-60%': day('2023-11-01') },
    },
  ])
  expect(tracker.customRates).toEqual(['-45%'])
})

test.each([
  ['without purchase dates', ''],
  ['with the same purchase date', '2024-01-01'],
])('fills in empty cells of a game from its later rows, %s', (_, date) => {
  const { tracker } = read(
    [
      '发行商,游戏名称,入库日期,上市日期,游戏原价,入价,折扣率',
      `EA,双人成行,${date},,,,`,
      `EA,双人成行,${date},2021-03-26,198,59.4,-70%`,
    ].join('\n'),
  )
  expect(tracker.games).toMatchObject([
    { releaseDate: day('2021-03-26'), originalPrice: 198, entryPrice: 59.4, discountRate: '-70%' },
  ])
})

test('parses prices and flags as users write them in spreadsheets', () => {
  const { tracker } = read(
    '发行商,游戏名称,游戏原价,入库日期,入价,入库状态\nEA,模拟人生,"1,298",2024-01-01,￥298.00,已入库、家庭库',
  )
  expect(tracker.games).toMatchObject([
    { originalPrice: 1298, entryPrice: 298, isInLibrary: true, isFamilyShared: true },
  ])
})

test.each([
  ['an empty cell clears the flags', ',入库状态,是否进包', ',,', false],
  ['a missing column keeps the flags', '', '', true],
])('%s', (_, headers, cells, expected) => {
  const { tracker } = read(`发行商,游戏名称,游戏版本${headers}\nEA,"双人成行, ""完整""",黄金版${cells}`, TRACKER)
  expect(tracker.games).toHaveLength(2)
  expect(tracker.games[0]).toMatchObject({
    isInLibrary: expected,
    isFamilyShared: expected,
    isCharityBundle: expected,
    bundleEntryDate: day('2023-01-01'),
  })
})

test.each([
  ['2022-08-01', { entryPrice: 50, discountRate: '-75%' }],
  ['2022-06-01', { entryPrice: 59.4, discountRate: '-70%' }],
])('keeps the price and rate of the later purchase if one on %s is imported over 2022-07-01', (date, expected) => {
  const { tracker } = read(
    `发行商,游戏名称,游戏版本,入库日期,入价,折扣率\nEA,"双人成行, ""完整""",黄金版,${date},50,-75%`,
    TRACKER,
  )
  expect(tracker.games[0]).toMatchObject(expected)
})

test.each([
  ['', 'CSV 解析结果为空，请检查表头与分隔符。'],
  ['发行商,游戏名称', 'CSV 解析结果为空，请检查表头与分隔符。'],
  ['发行商,游戏名称\nEA,', '未解析到有效数据，请检查必填字段：发行商、游戏名称。'],
])('rejects CSV text without games: %j', (text, message) => {
  expect(importTrackedGamesCsv(text, TRACKER)).toEqual({ ok: false, message })
})
