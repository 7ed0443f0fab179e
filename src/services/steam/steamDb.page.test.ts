import { beforeEach, expect, test, vi } from 'vitest'
import { emptySteamDb } from '@/test/steamServices'
import { toLibraryItems } from './libraryImport'
import { steamDb } from './steamDb'
import type { DBGame } from './steamGames'

/** `emptySteamDb` sets another page, from which the initial catalogue can't be loaded. */
const originalPage = steamDb.page

beforeEach(async () => {
  await emptySteamDb()
  vi.restoreAllMocks()
  vi.spyOn(console, 'log').mockImplementation(() => {})
})

const names = (games: readonly DBGame[]) => games.map(({ name }) => name)

test('the first read waits until the initial catalogue is saved', async () => {
  steamDb.page = originalPage
  expect(await steamDb.getGamesCount()).toBeGreaterThan(50)
  expect(await steamDb.getGamesByIds([3681010])).toMatchObject([{ name: '仁王3', isStub: true }])
  expect(names(await steamDb.searchGames('knight'))).toContain('空洞骑士')
})

test('saves the initial catalogue on request', async () => {
  const { page } = steamDb
  steamDb.page = originalPage
  await steamDb.checkAndSeed()
  steamDb.page = page
  expect(await steamDb.getGamesCount()).toBeGreaterThan(50)
})

test('reads the catalogue even if the database closes while the initial one is being loaded', async () => {
  steamDb.page = originalPage
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(IDBObjectStore.prototype, 'count').mockImplementationOnce(function (this: IDBObjectStore) {
    const { db } = this.transaction
    setTimeout(() => {
      db.close()
      db.dispatchEvent(new Event('close'))
    })
    // This request never settles.
    return Object.create(IDBRequest.prototype, { addEventListener: { value: () => {} } })
  })
  expect(await steamDb.getGamesCount()).toBeGreaterThan(50)
})

test('searches app ids, and the words of Chinese and English names', async () => {
  await steamDb.saveGamesBatch([
    { id: 262060, name: 'Darkest Dungeon®' },
    { id: 1174180, name: '荒野大镖客：救赎2', englishName: 'Red Dead Redemption 2' },
    { id: 20, name: '2620 种可能' },
  ])
  const expected = {
    dungeon: ['Darkest Dungeon®'],
    'DUNGEON dark': ['Darkest Dungeon®'],
    // A word must start with the first word of the query, but can contain the others anywhere.
    'red demption': ['荒野大镖客：救赎2'],
    救赎: ['荒野大镖客：救赎2'],
    镖客: [],
    '®': [],
    2620: ['Darkest Dungeon®', '2620 种可能'],
  }
  for (const [query, found] of Object.entries(expected)) {
    expect(names(await steamDb.searchGames(query)), query).toEqual(found)
  }
})

test('returns no more search results than the limit', async () => {
  await steamDb.saveGamesBatch([1, 2, 12].map((id) => ({ id, name: `2 ${id}` })))
  expect(await steamDb.searchGames('2', 1)).toHaveLength(1)
})

test('returns the library in pages, with placeholders for unknown games', async () => {
  const ids = Array.from({ length: 60 }, (_, index) => index + 1)
  // The first game moves to the wishlist: it can't be in both lists.
  await steamDb.saveLibraryBatch([...toLibraryItems(ids, 'owned'), ...toLibraryItems([1, 100], 'wishlist')])
  await steamDb.saveGamesBatch([{ id: 60, name: '第六十' }])
  expect(await Promise.all([steamDb.getLibraryCount('owned'), steamDb.getLibraryAllCount()])).toEqual([59, 61])
  expect(names(await steamDb.getLibraryGames('owned', 2)).slice(-2)).toEqual(['AppID: 59', '第六十'])
  expect(names(await steamDb.getLibraryAllGames(2)).at(-1)).toBe('AppID: 100')
  expect(await steamDb.getLibraryGames('owned', 3)).toEqual([])
  // The placeholders aren't saved.
  expect(await steamDb.getGamesCount()).toBe(1)
})

test('replaces the list of one status, unless saving fails, and clears one list or the whole library', async () => {
  await steamDb.saveLibraryBatch([...toLibraryItems([1, 2], 'owned'), ...toLibraryItems([3], 'wishlist')])
  await steamDb.saveLibraryBatch(toLibraryItems([4], 'owned'), true)
  expect(await Promise.all([steamDb.getLibraryIds('owned'), steamDb.getLibraryIds('wishlist')])).toEqual([[4], [3]])
  await expect(steamDb.saveLibraryBatch(toLibraryItems([Number.NaN], 'owned'), true)).rejects.toThrow()
  expect(await steamDb.getLibraryIds('owned')).toEqual([4])
  await steamDb.clearLibraryStatus('owned')
  expect(await Promise.all([steamDb.getLibraryIds('owned'), steamDb.getLibraryIds('wishlist')])).toEqual([[], [3]])
  await steamDb.clearLibrary()
  expect(await steamDb.getLibraryAllCount()).toBe(0)
})

test('returns the catalogue in pages', async () => {
  await steamDb.saveGamesBatch([3, 1, 2].map((id) => ({ id, name: `${id}` })))
  const pages = await Promise.all([1, 2, 3].map((number) => steamDb.getAllGames(number, 2)))
  expect(pages.map(names)).toEqual([['1', '2'], ['3'], []])
})

const countRecords = () =>
  Promise.all([steamDb.getGamesCount(), steamDb.getLibraryCount('owned'), steamDb.getLibraryCount('wishlist')])

test('a restored backup replaces the catalogue and the library', async () => {
  await steamDb.saveGamesBatch([{ id: 1, name: '空洞骑士' }])
  await steamDb.saveLibraryBatch(toLibraryItems([1], 'owned'))
  const backup = await steamDb.exportData()
  await steamDb.saveGamesBatch([{ id: 2, name: '后来的' }])
  await steamDb.saveLibraryBatch(toLibraryItems([1, 2], 'wishlist'))
  await steamDb.importData(backup)
  expect(names(await steamDb.searchGames('空洞'))).toEqual(['空洞骑士'])
  expect(await countRecords()).toEqual([1, 1, 0])
})

test('a backup that contains only the library does not change the catalogue', async () => {
  await steamDb.saveGamesBatch([{ id: 1, name: '空洞骑士' }])
  await steamDb.saveLibraryBatch(toLibraryItems([1], 'owned'))
  await steamDb.importData('{"data":{"myLibrary":[]}}')
  expect(await countRecords()).toEqual([1, 0, 0])
})

test.each([
  '{"games":[]}',
  '{"data":{"games":[],"secrets":[]}}',
  '{"data":{"games":[{"name":"没有编号"}]}}',
  '{"data":{"myLibrary":[],"games":{}}}',
])('rejects the invalid backup %s, and changes nothing', async (text) => {
  await steamDb.saveGamesBatch([{ id: 1, name: '空洞骑士' }])
  await steamDb.saveLibraryBatch(toLibraryItems([1], 'owned'))
  await expect(steamDb.importData(text)).rejects.toThrow('Invalid export format')
  expect(await countRecords()).toEqual([1, 1, 0])
})

test('if one record cannot be saved, saves none of them, and rejects with the reason', async () => {
  await steamDb.saveGamesBatch([{ id: 1, name: '空洞骑士' }])
  const put = IDBObjectStore.prototype.put
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore, record) {
    if (record.id === 2) throw new DOMException('full', 'QuotaExceededError')
    return put.call(this, record)
  })
  const games = [1, 2].map((id) => ({ id, name: '后来的' }))
  await expect(steamDb.saveGamesBatch(games)).rejects.toMatchObject({ name: 'QuotaExceededError' })
  await expect(steamDb.restoreBackup({ data: { games } })).rejects.toMatchObject({ name: 'QuotaExceededError' })
  expect(names(await steamDb.getAllGames())).toEqual(['空洞骑士'])
})

test('drops invalid fields when reading a record', async () => {
  await (await steamDb.init()).put('games', { id: 7, name: 1942, prices: 'none', discount: 5 } as never)
  expect(await steamDb.getAllGames()).toEqual([{ id: 7, name: 'AppID: 7', discount: 5 }])
})
