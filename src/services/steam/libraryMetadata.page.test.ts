import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isNativeShell, nativeRequest } from '@/platform/shell'
import { emptySteamDb, setSteamServices } from '@/test/steamServices'
import { loadProxyConfig, saveProxyConfig } from '../ai/proxyConfig'
import { toLibraryItems } from './libraryImport'
import { libraryWork, RETRY_DELAY_MS, syncOfficialMetadata } from './libraryMetadata'
import { steamDb } from './steamDb'

vi.mock('@/platform/shell', { spy: true })

beforeEach(async () => {
  for (const method of ['log', 'error'] as const) vi.spyOn(console, method).mockImplementation(() => {})
  await emptySteamDb()
  await steamDb.saveGamesBatch([{ id: 1, name: '空洞骑士', prices: [{ code: 'TR', name: '土耳其', cny: 9.5 }] }])
  await steamDb.saveLibraryBatch([...toLibraryItems([1], 'owned'), ...toLibraryItems([2], 'wishlist')])
})

afterEach(() => {
  vi.restoreAllMocks()
  // Not restored, as `vi.mock` created them.
  vi.mocked(isNativeShell).mockReset()
  vi.mocked(nativeRequest).mockReset()
})

test('fetches the details of the whole library and classifies it; ignores a second call meanwhile', async () => {
  setSteamServices({ steamStore: 'answers' })
  const request = vi.spyOn(window, 'fetch')
  const { classified } = libraryWork.read()
  await Promise.all([syncOfficialMetadata(), syncOfficialMetadata()])
  // Without the request for both games: the store rejects it, and the client then sends no more of them.
  const singleIds = request.mock.calls.flatMap(([url]) => /appids=(\d+)&/.exec(String(url))?.[1] ?? [])
  expect(singleIds).toEqual(['1', '2'])
  expect(libraryWork.read()).toEqual({ running: false, status: '分类完成', classified: classified + 1 })
  expect(await steamDb.getLibraryAllGames()).toMatchObject([
    { category: '动作', provider: 'Team Cherry', currentPrice: 42, prices: [{ cny: 9.5 }] },
    { category: '动作', name: '游戏 2' },
  ])
})

test('ends the sync at once if the page cannot read the store', async () => {
  setSteamServices({ steamStore: '500' })
  await syncOfficialMetadata()
  expect(libraryWork.read()).toMatchObject({ running: false, status: '同步失败 (0/2)' })
  expect(await steamDb.getGamesCount()).toBe(1)
})

test('completes the sync even if the store has only an error for the last game', async () => {
  setSteamServices({ steamStore: 'answers' })
  const { fetch } = window
  vi.spyOn(window, 'fetch').mockImplementation(async (url, options) =>
    String(url).includes('appids=2&') ? new Response('', { status: 500 }) : fetch(url, options),
  )
  await syncOfficialMetadata()
  expect(libraryWork.read()).toMatchObject({ running: false, status: '分类完成' })
})

const goOffline = () => {
  throw new Error('The network is gone')
}
const replyWithError = () => ({ status: 503, text: '' })

// After a successful sync, 分类完成 disappears after a pause, so the status is then empty.
test.each([
  ['the network fails, the sync continues if it is back after two pauses', goOffline, 2, 12, ''],
  ['the network fails, the sync ends after the third batch without a reply', goOffline, 3, 4, '同步失败 (4/12)'],
  ['the store has an outage, the sync then fetches all games that it missed', replyWithError, 2, 12, ''],
])('when %s', async (_, fail, pausesWithFailure, fetched, status) => {
  setSteamServices({ steamStore: 'answers' })
  const ids = Array.from({ length: 12 }, (_, index) => index + 1)
  await steamDb.saveLibraryBatch(toLibraryItems(ids, 'owned'))
  // Only the native shell retries: a page in a browser can't read the store.
  await saveProxyConfig({ ...loadProxyConfig(), enabled: true })
  vi.mocked(isNativeShell).mockReturnValue(true)
  // All pauses end at once.
  const { setTimeout } = globalThis
  const timers = vi.spyOn(globalThis, 'setTimeout').mockImplementation((run) => setTimeout(run))
  const countPauses = () => timers.mock.calls.filter(([, delay]) => delay === RETRY_DELAY_MS).length
  vi.mocked(nativeRequest).mockImplementation(async ({ url }) => {
    const id = Number(/appids=(\d+)&/.exec(url)?.[1])
    // The first four games are fetched before the failure.
    if (id >= 5 && countPauses() < pausesWithFailure) return fail()
    const response = await fetch(url)
    return { status: response.status, text: await response.text() }
  })
  await syncOfficialMetadata()
  await expect.poll(libraryWork.read).toMatchObject({ running: false, status })
  const games = await steamDb.getLibraryGames('owned')
  expect(games.filter(({ genres }) => genres?.length)).toHaveLength(fetched)
})
