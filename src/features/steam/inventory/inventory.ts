/** The state and actions of the inventory screen. */

import { libraryWork } from '@/services/steam/libraryMetadata'
import { matchesName } from '@/services/steam/matchesName'
import { steamDb } from '@/services/steam/steamDb'
import type { DBGame } from '@/services/steam/steamGames'
import { latestRequest } from '@/utils/latestRequest'
import { observable } from '@/utils/observable'
import { copyLegacyLibrary } from '../games/legacyLibrary'
import { EMPTY_LIBRARY, type LibrarySummary, readLibrarySummary } from '../games/librarySummary'
import { createStubQueue } from '../games/stubQueue'

type InventoryTab = 'all' | 'owned' | 'wishlist'

export type InventoryState = LibrarySummary & {
  tab: InventoryTab
  /** All games of the tab, or those that a search found. */
  games: readonly DBGame[]
  /** The search text; empty if `games` are those of the tab. */
  foundBy: string
  loading?: 'tab' | 'search'
  failed: boolean
  /** Ids of the games for which the request for missing data has ended, with or without a result. */
  settledIds: ReadonlySet<number>
}

/** The page size with which the first page contains all games. */
const WHOLE_LIBRARY = Number.MAX_SAFE_INTEGER
const MAX_FOUND = 200
/** The missing data of rendered rows is requested once no new ones have appeared for this long. */
const STUB_DEBOUNCE_MS = 1000

export type Inventory = ReturnType<typeof createInventory>

export function createInventory() {
  const state = observable<InventoryState>({
    ...EMPTY_LIBRARY,
    tab: 'owned',
    games: [],
    foundBy: '',
    loading: 'tab',
    failed: false,
    settledIds: new Set(),
  })
  const set = (change: Partial<InventoryState>) => state.change((current) => ({ ...current, ...change }))
  const requests = latestRequest()
  /** The search text of the latest request, which may still be running; empty for a tab. */
  let latestText = ''

  const stubs = createStubQueue({
    debounceMs: STUB_DEBOUNCE_MS,
    onFound(found) {
      const records = new Map(found.map((game) => [game.id, game]))
      state.change((current) => ({ ...current, games: current.games.map((game) => records.get(game.id) ?? game) }))
    },
    onSettled: (ids) =>
      state.change((current) => ({ ...current, settledIds: new Set([...current.settledIds, ...ids]) })),
  })

  /** Reads which games the user owns or wishes for, and their counts. */
  async function refreshInventoryCounts() {
    try {
      set(await readLibrarySummary())
    } catch (error) {
      console.error('Failed to refresh library counts', error)
    }
  }

  /** Reads games and shows them, unless the user has chosen another tab or search meanwhile. */
  async function show(loading: 'tab' | 'search', foundBy: string, read: () => Promise<DBGame[]>, failure: string) {
    const isLatest = requests.begin()
    latestText = foundBy
    set({ loading, failed: false })
    try {
      const games = await read()
      if (isLatest()) set({ games, foundBy, loading: undefined })
    } catch (error) {
      console.error(failure, error)
      if (isLatest()) set({ loading: undefined, failed: true })
    }
  }

  function loadTab() {
    const { tab } = state.read()
    const read = () =>
      tab === 'all' ? steamDb.getLibraryAllGames(1, WHOLE_LIBRARY) : steamDb.getLibraryGames(tab, 1, WHOLE_LIBRARY)
    return show('tab', '', read, 'Failed to update games')
  }

  /**
   * Searches the whole library by app id and by the words of both names. Also finds the text inside a name, so that no
   * game disappears that was listed during typing. An empty text shows the tab again.
   */
  async function searchLibrary(query: string) {
    const text = query.trim()
    if (!text) return loadTab()
    const read = async () => {
      const found = new Set((await steamDb.searchGames(text, MAX_FOUND)).map(({ id }) => id))
      const library = await steamDb.getLibraryAllGames(1, WHOLE_LIBRARY)
      return library.filter((game) => found.has(game.id) || matchesName(game, text))
    }
    await show('search', text, read, 'Search failed')
  }

  async function reload() {
    await refreshInventoryCounts()
    await searchLibrary(latestText)
  }

  return {
    state,
    searchLibrary,
    /** Reads the library again, for example after an import. Repeats the latest search, even if it is still running. */
    reload,
    chooseTab(tab: InventoryTab) {
      set({ tab, games: [] })
      return loadTab()
    },
    /** Called when the row of a game is rendered. */
    requestMissingData({ id, isStub }: DBGame) {
      if (isStub) stubs.add(id)
    },
    /** Loads the library, and again after each classification until the returned function is called. */
    open() {
      // Keeps the text under `LEGACY_LIBRARY`, as backups contain it. Only the price tool deletes it.
      void copyLegacyLibrary().then(reload)
      let { classified } = libraryWork.read()
      return libraryWork.subscribe(() => {
        const work = libraryWork.read()
        if (work.classified === classified) return
        classified = work.classified
        void reload()
      })
    },
    /** Called when the screen closes. While another page covers it, its rows still need their data. */
    dropPendingRequests: stubs.stop,
  }
}
