import type { DBSchema, IDBPDatabase, IDBPObjectStore } from 'idb'
import { indexedDatabase, withDatabase } from '@/platform/indexedDatabase'
import { isRecord, parseJsonOrThrow } from '@/platform/storedValue'
import { matchesName } from './matchesName'
import {
  type DBGame,
  mergeGame,
  placeholderGame,
  readAmount,
  readAppId,
  type SteamSeedRecord,
  toGame,
  transformSeed,
} from './steamGames'

export type LibraryStatus = 'owned' | 'wishlist'

/** A game in the user's library. The times are ISO strings. */
export type DBLibraryItem = { id: number; status: LibraryStatus; addedAt: string; lastSync: string }

export type PricePoint = {
  /** The app id, "_" and the time in epoch milliseconds. */
  id: string
  gameId: number
  /** In yuan. */
  price: number
  currency: 'CNY'
  timestamp: string
}

interface SteamSchema extends DBSchema {
  games: { key: number; value: DBGame; indexes: { name: string; discount: number; searchTokens: string } }
  myLibrary: { key: number; value: DBLibraryItem; indexes: { status: string } }
  priceIndex: { key: string; value: PricePoint; indexes: { gameId: number; timestamp: string } }
}
type SteamDatabase = IDBPDatabase<SteamSchema>
type StoreName = 'games' | 'myLibrary' | 'priceIndex'
type GameStore<Mode extends IDBTransactionMode> = IDBPObjectStore<SteamSchema, ['games'], 'games', Mode>
type LibraryStore = IDBPObjectStore<SteamSchema, ['myLibrary'], 'myLibrary', 'readwrite'>
/** The object store of the games, in a transaction of any mode. */
type ReadableGames = { get: (id: number) => Promise<DBGame | undefined> }

const openDatabase = indexedDatabase<SteamSchema>('solvane_steam_db', 1, (db) => {
  const games = db.createObjectStore('games', { keyPath: 'id' })
  games.createIndex('name', 'name')
  games.createIndex('discount', 'discount')
  games.createIndex('searchTokens', 'searchTokens', { multiEntry: true })
  db.createObjectStore('myLibrary', { keyPath: 'id' }).createIndex('status', 'status')
  const prices = db.createObjectStore('priceIndex', { keyPath: 'id' })
  prices.createIndex('gameId', 'gameId')
  prices.createIndex('timestamp', 'timestamp')
})

/** Drops fields of a wrong type, which an import may have saved: they would crash the screens that show the game. */
const toValidGame = (game: DBGame | undefined) => game && toGame(game)
const toValidGames = (games: readonly (DBGame | undefined)[]) => games.flatMap((game) => toValidGame(game) ?? [])

type Transaction = { done: Promise<void>; abort: () => void }

/**
 * Saves all records or none. If one fails, the others reject with an `AbortError`; this throws the actual reason. Call
 * `put` in async functions: it may throw instead of rejecting, and nothing would handle the rejections of the others.
 */
async function writeAllOrNone(transaction: Transaction, write: () => Promise<unknown>) {
  const writing = write().catch((error: unknown) => {
    try {
      transaction.abort()
    } catch {
      // The transaction has already ended.
    }
    throw error
  })
  const results = await Promise.allSettled([writing, transaction.done])
  const reasons = results.flatMap((result) => (result.status === 'rejected' ? [result.reason] : []))
  if (reasons.length > 0) throw reasons.find(({ name }) => name !== 'AbortError') ?? reasons[0]
}

async function deleteStatus(library: LibraryStore, status: LibraryStatus) {
  const ids = await library.index('status').getAllKeys(status)
  await Promise.all(ids.map((id) => library.delete(id)))
}

const STATUSES: readonly LibraryStatus[] = ['owned', 'wishlist']
/** Everything except Latin letters, digits, "_", spaces and Chinese characters. */
const SEPARATORS = /[^a-z0-9_\s\u4e00-\u9fa5]/g

/** Stores the catalogue of Steam games with their prices, the user's library, and a price history. */
export class SteamDb {
  private static instance?: SteamDb
  static getInstance() {
    SteamDb.instance ??= new SteamDb()
    return SteamDb.instance
  }

  /** The URL of the page. Workers have no document, so they must set it. */
  page = globalThis.document?.baseURI
  private seeding?: { database: SteamDatabase; done: Promise<void> }

  /** Opens the database, and fills an empty one with the initial catalogue. */
  init(): Promise<SteamDatabase> {
    return this.use(async (database) => database)
  }

  /** Saves the initial catalogue if there are no games yet. All other methods do this when they open the database. */
  checkAndSeed(): Promise<void> {
    return withDatabase(openDatabase, (database) => this.seed(database))
  }

  private async seed(database: SteamDatabase) {
    try {
      if ((await database.count('games')) > 0) return
      console.log('Steam DB is empty, seeding from initial data...')
      const response = await fetch(new URL(`${import.meta.env.BASE_URL}data/steamgame.json`, this.page))
      if (!response.ok) return
      const seeds: SteamSeedRecord[] = await response.json()
      const games = seeds.map(transformSeed)
      const transaction = database.transaction('games', 'readwrite')
      // Another tab or a worker may have filled it meanwhile, with more complete records.
      const isEmpty = (await transaction.store.count()) === 0
      await writeAllOrNone(transaction, async () => isEmpty && this.putGames(transaction.store, games))
      console.log(`Seeded ${games.length} games into DB.`)
    } catch (error) {
      console.error('Failed to seed Steam DB:', error)
    }
  }

  /** Uses the open database, with the initial catalogue. */
  private use<Result>(work: (database: SteamDatabase) => Promise<Result>): Promise<Result> {
    return withDatabase(openDatabase, async (database) => {
      if (this.seeding?.database !== database) this.seeding = { database, done: this.seed(database) }
      await this.seeding.done
      return work(database)
    })
  }

  // --- games --------------------------------------------------------------------------------------------------------

  /** Overwrites the records of these games. Use `mergeGamesBatch` for data from outside, which may be incomplete. */
  saveGamesBatch(games: readonly DBGame[]): Promise<void> {
    return this.use((database) => {
      const transaction = database.transaction('games', 'readwrite')
      return writeAllOrNone(transaction, () => this.putGames(transaction.store, games))
    })
  }

  /** Merges data from outside into the stored records, and resolves to the merged records. */
  mergeGamesBatch(games: readonly DBGame[], options?: { fromFile?: boolean }): Promise<DBGame[]> {
    return this.use(async (database) => {
      const transaction = database.transaction('games', 'readwrite')
      const merged = new Map<number, DBGame>()
      const merge = async () => {
        const stored = await Promise.all(games.map(({ id }) => transaction.store.get(id)))
        for (const [index, game] of games.entries()) {
          merged.set(game.id, mergeGame(merged.get(game.id) ?? toValidGame(stored[index]), game, options))
        }
        await this.putGames(transaction.store, [...merged.values()])
      }
      await writeAllOrNone(transaction, merge)
      return [...merged.values()]
    })
  }

  /** Also updates `searchTokens` of the passed records. */
  private async putGames(store: GameStore<'readwrite'>, games: readonly DBGame[]) {
    await Promise.all(
      games.map(async (game) => {
        const names = [game.name, game.englishName, game.version]
        game.searchTokens = [...new Set(names.flatMap((name) => this.generateSearchTokens(name)))]
        return store.put(game)
      }),
    )
  }

  /** Splits a text into lower-case words. A run of Chinese characters counts as one word. */
  generateSearchTokens(text?: string): string[] {
    return (text ?? '').toLowerCase().replace(SEPARATORS, ' ').split(/\s+/).filter(Boolean)
  }

  /** Returns games whose app id contains the query's digits, then those whose name matches. */
  async searchGames(query: string, limit = 50): Promise<DBGame[]> {
    const digits = query.trim()
    const byId = /^\d+$/.test(digits) ? await this.searchIds(digits, limit) : []
    if (byId.length >= limit) return byId
    const foundIds = new Set(byId.map(({ id }) => id))
    const byName = await this.use((database) => this.tokenSearch(database, query, limit - byId.length))
    return [...byId, ...byName.filter(({ id }) => !foundIds.has(id))]
  }

  /** Filters the keys first: reading all records of the catalogue would take many times as long. */
  private async searchIds(digits: string, limit: number) {
    const ids = await this.use((database) => database.getAllKeys('games'))
    return this.getGamesByIds(ids.filter((id) => String(id).includes(digits)).slice(0, limit))
  }

  /** A word of the game must start with the first word of the query. The other words can match anywhere. */
  async tokenSearch(database: SteamDatabase, query: string, limit: number): Promise<DBGame[]> {
    const words = this.generateSearchTokens(query)
    const [first] = words
    if (!first) return []
    const found = new Map<number, DBGame>()
    // All words that start with `first`.
    const range = IDBKeyRange.bound(first, `${first}\uffff`)
    const index = database.transaction('games').store.index('searchTokens')
    for (let cursor = await index.openCursor(range); cursor && found.size < limit; cursor = await cursor.continue()) {
      const game = toValidGame(cursor.value)
      if (!game) continue
      const texts = [...(game.searchTokens ?? []), game.englishName?.toLowerCase() ?? '']
      if (words.every((word) => texts.some((text) => text.includes(word)))) found.set(game.id, game)
    }
    return [...found.values()]
  }

  /** Filters the index of names first: reading all records of the catalogue would take many times as long. */
  async findGamesByName(text: string): Promise<DBGame[]> {
    const ids = await this.use(async (database) => {
      const found: number[] = []
      const names = database.transaction('games').store.index('name')
      for (let cursor = await names.openKeyCursor(); cursor; cursor = await cursor.continue()) {
        if (matchesName({ name: cursor.key }, text)) found.push(cursor.primaryKey)
      }
      return found
    })
    return this.getGamesByIds(ids.sort((one, other) => one - other))
  }

  async getGamesByIds(ids: readonly number[]): Promise<DBGame[]> {
    const validIds = [...new Set(ids.filter(Number.isFinite))]
    if (validIds.length === 0) return []
    try {
      return await this.use(async (database) => {
        const { store } = database.transaction('games')
        return toValidGames(await Promise.all(validIds.map((id) => store.get(id).catch(() => undefined))))
      })
    } catch (error) {
      console.error('Failed to get games by ids from DB', error)
      return []
    }
  }

  async getGamesCount(): Promise<number> {
    try {
      return await this.use((database) => database.count('games'))
    } catch (error) {
      console.error('Failed to get games count', error)
      return 0
    }
  }

  /** One page of the catalogue, sorted by app id. */
  async getAllGames(page = 1, pageSize = 50): Promise<DBGame[]> {
    try {
      return await this.use(async (database) => {
        const { store } = database.transaction('games')
        const start = (page - 1) * pageSize
        if (start === 0) return toValidGames(await store.getAll(undefined, pageSize))
        const cursor = await (await store.openKeyCursor())?.advance(start)
        return cursor ? toValidGames(await store.getAll(IDBKeyRange.lowerBound(cursor.key), pageSize)) : []
      })
    } catch (error) {
      console.error('Failed to get all games from DB', error)
      return []
    }
  }

  // --- the library --------------------------------------------------------------------------------------------------

  /** A game is either owned or wishlisted. With `clearFirst`, items of one status replace the list of that status. */
  saveLibraryBatch(items: readonly DBLibraryItem[], clearFirst = false): Promise<void> {
    const status = items[0]?.status
    const replacesList = clearFirst && items.every((item) => item.status === status)
    return this.use((database) => {
      const transaction = database.transaction('myLibrary', 'readwrite')
      const { store } = transaction
      return writeAllOrNone(transaction, async () => {
        if (replacesList && status) await deleteStatus(store, status)
        await Promise.all(items.map(async (item) => store.put(item)))
      })
    })
  }

  clearLibraryStatus(status: LibraryStatus): Promise<void> {
    return this.use((database) => {
      const transaction = database.transaction('myLibrary', 'readwrite')
      return writeAllOrNone(transaction, () => deleteStatus(transaction.store, status))
    })
  }

  clearLibrary(): Promise<void> {
    return this.use((database) => database.clear('myLibrary'))
  }

  getLibraryCount(status?: LibraryStatus): Promise<number> {
    return this.use((database) =>
      status ? database.countFromIndex('myLibrary', 'status', status) : database.count('myLibrary'),
    )
  }

  /** Unlike `getLibraryCount`, ignores items without a valid status, which a backup may contain. */
  async getLibraryAllCount(): Promise<number> {
    const counts = await Promise.all(STATUSES.map((status) => this.getLibraryCount(status)))
    return counts.reduce((total, count) => total + count, 0)
  }

  /** The app ids of one status, in ascending order. */
  getLibraryIds(status: LibraryStatus): Promise<number[]> {
    return this.use((database) => database.getAllKeysFromIndex('myLibrary', 'status', status))
  }

  /** One page of the library, sorted by app id. */
  async getLibraryGames(status?: LibraryStatus, page = 1, pageSize = 50): Promise<DBGame[]> {
    const ids = await (status ? this.getLibraryIds(status) : this.use((database) => database.getAllKeys('myLibrary')))
    return this.readPage(ids, page, pageSize)
  }

  /** One page of all owned and wishlisted games, sorted by app id. */
  async getLibraryAllGames(page = 1, pageSize = 50): Promise<DBGame[]> {
    const ids = (await Promise.all(STATUSES.map((status) => this.getLibraryIds(status)))).flat()
    return this.readPage(
      ids.sort((one, other) => one - other),
      page,
      pageSize,
    )
  }

  private readPage(ids: readonly number[], page: number, pageSize: number) {
    const items = ids.slice((page - 1) * pageSize, page * pageSize).map((id) => ({ id }))
    return this.use((database) => this.resolveGamesForItems(items, database.transaction('games').store))
  }

  /** Reads the games of library items. Those missing in the catalogue become placeholders. */
  resolveGamesForItems(items: readonly Pick<DBLibraryItem, 'id'>[], games: ReadableGames): Promise<DBGame[]> {
    return Promise.all(items.map(async ({ id }) => toValidGame(await games.get(id)) ?? placeholderGame(id)))
  }

  // --- prices -------------------------------------------------------------------------------------------------------

  async addPricePoint(point: PricePoint): Promise<void> {
    await this.use((database) => database.put('priceIndex', point))
  }

  getPricePoints(gameId: number): Promise<PricePoint[]> {
    return this.use((database) => database.getAllFromIndex('priceIndex', 'gameId', gameId))
  }

  // --- backups ------------------------------------------------------------------------------------------------------

  async exportData(): Promise<string> {
    const [games, myLibrary, priceIndex] = await this.use((database) => {
      const transaction = database.transaction(['games', 'myLibrary', 'priceIndex'])
      return Promise.all([
        transaction.objectStore('games').getAll(),
        transaction.objectStore('myLibrary').getAll(),
        transaction.objectStore('priceIndex').getAll(),
      ])
    })
    return JSON.stringify({ version: 1, timestamp: new Date().toISOString(), data: { games, myLibrary, priceIndex } })
  }

  async importData(text: string): Promise<void> {
    await this.restoreBackup(parseJsonOrThrow(text))
  }

  /**
   * Like `importData`, for a file that is already parsed. Replaces the object stores that the backup contains: all of
   * them, or none if that fails.
   */
  async restoreBackup(backup: unknown): Promise<void> {
    const collections = readCollections(backup)
    if (collections.length === 0) return
    await this.use((database) => {
      const transaction = database.transaction(
        collections.map(([name]) => name),
        'readwrite',
      )
      const replace = ([name, records]: (typeof collections)[number]) => {
        const store = transaction.objectStore(name)
        // `readCollections` has validated the records for this store, which the compiler can't know.
        return [store.clear(), ...records.map(async (record) => store.put(record as never))]
      }
      return writeAllOrNone(transaction, async () => Promise.all(collections.flatMap(replace)))
    })
  }
}

const withField = <T extends object>(record: T, name: string, value: unknown) =>
  value === undefined ? undefined : { ...record, [name]: value }

/** Functions that validate the records of a backup. They return `undefined` if a record has no key. */
const RECORD_READERS: {
  readonly [Name in StoreName]: (record: Readonly<Record<string, unknown>>) => object | undefined
} = {
  games: toGame,
  myLibrary: (item) => withField(item, 'id', readAppId(item.id)),
  priceIndex: (point) =>
    withField(
      { ...point, gameId: readAppId(point.gameId), price: readAmount(point.price) },
      'id',
      typeof point.id === 'string' ? point.id : undefined,
    ),
}

const isStoreName = (name: string): name is StoreName => Object.hasOwn(RECORD_READERS, name)

function readCollections(backup: unknown): [StoreName, object[]][] {
  const invalid = () => new Error('Invalid export format')
  if (!isRecord(backup) || !isRecord(backup.data)) throw invalid()
  return Object.entries(backup.data).map(([name, list]) => {
    if (!isStoreName(name) || !Array.isArray(list)) throw invalid()
    const records = list.map((record) => (isRecord(record) ? RECORD_READERS[name](record) : undefined))
    if (records.includes(undefined)) throw invalid()
    return [name, records.filter((record) => record !== undefined)]
  })
}

export const steamDb = SteamDb.getInstance()
