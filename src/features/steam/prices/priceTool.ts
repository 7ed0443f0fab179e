/** The state and actions of the price tool. */

import { number, object } from 'valibot'
import { removeText } from '@/platform/keyValueStore'
import { storedValue } from '@/platform/storedValue'
import { SteamApiClient } from '@/services/steam/steamApiClient'
import { steamDb } from '@/services/steam/steamDb'
import type { DBGame } from '@/services/steam/steamGames'
import { latestRequest } from '@/utils/latestRequest'
import { observable } from '@/utils/observable'
import type { Direction } from '../games/DirectionButton'
import { copyLegacyLibrary, LEGACY_LIBRARY } from '../games/legacyLibrary'
import { EMPTY_LIBRARY, type LibrarySummary, readLibrarySummary } from '../games/librarySummary'
import { createStubQueue } from '../games/stubQueue'

export type LibraryTab = 'all' | 'wishlist' | 'owned'
export type SortKey = 'name' | 'price' | 'discount'

export type PriceToolState = LibrarySummary & {
  /** `search` for search results. */
  tab: LibraryTab | 'search'
  shown: readonly DBGame[]
  searching: boolean
  loading: boolean
  /** Progress or result of an import. */
  status: string
  error: string
  sortKey: SortKey
  direction: Direction
}

const COUNTS_KEY = 'solvane_steam_library_counts'
const storedCounts = storedValue(COUNTS_KEY, object({ owned: number(), wishlist: number() }), () => ({
  owned: 0,
  wishlist: 0,
}))
/** The key of a cache of earlier versions. */
const LEGACY_GAMES = 'solvane_steam_library_games_cache_v1'

const MAX_LIBRARY_GAMES = 10_000
const MAX_CATALOGUE_GAMES = 2000
/** If the device finds this many games, the price service isn't called. */
const ENOUGH_HITS = 5

const compareNames = new Intl.Collator().compare
const COMPARISONS: Readonly<Record<SortKey, (one: DBGame, other: DBGame) => number>> = {
  name: (one, other) => compareNames(one.name, other.name),
  price: (one, other) => (one.currentPrice ?? 0) - (other.currentPrice ?? 0),
  // Reversed, so ascending order begins with the greatest discount.
  discount: (one, other) => (other.discount ?? 0) - (one.discount ?? 0),
}

function sortGames(games: readonly DBGame[], key: SortKey, direction: Direction): DBGame[] {
  const sign = direction === 'asc' ? 1 : -1
  return games.toSorted((one, other) => sign * COMPARISONS[key](one, other))
}

const joinGames = (games: readonly DBGame[], others: readonly DBGame[]) => {
  const ids = new Set(games.map(({ id }) => id))
  return [...games, ...others.filter(({ id }) => !ids.has(id))]
}

/** Searches the word index. If that finds few games, adds those with the text anywhere in their names. */
async function searchCatalogue(query: string): Promise<DBGame[]> {
  const hits = await steamDb.searchGames(query)
  return hits.length < ENOUGH_HITS ? joinGames(hits, await steamDb.findGamesByName(query)) : hits
}

/**
 * Whether a game lacks its name or its Chinese price, which the services may have. Not the same as `isStub`: games from
 * a CSV file are stubs even with both.
 */
const lacksDetails = ({ id, name, currentPrice }: DBGame) =>
  id > 0 && (name.startsWith('AppID:') || currentPrice == null)

export type PriceTool = ReturnType<typeof createPriceTool>

export function createPriceTool() {
  const state = observable<PriceToolState>({
    tab: 'all',
    shown: [],
    searching: false,
    loading: false,
    ...EMPTY_LIBRARY,
    counts: { ...storedCounts.read(), all: 0 },
    status: '',
    error: '',
    sortKey: 'name',
    direction: 'asc',
  })
  const set = (change: Partial<PriceToolState>) => state.change((current) => ({ ...current, ...change }))
  const requests = latestRequest()

  const stubs = createStubQueue({
    onFound(games) {
      const found = new Map(games.map((game) => [game.id, game]))
      const complete = (game: DBGame) => (found.has(game.id) ? { ...game, ...found.get(game.id) } : game)
      state.change((current) => ({ ...current, shown: current.shown.map(complete) }))
    },
  })

  /** Reads which games the user owns or wishes for, and their counts. Saves the counts for the next start. */
  async function refreshLibraryCounts() {
    try {
      const library = await readLibrarySummary()
      const { owned, wishlist, all } = library.counts
      // Without a library, the tab lists the whole catalogue, and shows its size.
      set({ ...library, counts: { owned, wishlist, all: all || (await steamDb.getGamesCount()) } })
      await storedCounts.write({ owned, wishlist })
    } catch (error) {
      console.error('Failed to refresh library counts', error)
    }
  }

  async function readTab(tab: LibraryTab): Promise<DBGame[]> {
    if (tab !== 'all') return steamDb.getLibraryGames(tab, 1, MAX_LIBRARY_GAMES)
    const hasLibrary = (await steamDb.getLibraryAllCount()) > 0
    return hasLibrary ? steamDb.getLibraryAllGames(1, MAX_LIBRARY_GAMES) : steamDb.getAllGames(1, MAX_CATALOGUE_GAMES)
  }

  async function loadTabGames(tab: LibraryTab) {
    const isLatest = requests.begin()
    const { tab: before, shown } = state.read()
    set({ tab, shown: tab === before ? shown : [], loading: true, searching: false, error: '' })
    try {
      const games = await readTab(tab)
      if (!isLatest()) return
      const { sortKey, direction } = state.read()
      set({ shown: sortGames(games, sortKey, direction), loading: false })
    } catch (error) {
      console.error('Failed to load library games', error)
      if (isLatest()) set({ loading: false, error: '数据加载失败，请尝试重新同步' })
    }
  }

  /** Reads the tab again, for example after an import. Keeps search results. */
  async function reloadTab() {
    const { tab } = state.read()
    if (tab !== 'search') await loadTabGames(tab)
  }

  function sortBy(change: Partial<Pick<PriceToolState, 'sortKey' | 'direction'>>) {
    state.change((current) => {
      const next = { ...current, ...change }
      if (next.tab === 'search') return next
      return { ...next, shown: sortGames(current.shown, next.sortKey, next.direction) }
    })
  }

  async function runGameSearch(query: string) {
    if (!query.trim()) return
    const isLatest = requests.begin()
    const show = (shown: readonly DBGame[], error = '') => {
      if (isLatest()) set({ shown, searching: false, error })
    }
    set({ tab: 'search', shown: [], searching: true, loading: false, error: '' })
    let local: DBGame[]
    try {
      local = await searchCatalogue(query)
    } catch (error) {
      console.error('Search failed', error)
      return show([], '搜索服务异常，请重试')
    }
    if (local.length >= ENOUGH_HITS) return show(local)
    try {
      const found = await SteamApiClient.getInstance().searchGames(query)
      // Merged with the stored games, to keep what is known of them. If saving fails, shows the results anyway.
      const games = await steamDb.mergeGamesBatch(found).catch(() => found)
      show(joinGames(games, local))
    } catch (error) {
      console.warn('API search failed, relying on local results', error)
      show(local, local.length > 0 ? '' : '网络连接失败，请检查网络设置或稍后重试')
    }
  }

  return {
    state,
    set,
    refreshLibraryCounts,
    loadTabGames,
    reloadTab,
    sortBy,
    runGameSearch,
    /** Called when the row of a game is rendered. */
    requestMissingData(game: DBGame) {
      if (lacksDetails(game)) stubs.add(game.id)
    },
    async open() {
      void removeText(LEGACY_GAMES)
      if (await copyLegacyLibrary()) void removeText(LEGACY_LIBRARY)
      await refreshLibraryCounts()
      await reloadTab()
    },
    close: stubs.stop,
  }
}
