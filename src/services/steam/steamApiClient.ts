import { isNativeShell } from '@/platform/shell'
import { isRecord, parseJsonOrThrow } from '@/platform/storedValue'
import { MINUTE_MS } from '@/utils/days'
import { loadProxyConfig } from '../ai/proxyConfig'
import { SERVICE_URLS } from '../serviceUrls'
import { createRateLimiter } from './rateLimiter'
import { type RegionPrice, STEAM_REGIONS } from './regions'
import { requestText } from './requestText'
import { type PricePoint, type SteamDb, steamDb } from './steamDb'
import { type DBGame, transformGames, transformStoreDetails } from './steamGames'

const REQUEST_TIMEOUT_MS = 20_000
const CACHE_TTL = 30 * MINUTE_MS
export const DETAILS_BATCH_SIZE = 10
const MAX_LOCAL_RESULTS = 100
const BAD_REQUEST = 400
/** The HTTP statuses with which the store blocks a client that has sent too many requests. */
const BLOCKING_STATUSES = [403, 429]

/** `status` is set if the service replied with an HTTP error. */
class RequestError extends Error {
  readonly status: number | undefined
  constructor(message: string, status?: number) {
    super(message)
    this.status = status
  }
}

const toHttpError = (status: number) => new RequestError(`HTTP error! status: ${status}`, status)

/** Whether the service replied with an HTTP error. If `statuses` are given, it must be one of them. */
const isHttpError = (error: unknown, ...statuses: number[]) =>
  error instanceof RequestError &&
  error.status !== undefined &&
  (statuses.length === 0 || statuses.includes(error.status))

/** Whether requests go through the native shell. Otherwise CORS prevents reading the Steam store. */
export function canReadSteamStore(): boolean {
  const { enabled, type } = loadProxyConfig()
  return enabled && type === 'system' && isNativeShell()
}

export const hasPriceService = () => !!SERVICE_URLS.steamPrices

type StoreDetails = {
  games: DBGame[]
  /** The number of requested ids up to the last one that the store has answered. */
  answered: number
  /** Includes the ids after that one for which the store replied with an error: it may have an outage. */
  answeredOrFailed: number
}

/** Fetches games from the price service and the Steam store, and updates the catalogue with them. */
export class SteamApiClient {
  private static instance?: SteamApiClient
  static getInstance() {
    SteamApiClient.instance ??= new SteamApiClient(steamDb)
    return SteamApiClient.instance
  }

  private readonly db: SteamDb
  private readonly cache = new Map<string, { data: unknown; timestamp: number }>()
  private readonly rateLimiter = createRateLimiter()
  /** Set when the store has rejected a request for several games. */
  private storeRejectsBatches = false

  constructor(db: SteamDb) {
    this.db = db
  }

  // --- requests -----------------------------------------------------------------------------------------------------

  async requestJson(url: string): Promise<unknown> {
    try {
      const byShell = canReadSteamStore()
      const headers = byShell ? { Accept: 'application/json' } : undefined
      return parseJsonOrThrow(await requestText({ url, headers, timeoutMs: REQUEST_TIMEOUT_MS, byShell }, toHttpError))
    } catch (error) {
      console.error('Network request failed:', error)
      const reason = (error instanceof Error && error.message) || 'Unknown error'
      const status = error instanceof RequestError ? error.status : undefined
      throw new RequestError(`Failed to fetch data from ${url}: ${reason}`, status)
    }
  }

  async fetchWithCache(url: string): Promise<unknown> {
    const timestamp = Date.now()
    const cached = this.cache.get(url)
    if (cached && timestamp - cached.timestamp < CACHE_TTL) return cached.data
    try {
      const data = await this.requestJson(url)
      this.cache.set(url, { data, timestamp })
      return data
    } catch (error) {
      console.error('Fetch failed:', error)
      throw error
    }
  }

  /** At the rate limit, background requests wait, and others reject. With `retry`, repeats a blocked request once. */
  private async requestFromStore(path: string, background = false, retry = false): Promise<unknown> {
    await this.rateLimiter.take(background)
    try {
      return await this.requestJson(SERVICE_URLS.steamStore + path)
    } catch (error) {
      if (!isHttpError(error, ...BLOCKING_STATUSES)) throw error
      this.rateLimiter.close()
      if (!retry) throw error
    }
    return this.requestFromStore(path, background)
  }

  /** Fetches the data of the user who is signed in at Steam, such as their library. */
  fetchUserdata(): Promise<unknown> {
    return this.requestFromStore('/dynamicstore/userdata/')
  }

  // --- games --------------------------------------------------------------------------------------------------------

  /** Searches by app id or name. Results of the price service are not saved in the catalogue. */
  async searchGames(query: string): Promise<DBGame[]> {
    const text = query.trim()
    if (!text) return []
    const leadingNumber = Number.parseInt(text, 10)
    if (String(leadingNumber) === text) {
      const games = await this.getGamesInfo([leadingNumber])
      if (games.length > 0) return games
    }
    let failure: unknown
    if (hasPriceService()) {
      try {
        const url = `${SERVICE_URLS.steamPrices}/search?q=${encodeURIComponent(query)}`
        return transformGames(await this.fetchWithCache(url))
      } catch (error) {
        console.warn('Search API failed, trying official details fallback', error)
        failure = error
      }
    }
    const local = await this.db.searchGames(query, MAX_LOCAL_RESULTS).catch(() => [])
    if (local.length > 0) return local
    // The number may also belong to a name, such as "80 Days", so it is tried as an app id last.
    if (!Number.isNaN(leadingNumber)) return this.getGamesInfo([leadingNumber])
    if (failure) throw failure
    return []
  }

  /**
   * Returns the records of these games. Fetches and saves those that are missing in the catalogue or are only stubs;
   * omits them if that fails. If none is missing, `force` fetches all of them again. At the rate limit, requests with
   * `background` wait.
   */
  async getGamesInfo(ids: readonly number[], force = false, background = false): Promise<DBGame[]> {
    const wanted = [...new Set(ids)]
    const result = new Map<number, DBGame>()
    const getMissingIds = () => wanted.filter((id) => !result.has(id))
    const add = (games: readonly DBGame[]) => {
      for (const game of games) result.set(game.id, game)
    }
    const known = await this.db.getGamesByIds(wanted)
    add(known.filter(({ isStub }) => !isStub))
    try {
      const unknownIds = getMissingIds()
      if (unknownIds.length > 0 && hasPriceService()) {
        const response = await this.fetchWithCache(`${SERVICE_URLS.steamPrices}/info?ids=${unknownIds.join()}`)
        add(await this.db.mergeGamesBatch(transformGames(response)))
      }
      const missing = getMissingIds()
      const outdated = missing.length === 0 && force ? wanted : missing
      if (outdated.length > 0)
        add(await this.db.mergeGamesBatch(await this.fetchOfficialDetails(outdated, 'cn', background)))
    } catch (error) {
      console.error('Failed to fetch game info, using stubs', error)
      // Not saved, as saving may be what failed. The next look-up fetches these games again.
      add(await this.fetchOfficialDetails(getMissingIds(), 'cn', background))
    }
    return [...result.values()]
  }

  /** Fetches games from the Steam store. Never rejects; omits those that could not be fetched. */
  async fetchOfficialDetails(ids: readonly number[], country = 'cn', background = false): Promise<DBGame[]> {
    const games: DBGame[] = []
    for (let start = 0; start < ids.length; start += DETAILS_BATCH_SIZE) {
      const batch = ids.slice(start, start + DETAILS_BATCH_SIZE)
      games.push(...(await this.fetchDetailsBatch(batch, { country, background, retry: background })).games)
    }
    return games
  }

  /** Like `fetchOfficialDetails`, but for at most `DETAILS_BATCH_SIZE` games. Long syncs pass `background`. */
  async fetchDetailsBatch(
    ids: readonly number[],
    { country = 'cn', background = false, retry = false } = {},
  ): Promise<StoreDetails> {
    const requestDetails = async (batch: readonly number[]): Promise<StoreDetails> => {
      const path = `/api/appdetails?appids=${batch.join()}&cc=${country}&l=schinese`
      const response = await this.requestFromStore(path, background, retry)
      const entries = isRecord(response) ? response : {}
      const games = batch.flatMap((id) => transformStoreDetails(id, entries[id]) ?? [])
      return { games, answered: batch.length, answeredOrFailed: batch.length }
    }
    const logFailure = (batch: readonly number[], error: unknown) =>
      console.error(`Failed to fetch official details for batch ${batch.join()}`, error)
    if (ids.length > 1 && !this.storeRejectsBatches) {
      try {
        return await requestDetails(ids)
      } catch (error) {
        if (!isHttpError(error, BAD_REQUEST)) {
          logFailure(ids, error)
          return { games: [], answered: 0, answeredOrFailed: 0 }
        }
        // From now on, the games are requested one by one.
        this.storeRejectsBatches = true
      }
    }
    const details: StoreDetails = { games: [], answered: 0, answeredOrFailed: 0 }
    for (const [index, id] of ids.entries()) {
      try {
        details.games.push(...(await requestDetails([id])).games)
        details.answered = index + 1
      } catch (error) {
        logFailure([id], error)
        // If the store doesn't reply or has blocked us, the other requests would fail, too.
        if (!isHttpError(error) || isHttpError(error, ...BLOCKING_STATUSES)) break
      }
      details.answeredOrFailed = index + 1
    }
    return details
  }

  // --- regions and prices -------------------------------------------------------------------------------------------

  /** Up to three regions where the game costs less than in China, the cheapest first. A price of 0 is unknown. */
  getTop3Cheaper({ currentPrice, prices = [] }: DBGame): (RegionPrice & { cny: number })[] {
    if (!currentPrice) return []
    return prices
      .filter((price): price is RegionPrice & { cny: number } => !!price.cny && price.cny < currentPrice)
      .sort((one, other) => one.cny - other.cny)
      .slice(0, 3)
  }

  getRegionByIndex(index: number | undefined): { code: string; name: string } | undefined {
    return index === undefined ? undefined : STEAM_REGIONS[index]
  }

  /** Adds the current price to the price history, which backups contain. */
  async trackPriceChange({ id, currentPrice }: DBGame): Promise<void> {
    if (!currentPrice) return
    const now = new Date()
    await this.db.addPricePoint({
      id: `${id}_${now.getTime()}`,
      gameId: id,
      price: currentPrice,
      currency: 'CNY',
      timestamp: now.toISOString(),
    })
  }

  getPriceHistory(gameId: number): Promise<PricePoint[]> {
    return this.db.getPricePoints(gameId)
  }
}
