import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { emptySteamDb, setSteamServices } from '@/test/steamServices'
import { SteamApiClient } from './steamApiClient'
import { steamDb } from './steamDb'

/** The URLs of all requests, without the server's address. */
const getRequestedUrls = () =>
  vi.mocked(fetch).mock.calls.map(([url]) => String(url).split(/\d+\/answers\/|\/\d{3}\//)[1])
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

test('caches the results of a search for half an hour', async () => {
  setSteamServices({ steamPrices: 'answers' })
  const client = createClient()
  expect(await client.searchGames(' ')).toEqual([])
  expect(await client.searchGames('空洞')).toMatchObject([{ id: 367520, currentPrice: 24, lowestIndex: 4 }])
  await client.searchGames('空洞')
  expect(getRequestedUrls()).toEqual(['prices/v1/steam/search?q=%E7%A9%BA%E6%B4%9E'])
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 31 * 60_000 })
  await client.searchGames('空洞')
  expect(fetch).toHaveBeenCalledTimes(2)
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

test('fetches unknown games from the price service, and the rest from the Steam store one by one', async () => {
  setSteamServices({ steamPrices: 'answers', steamStore: 'answers' })
  await steamDb.saveGamesBatch([
    { id: 1, name: '已有' },
    { id: 367520, name: 'Steam Game 367520', version: '标准版', category: '动作', isStub: true },
  ])
  const client = createClient()
  const games = await client.getGamesInfo([5, 1, 367520, 6])
  expect(games.map(getName)).toEqual(['已有', '空洞骑士', '游戏 5', '游戏 6'])
  expect(games[1]).toMatchObject({ version: '标准版', category: '动作', isStub: false })
  const details = (ids: string) => `store/api/appdetails?appids=${ids}&cc=cn&l=schinese`
  expect(getRequestedUrls()).toEqual([
    'prices/v1/steam/info?ids=5,367520,6',
    details('5,6'),
    details('5'),
    details('6'),
  ])
  clearRequests()
  expect(await client.getGamesInfo([5, 6])).toHaveLength(2)
  expect(getRequestedUrls()).toEqual([])
  await client.getGamesInfo([7, 8])
  expect(getRequestedUrls().slice(1)).toEqual([details('7'), details('8')])
  clearRequests()
  vi.mocked(fetch).mockRejectedValue(new TypeError('Failed to fetch'))
  await client.fetchOfficialDetails([9, 10])
  expect(getRequestedUrls()).toEqual([details('9')])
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
  vi.setSystemTime(Date.now() + 5 * 60_000)
  expect(await client.fetchOfficialDetails([1])).toHaveLength(1)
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
