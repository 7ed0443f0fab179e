import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { emptySteamDb, setSteamServices } from '@/test/steamServices'
import { MINUTE_MS } from '@/utils/days'
import { SteamApiClient } from './steamApiClient'
import { steamDb } from './steamDb'
import type { DBGame } from './steamGames'

/** The URLs of all requests, without the origin of the test server and its behaviour, such as "answers". */
const getRequestedUrls = () =>
  vi.mocked(fetch).mock.calls.map(([url]) => String(url).replace(/^http:\/\/[^/]+\/\w+\//, ''))
const clearRequests = () => vi.mocked(fetch).mockClear()

const getName = ({ name }: { name: string }) => name

beforeEach(async () => {
  await emptySteamDb()
  setSteamServices()
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockImplementation(() => {})
  await steamDb.init()
  vi.spyOn(window, 'fetch')
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const createClient = () => new SteamApiClient(steamDb)

const getDetailsUrl = (ids: string) => `store/api/appdetails?appids=${ids}&cc=cn&l=schinese`

test('caches the results of a search for half an hour', async () => {
  setSteamServices({ steamPrices: 'answers' })
  const client = createClient()
  expect(await client.searchGames('空洞')).toMatchObject([{ id: 367520, currentPrice: 24, lowestIndex: 4 }])
  await client.searchGames('空洞')
  expect(getRequestedUrls()).toEqual(['prices/v1/steam/search?q=%E7%A9%BA%E6%B4%9E'])
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 31 * MINUTE_MS })
  await client.searchGames('空洞')
  expect(fetch).toHaveBeenCalledTimes(2)
})

test('finds nothing for an empty query, without a request', async () => {
  setSteamServices({ steamPrices: 'answers' })
  expect(await createClient().searchGames(' ')).toEqual([])
  expect(fetch).not.toHaveBeenCalled()
})

test('uses the number at the start of a query as an app id only if no name matches', async () => {
  await steamDb.saveGamesBatch([{ id: 381780, name: '80 Days' }])
  setSteamServices({ steamPrices: '500', steamStore: 'answers' })
  expect((await createClient().searchGames('80 Days')).map(getName)).toEqual(['80 Days'])
  expect((await createClient().searchGames('81 Days')).map(getName)).toEqual(['游戏 81'])
})

test('a search without results rejects only if the price service failed', async () => {
  expect(await createClient().searchGames('没有')).toEqual([])
  setSteamServices({ steamPrices: '500' })
  await expect(createClient().searchGames('没有')).rejects.toThrow('HTTP error! status: 500')
})

test('fetches unknown games from the price service, and the rest from the Steam store', async () => {
  setSteamServices({ steamPrices: 'answers', steamStore: 'answers' })
  await steamDb.saveGamesBatch([
    { id: 1, name: '已有' },
    { id: 367520, name: 'Steam Game 367520', version: '标准版', category: '动作', isStub: true },
  ])
  const games = await createClient().getGamesInfo([5, 1, 367520])
  expect(games.map(getName)).toEqual(['已有', '空洞骑士', '游戏 5'])
  expect(games[1]).toMatchObject({ version: '标准版', category: '动作', isStub: false })
  expect(getRequestedUrls()).toEqual(['prices/v1/steam/info?ids=5,367520', getDetailsUrl('5')])
})

test('fetches a game only once, and then reads it from the catalogue', async () => {
  setSteamServices({ steamStore: 'answers' })
  await createClient().getGamesInfo([5])
  clearRequests()
  expect((await createClient().getGamesInfo([5])).map(getName)).toEqual(['游戏 5'])
  expect(getRequestedUrls()).toEqual([])
})

test('requests the prices of another country', async () => {
  await createClient().fetchOfficialDetails([5], 'us')
  expect(getRequestedUrls()).toEqual([expect.stringContaining('&cc=us&')])
})

test('requests games one by one after the store has rejected a request for several', async () => {
  // This store answers requests for one game, and rejects all others.
  setSteamServices({ steamStore: 'answers' })
  const client = createClient()
  expect(await client.fetchOfficialDetails([5, 6])).toHaveLength(2)
  expect(getRequestedUrls()).toEqual([getDetailsUrl('5,6'), getDetailsUrl('5'), getDetailsUrl('6')])
  clearRequests()
  expect(await client.fetchOfficialDetails([7, 8])).toHaveLength(2)
  expect(getRequestedUrls()).toEqual([getDetailsUrl('7'), getDetailsUrl('8')])
})

test('sends no further requests for single games if the store does not reply to one', async () => {
  setSteamServices({ steamStore: 'answers' })
  const client = createClient()
  // From now on, the client requests games one by one.
  await client.fetchOfficialDetails([5, 6])
  clearRequests()
  vi.mocked(fetch).mockRejectedValue(new TypeError('Failed to fetch'))
  await client.fetchOfficialDetails([9, 10])
  expect(getRequestedUrls()).toEqual([getDetailsUrl('9')])
})

test('sends no requests to the store for five minutes after it has blocked one', async () => {
  setSteamServices({ steamStore: '429' })
  vi.useFakeTimers({ toFake: ['Date'] })
  const client = createClient()
  expect(await client.getGamesInfo([1])).toEqual([])
  setSteamServices({ steamStore: 'answers' })
  clearRequests()
  expect(await client.fetchOfficialDetails([1])).toEqual([])
  expect(getRequestedUrls()).toEqual([])
  vi.setSystemTime(Date.now() + 5 * MINUTE_MS)
  expect(await client.fetchOfficialDetails([1])).toHaveLength(1)
})

test('in the background, waits until the store is open again, and repeats the request that it has blocked', async () => {
  setSteamServices({ steamStore: '429' })
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout'] })
  let found: DBGame[] = []
  void createClient()
    .getGamesInfo([5], false, true)
    .then((games) => {
      found = games
    })
  await vi.waitFor(() => expect(getRequestedUrls()).toHaveLength(1))
  setSteamServices({ steamStore: 'answers' })
  await vi.waitFor(async () => {
    await vi.advanceTimersByTimeAsync(MINUTE_MS)
    expect(found.map(getName)).toEqual(['游戏 5'])
  })
})

test('fetches a known game again only if forced', async () => {
  setSteamServices({ steamStore: 'answers' })
  await steamDb.saveGamesBatch([{ id: 5, name: '旧名' }])
  expect((await createClient().getGamesInfo([5])).map(getName)).toEqual(['旧名'])
  expect((await createClient().getGamesInfo([5], true)).map(getName)).toEqual(['游戏 5'])
})

test('adds known prices to the price history of the game', async () => {
  const client = createClient()
  await client.trackPriceChange({ id: 5, name: '游戏 5', currentPrice: 42 })
  await client.trackPriceChange({ id: 5, name: '游戏 5', currentPrice: null })
  await client.trackPriceChange({ id: 6, name: '游戏 6', currentPrice: 30 })
  expect(await client.getPriceHistory(5)).toMatchObject([{ price: 42, currency: 'CNY' }])
})

test('returns the three cheapest regions below the Chinese price', () => {
  const prices = [90, 80, 95, undefined, 0, 70, 110].map((cny) => ({ code: 'HK', name: '中国香港', cny }))
  const cheaper = createClient().getTop3Cheaper({ id: 1, name: '', currentPrice: 100, prices })
  expect(cheaper.map(({ cny }) => cny)).toEqual([70, 80, 90])
})

test('returns no region for the index −1, which stands for China', () => {
  const client = createClient()
  expect([client.getRegionByIndex(-1), client.getRegionByIndex(13)?.code]).toEqual([undefined, 'HK'])
})
