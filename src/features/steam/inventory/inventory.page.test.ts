import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readText, writeText } from '@/platform/keyValueStore'
import { getAsideKey } from '@/platform/storedValue'
import { toLibraryItems } from '@/services/steam/libraryImport'
import { classifyLibrary } from '@/services/steam/libraryMetadata'
import { steamDb } from '@/services/steam/steamDb'
import type { DBGame } from '@/services/steam/steamGames'
import { emptySteamDb, setSteamServices } from '@/test/steamServices'
import { LEGACY_LIBRARY } from '../games/legacyLibrary'
import { createInventory } from './inventory'
import { importLibraryCsv, STEAM_LIBRARY_CSV_TEMPLATE } from './libraryCsv'

beforeEach(async () => {
  setSteamServices()
  await emptySteamDb()
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockImplementation(() => {})
})

afterEach(() => vi.restoreAllMocks())

async function openInventory() {
  const inventory = createInventory()
  inventory.open()
  await vi.waitFor(() => expect(inventory.state.read().loading).toBeUndefined())
  return { inventory, getNames: () => inventory.state.read().games.map(({ name }) => name) }
}

test('searches only the library, and shows the tab again for an empty text', async () => {
  await steamDb.saveGamesBatch([
    { id: 1, name: '仁王3', englishName: 'Nioh 3' },
    { id: 2, name: 'Nioh' },
    { id: 3, name: '蔚蓝' },
  ])
  await steamDb.saveLibraryBatch([...toLibraryItems([3], 'owned'), ...toLibraryItems([1], 'wishlist')])
  const { inventory, getNames } = await openInventory()
  expect(getNames()).toEqual(['蔚蓝'])
  for (const text of [' nioh ', '王3']) {
    await inventory.searchLibrary(text)
    expect(getNames()).toEqual(['仁王3'])
  }
  await inventory.searchLibrary('')
  expect(getNames()).toEqual(['蔚蓝'])
})

test('repeats a search or the choice of a tab if the library reloads before it has ended', async () => {
  await steamDb.saveGamesBatch([
    { id: 1, name: '仁王3', englishName: 'Nioh 3' },
    { id: 3, name: '蔚蓝' },
  ])
  await steamDb.saveLibraryBatch([...toLibraryItems([3], 'owned'), ...toLibraryItems([1], 'wishlist')])
  const { inventory, getNames } = await openInventory()
  const never = new Promise<never>(() => {})
  vi.spyOn(steamDb, 'searchGames').mockReturnValueOnce(never)
  void inventory.searchLibrary('nioh')
  await inventory.reload()
  expect(getNames()).toEqual(['仁王3'])
  vi.spyOn(steamDb, 'getLibraryGames').mockReturnValueOnce(never)
  void inventory.chooseTab('owned')
  await inventory.reload()
  expect(getNames()).toEqual(['蔚蓝'])
})

test('ignores the games of a tab that arrive after the user has chosen another', async () => {
  await steamDb.saveLibraryBatch([...toLibraryItems([1], 'owned'), ...toLibraryItems([2], 'wishlist')])
  const { inventory, getNames } = await openInventory()
  let answer = (_games: DBGame[]) => {}
  const late = new Promise<DBGame[]>((resolve) => {
    answer = resolve
  })
  vi.spyOn(steamDb, 'getLibraryAllGames').mockReturnValueOnce(late)
  const all = inventory.chooseTab('all')
  await inventory.chooseTab('wishlist')
  answer([])
  await all
  expect(getNames()).toEqual(['AppID: 2'])
})

test('requests the missing data of rendered games, and marks them as requested even without a result', async () => {
  setSteamServices({ steamPrices: 'answers' })
  await steamDb.saveLibraryBatch(toLibraryItems([1, 367520], 'owned'))
  const { inventory, getNames } = await openInventory()
  for (const game of inventory.state.read().games) inventory.requestMissingData(game)
  await vi.waitFor(() => expect([...inventory.state.read().settledIds]).toEqual([1, 367520]))
  // The price service doesn't know the first game.
  expect(getNames()).toEqual(['AppID: 1', '空洞骑士'])
})

test('shows the library of an earlier version, even if the price tool was never opened', async () => {
  await writeText(LEGACY_LIBRARY, '{"owned":[10],"wishlist":[30]}')
  const { inventory, getNames } = await openInventory()
  expect(getNames()).toEqual(['AppID: 10'])
  expect(inventory.state.read().counts).toEqual({ owned: 1, wishlist: 1, all: 2 })
})

test('a game in both lists of an earlier version stays in the wishlist', async () => {
  await writeText(LEGACY_LIBRARY, '{"owned":[10,30],"wishlist":[30]}')
  await openInventory()
  const { inventory } = await openInventory()
  expect(inventory.state.read().counts).toEqual({ owned: 1, wishlist: 1, all: 2 })
})

test('shows the library of a restored backup, also for games that had another status', async () => {
  await importLibraryCsv('appid,status\n1,wishlist\n2,owned')
  // Backups contain this text, but not `steamDb`.
  const backup = readText(LEGACY_LIBRARY)!
  await importLibraryCsv('appid,status\n1,owned\n2,owned')
  await writeText(LEGACY_LIBRARY, backup)
  const { inventory } = await openInventory()
  expect(inventory.state.read().counts).toEqual({ owned: 1, wishlist: 1, all: 2 })
  expect(readText(LEGACY_LIBRARY)).toBe(backup)
})

test('reloads the list after the library was classified', async () => {
  await steamDb.saveLibraryBatch(toLibraryItems([1], 'owned'))
  const { inventory } = await openInventory()
  await classifyLibrary()
  await vi.waitFor(() =>
    expect(inventory.state.read().games).toMatchObject([{ category: '未分类', provider: 'Steam' }]),
  )
})

// --- CSV import ---------------------------------------------------------------------------------------------------

test('imports the game of the CSV template', async () => {
  expect(await importLibraryCsv(STEAM_LIBRARY_CSV_TEMPLATE)).toEqual({ succeeded: true, message: '导入成功：1 条' })
  const [game] = await steamDb.getLibraryGames('owned')
  expect(game).toMatchObject({
    id: 3681010,
    name: '仁王3',
    version: '标准版',
    englishName: 'Nioh 3',
    currentPrice: 348,
    originalPrice: 348,
    discount: 0,
    lastUpdate: '2026-02-08',
    category: '未分类',
    provider: 'Steam',
    isStub: true,
  })
  expect(game).not.toHaveProperty('cover')
})

test('accepts Chinese headers, uses the last row of each game, and skips rows without an app id', async () => {
  const table = [
    'AppID,游戏名称,状态,当前价格,原价,折扣',
    '2,"Papers, ""Please""",owned,30,,-50%',
    '3,旧名,owned,1,1,0',
    '3,新名,WISHLIST,free,,',
    ',没有编号,owned,,,',
    'abc,没有编号,owned,,,',
  ]
  expect((await importLibraryCsv(table.join('\r\n'))).message).toBe('导入成功：2 条')
  expect(await steamDb.getLibraryAllGames()).toMatchObject([
    { name: 'Papers, "Please"', currentPrice: 30, originalPrice: 30, discount: 50 },
    { name: '新名' },
  ])
  expect(await steamDb.getLibraryIds('wishlist')).toEqual([3])
})

test('empty cells do not replace known data', async () => {
  await steamDb.saveGamesBatch([{ id: 1, name: '蔚蓝', currentPrice: 42, rating: 97 }])
  await importLibraryCsv('appid,name,current_price\n1,,')
  expect(await steamDb.getLibraryGames('owned')).toMatchObject([{ name: '蔚蓝', currentPrice: 42, rating: 97 }])
})

test('an import also moves its games to their new lists in the library of an earlier version', async () => {
  await writeText(LEGACY_LIBRARY, '{"owned":[5,3],"wishlist":[1,2]}')
  await importLibraryCsv('appid,status\n1,owned\n2,owned\n3,wishlist')
  expect(JSON.parse(readText(LEGACY_LIBRARY)!)).toEqual({ owned: [5, 1, 2], wishlist: [3] })
})

test('an import keeps a copy of an unreadable library of an earlier version', async () => {
  await writeText(LEGACY_LIBRARY, '{"owned":[5')
  await importLibraryCsv('appid\n1')
  expect(readText(getAsideKey(LEGACY_LIBRARY, '{"owned":[5'))).toBe('{"owned":[5')
})

test.each([
  [' ', '请输入 CSV 内容或粘贴模板数据。'],
  ['appid,name\n\n', 'CSV 至少需要表头 + 一行数据。'],
  ['name\n蔚蓝', '未找到有效的 appid 数据。'],
])('rejects the CSV text %j', async (text, message) => {
  expect(await importLibraryCsv(text)).toEqual({ succeeded: false, message })
  expect(await steamDb.getLibraryCount()).toBe(0)
})

test('reports an import that could not be saved', async () => {
  vi.spyOn(steamDb, 'saveLibraryBatch').mockRejectedValueOnce(new DOMException('full', 'QuotaExceededError'))
  expect(await importLibraryCsv(STEAM_LIBRARY_CSV_TEMPLATE)).toEqual({ succeeded: false, message: '存储空间已满。' })
})
