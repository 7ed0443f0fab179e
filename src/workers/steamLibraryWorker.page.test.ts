import { beforeEach, expect, test } from 'vitest'
import { steamDb } from '@/services/steam/steamDb'
import { emptySteamDb } from '@/test/steamServices'
import type { LibraryImportContent, LibraryImportMessage } from './steamLibraryWorker'
import SteamLibraryWorker from './steamLibraryWorker?worker'

beforeEach(emptySteamDb)

/** Resolves to all messages that a worker sends during an import. */
const importWith = (content: LibraryImportContent) =>
  new Promise<LibraryImportMessage[]>((resolve) => {
    const worker = new SteamLibraryWorker()
    const messages: LibraryImportMessage[] = []
    worker.addEventListener('message', ({ data }: MessageEvent<LibraryImportMessage>) => {
      messages.push(data)
      const isLast = 'error' in data || data.status === 'completed'
      if (!isLast) return
      worker.terminate()
      resolve(messages)
    })
    worker.postMessage({ ...content, page: steamDb.page })
  })

const createIds = (count: number) => Array.from({ length: count }, (_, index) => index + 1)
const getProgress = (messages: LibraryImportMessage[]) =>
  messages.flatMap((message) => ('progress' in message ? [message.progress] : []))

test('saves a library in batches of 100, and reports the progress in percent', async () => {
  const ids = createIds(250)
  const messages = await importWith({
    html: JSON.stringify({ rgOwnedApps: ids.slice(0, 200), rgWishlist: ids.slice(200) }),
  })
  expect(getProgress(messages)).toEqual([0, 40, 80, 100])
  expect(messages.at(-1)).toMatchObject({ status: 'completed', total: 250 })
  expect(await steamDb.getLibraryCount('owned')).toBe(200)
})

test('merges a game list into the catalogue in batches of 500, and reports the progress in percent', async () => {
  await steamDb.saveGamesBatch([{ id: 1, name: '空洞骑士', englishName: 'Hollow Knight', currentPrice: 48 }])
  const apps = createIds(1200).map((appid) => ({ appid }))
  const messages = await importWith({ json: JSON.stringify({ apps }), type: 'all_games' })
  expect(getProgress(messages)).toEqual([0, 42, 83, 100])
  expect(messages.at(-1)).toEqual({ status: 'completed', total: 1200 })
  expect(await steamDb.getGamesCount()).toBe(1200)
  expect(await steamDb.getGamesByIds([1])).toMatchObject([{ name: '空洞骑士', currentPrice: 48 }])
})

test('restores a backup instead of importing it as a game list', async () => {
  await steamDb.saveGamesBatch([{ id: 1, name: '空洞骑士', currentPrice: 48 }])
  const messages = await importWith({ json: await steamDb.exportData(), type: 'all_games' })
  expect(messages.at(-1)).toMatchObject({ status: 'completed', restored: true })
  expect(await steamDb.getGamesByIds([1])).toMatchObject([{ currentPrice: 48 }])
})

test.each([
  ['an empty text', { html: '' }, '没有提供需要解析的内容'],
  ['a page without games', { html: '<html>' }, '解析失败：未在内容中找到有效的 Steam 游戏 ID'],
  ['broken JSON', { json: '{', type: 'all_games' as const }, 'JSON 格式错误，无法解析'],
  ['an unknown list field', { json: '{"mine":[1]}', type: 'all_games' as const }, '未在 JSON 中找到有效的游戏列表'],
  ['games without ids', { json: '[{"n":"无"}]', type: 'all_games' as const }, '未在 JSON 中找到有效的游戏列表'],
])('reports an error for %s', async (_, request, error) => {
  expect((await importWith(request)).at(-1)).toEqual({ error })
})
