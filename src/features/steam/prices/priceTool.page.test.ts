import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readText, writeText } from '@/platform/keyValueStore'
import { getAsideKey } from '@/platform/storedValue'
import { toLibraryItems } from '@/services/steam/libraryImport'
import { SteamApiClient } from '@/services/steam/steamApiClient'
import { steamDb } from '@/services/steam/steamDb'
import type { DBGame } from '@/services/steam/steamGames'
import { emptySteamDb, setSteamServices } from '@/test/steamServices'
import { LEGACY_LIBRARY } from '../games/legacyLibrary'
import { createLibrarySync } from './librarySync'
import { createPriceTool } from './priceTool'

beforeEach(async () => {
  setSteamServices()
  await emptySteamDb()
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockImplementation(() => {})
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const names = (games: readonly DBGame[]) => games.map(({ name }) => name)
const shownBy = (tool: ReturnType<typeof createPriceTool>) => names(tool.state.read().shown)

test('migrates the library of an earlier version, and retries on the next open if saving fails', async () => {
  await writeText(LEGACY_LIBRARY, '{"owned":[10,"20"],"wishlist":[30]}')
  const save = vi.spyOn(steamDb, 'saveLibraryBatch').mockRejectedValueOnce(new Error('full'))
  await createPriceTool().open()
  expect(readText(LEGACY_LIBRARY)).toBeDefined()
  save.mockRestore()
  const tool = createPriceTool()
  await tool.open()
  expect(readText(LEGACY_LIBRARY)).toBeUndefined()
  expect(tool.state.read().counts).toEqual({ owned: 2, wishlist: 1, all: 3 })
  expect(shownBy(tool)).toEqual(['AppID: 10', 'AppID: 20', 'AppID: 30'])
})

test.each(['{"owned":[10', '[10]'])('keeps a copy of the unreadable library %j of an earlier version', async (text) => {
  await writeText(LEGACY_LIBRARY, text)
  await createPriceTool().open()
  expect(readText(LEGACY_LIBRARY)).toBeUndefined()
  expect(readText(getAsideKey(LEGACY_LIBRARY, text))).toBe(text)
})

test('by discount, ascending order begins with the greatest, and descending order with the smallest', async () => {
  await steamDb.saveGamesBatch([0, 80, 50].map((discount, index) => ({ id: index + 1, name: `${discount}`, discount })))
  const tool = createPriceTool()
  await tool.open()
  tool.sortBy({ sortKey: 'discount' })
  expect(shownBy(tool)).toEqual(['80', '50', '0'])
  tool.sortBy({ direction: 'desc' })
  expect(shownBy(tool)).toEqual(['0', '50', '80'])
})

test('ignores the games of a tab that arrive after the user has chosen another', async () => {
  await steamDb.saveLibraryBatch([...toLibraryItems([1, 2], 'owned'), ...toLibraryItems([3], 'wishlist')])
  const tool = createPriceTool()
  const read = steamDb.getLibraryGames.bind(steamDb)
  let answerFirst = () => {}
  vi.spyOn(steamDb, 'getLibraryGames').mockImplementationOnce(async (...args) => {
    await new Promise<void>((resolve) => {
      answerFirst = resolve
    })
    return read(...args)
  })
  const owned = tool.loadTabGames('owned')
  await tool.loadTabGames('wishlist')
  answerFirst()
  await owned
  expect(shownBy(tool)).toEqual(['AppID: 3'])
})

test.each([
  ['the price service finds the game', 'answers', 'Hollow', ['空洞骑士'], ''],
  ['the service fails, but the device finds the game', '500', '蔚蓝', ['蔚蓝'], ''],
  ['the service fails, and the device finds nothing', '500', '没有', [], '网络连接失败，请检查网络设置或稍后重试'],
  ['no service is configured', '', '没有', [], ''],
] as const)('shows the result of a search if %s', async (_, steamPrices, query, found, error) => {
  setSteamServices({ steamPrices })
  await steamDb.saveGamesBatch([{ id: 504230, name: '蔚蓝' }])
  const tool = createPriceTool()
  await tool.runGameSearch(query)
  expect(tool.state.read()).toMatchObject({ searching: false, error, tab: 'search' })
  expect(shownBy(tool)).toEqual(found)
})

test('lists the hits of the service first, then all local games whose names contain the text', async () => {
  setSteamServices({ steamPrices: 'answers' })
  await steamDb.saveGamesBatch([
    { id: 1, name: '骑士精神' },
    { id: 2, name: '王国骑士' },
    { id: 3, name: '蔚蓝' },
  ])
  const tool = createPriceTool()
  await tool.runGameSearch('骑士')
  expect(shownBy(tool)).toEqual(['空洞骑士', '骑士精神', '王国骑士'])
})

test('hides the previous games as soon as a search begins or another tab is chosen', async () => {
  await steamDb.saveGamesBatch([{ id: 1, name: '蔚蓝' }])
  const tool = createPriceTool()
  await tool.open()
  expect(shownBy(tool)).toEqual(['蔚蓝'])
  const search = tool.runGameSearch('蔚')
  expect(shownBy(tool)).toEqual([])
  await search
  expect(shownBy(tool)).toEqual(['蔚蓝'])
  void tool.loadTabGames('wishlist')
  expect(shownBy(tool)).toEqual([])
})

// --- import of a library ------------------------------------------------------------------------------------------

const library = JSON.stringify({ rgOwnedApps: [10, '20', 10, 'x'], rgWishlist: [30] })
const workerUrl = new URL('../../../workers/steamLibraryWorker.ts', import.meta.url).href
/** A worker that never replies. */
const createSilentWorker = () => new Worker(URL.createObjectURL(new Blob([''])))
/** Simulates a browser that can't create workers. */
const failToCreateWorker = (): Worker => {
  throw new Error('no workers here')
}
const REPLY_TIMEOUT_MS = 5000

/** Longer JSON files always count as game lists or backups. */
const MAX_LIBRARY_LENGTH = 50_000
const createLargeFile = (value: unknown, name = 'games.json') =>
  new File([JSON.stringify(value).padEnd(MAX_LIBRARY_LENGTH + 1)], name)

function createSync(createWorker?: () => Worker) {
  const tool = createPriceTool()
  return { tool, sync: createLibrarySync(tool, createWorker), getStatus: () => tool.state.read().status }
}

test('imports a pasted library in the worker', async () => {
  const { tool, sync, getStatus } = createSync()
  sync.toggle()
  sync.paste(library)
  await sync.importLibraryText()
  expect(getStatus()).toBe('同步成功: 共 3 个项目')
  expect(sync.state.read()).toMatchObject({ open: false, busy: false, pasted: '' })
  await vi.waitFor(() => expect(shownBy(tool)).toHaveLength(3))
})

test('imports on the main thread if the worker times out or can’t be created', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const silent = createSync(createSilentWorker)
  const done = silent.sync.importLibraryText(library)
  vi.advanceTimersByTime(REPLY_TIMEOUT_MS - 1)
  expect(silent.getStatus()).toBe('')
  vi.advanceTimersByTime(1)
  await done
  expect(silent.getStatus()).toBe('同步成功: 共 3 个项目')
  const missing = createSync(failToCreateWorker)
  await missing.sync.importLibraryText(library)
  expect(missing.getStatus()).toBe('同步成功(备用模式): 共 3 个项目')
})

/** Simulates iOS after it has ended the storage process: workers can't open a database until the page reloads. */
function createLostWorker() {
  const lose = `IDBFactory.prototype.open = () => {
    throw new DOMException('Connection to Indexed Database server lost. Refresh the page to try again', 'UnknownError')
  }`
  const modules = [`data:text/javascript,${encodeURIComponent(lose)}`, workerUrl]
  const script = modules.map((url) => `import ${JSON.stringify(url)}`).join('\n')
  return new Worker(URL.createObjectURL(new Blob([script], { type: 'text/javascript' })), { type: 'module' })
}

test('imports on the main thread if the worker can’t open the database', async () => {
  const { sync, getStatus } = createSync(createLostWorker)
  await sync.importLibraryText(library)
  expect(getStatus()).toBe('同步成功: 共 3 个项目')
  expect(await steamDb.getLibraryCount()).toBe(3)
})

test('keeps the pasted text if it contains no library', async () => {
  const { sync, getStatus } = createSync()
  sync.paste('<html>')
  await sync.importLibraryText()
  expect(sync.state.read()).toMatchObject({ busy: false, pasted: '<html>', error: expect.stringContaining('解析') })
  expect(getStatus()).toContain('出错了: ')
})

test('a cancelled import saves nothing', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { sync, getStatus } = createSync(createSilentWorker)
  void sync.importLibraryText(library)
  expect(sync.state.read().busy).toBe(true)
  sync.cancel()
  vi.advanceTimersByTime(2 * REPLY_TIMEOUT_MS)
  expect([sync.state.read().busy, getStatus(), await steamDb.getLibraryCount()]).toEqual([false, '', 0])
})

test('imports nothing if the user cancels while the file is being read', async () => {
  const { sync, getStatus } = createSync()
  const reading = sync.importLibraryFile(new File([library], 'userdata.json'))
  sync.cancel()
  await reading
  expect([sync.state.read().busy, getStatus(), await steamDb.getLibraryCount()]).toEqual([false, '', 0])
})

test.each([
  ['a game list', [{ id: 1, n: '蔚蓝' }, { n: '没有编号' }], '成功导入 2 个游戏数据'],
  ['a backup', { version: 1, data: { games: [{ id: 1, name: '蔚蓝' }] } }, '备份恢复成功'],
  ['no list', { data: 'text' }, '出错了: 未在 JSON 中找到有效的游戏列表'],
])('handles a large file with %s, with and without a worker', async (_, value, status) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  for (const createWorker of [undefined, failToCreateWorker]) {
    const { sync, getStatus } = createSync(createWorker)
    await sync.importLibraryFile(createLargeFile(value))
    // The result stays, unlike that of a pasted library.
    await vi.advanceTimersByTimeAsync(60_000)
    expect(getStatus()).toBe(status)
  }
})

test('imports a short JSON file as a game list if it contains no library', async () => {
  const { sync, getStatus } = createSync()
  await sync.importLibraryFile(new File(['[{"id":1,"n":"蔚蓝"}]'], 'games.json'))
  expect(getStatus()).toBe('成功导入 1 个游戏数据')
})

test('rejects files of other types', async () => {
  const { sync, getStatus } = createSync()
  await sync.importLibraryFile(createLargeFile([], 'games.csv'))
  expect(getStatus()).toBe('请上传 .html, .txt 或 .json 文件')
})

test('fetches the library from Steam', async () => {
  setSteamServices({ steamStore: 'answers' })
  const { sync, getStatus } = createSync()
  await sync.fetchUserdataAndSync()
  expect(getStatus()).toBe('同步成功: 共 3 个项目')
})

test('says that the library could not be fetched if the request fails', async () => {
  setSteamServices({ steamStore: '500' })
  const { sync } = createSync()
  await sync.fetchUserdataAndSync()
  expect(sync.state.read()).toMatchObject({ busy: false, error: expect.stringContaining('获取失败') })
})

test('asks for a login if Steam returns no games', async () => {
  vi.spyOn(SteamApiClient.prototype, 'fetchUserdata').mockResolvedValue({ rgOwnedApps: [], rgWishlist: [] })
  const { sync } = createSync()
  await sync.fetchUserdataAndSync()
  expect(sync.state.read()).toMatchObject({ busy: false, error: expect.stringContaining('请确保已在浏览器登录 Steam') })
})
