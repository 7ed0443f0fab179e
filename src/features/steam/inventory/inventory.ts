import { isNamed } from '@/services/steam/isNamed'
import { libraryWork } from '@/services/steam/libraryMetadata'
import { steamDb } from '@/services/steam/steamDb'
import type { DBGame } from '@/services/steam/steamGames'
import { latestRequest } from '@/utils/latestRequest'
import { observable } from '@/utils/observable'
import { createStubQueue } from '../games/drawnStubs'
import { moveLegacyLibrary } from '../games/legacyLibrary'
import { type LibraryIds, NO_LIBRARY, readLibraryIds } from '../games/libraryIds'

/** What the inventory does with the person's library, apart from how it looks. */

type InventoryTab = 'all' | 'owned' | 'wishlist'

export type InventoryState = LibraryIds & {
  tab: InventoryTab
  /** All games of the tab, or those that a search found. */
  games: readonly DBGame[]
  /** The text that found them; empty for those of the tab. */
  foundBy: string
  /** What is being read. */
  loading?: 'tab' | 'search'
  failed: boolean
  /** The stubs whose look-up has ended. */
  asked: ReadonlySet<number>
}

const WHOLE_LIBRARY = Number.MAX_SAFE_INTEGER
const MOST_FOUND = 200
/** So long the list must stand still before what is missing of it is asked for. */
const REST_MS = 1000

export type Inventory = ReturnType<typeof createInventory>

export function createInventory() {
  const state = observable<InventoryState>({
    ...NO_LIBRARY,
    tab: 'owned',
    games: [],
    foundBy: '',
    loading: 'tab',
    failed: false,
    asked: new Set(),
  })
  const set = (change: Partial<InventoryState>) => state.change((current) => ({ ...current, ...change }))
  const requests = latestRequest()

  const stubs = createStubQueue({
    restMs: REST_MS,
    onFound(found) {
      const records = new Map(found.map((game) => [game.id, game]))
      state.change((current) => ({ ...current, games: current.games.map((game) => records.get(game.id) ?? game) }))
    },
    onAsked: (ids) => state.change((current) => ({ ...current, asked: new Set([...current.asked, ...ids]) })),
  })

  async function refreshInventoryCounts() {
    try {
      set(await readLibraryIds())
    } catch (error) {
      console.error('Failed to refresh library counts', error)
    }
  }

  /** A later tab or search makes this one void. */
  async function show(loading: 'tab' | 'search', foundBy: string, read: () => Promise<DBGame[]>, failure: string) {
    const isLatest = requests.begin()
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
   * Looks through the whole library: for what the catalogue finds by app id, name and English name, and for every name that
   * has the text anywhere, since those were shown while it was typed. Without a text the tab comes back.
   */
  async function searchLibrary(query: string) {
    const text = query.trim()
    if (!text) return loadTab()
    const read = async () => {
      const found = new Set((await steamDb.searchGames(text, MOST_FOUND)).map(({ id }) => id))
      const library = await steamDb.getLibraryAllGames(1, WHOLE_LIBRARY)
      return library.filter((game) => found.has(game.id) || isNamed(game, text))
    }
    await show('search', text, read, 'Search failed')
  }

  async function reload() {
    await refreshInventoryCounts()
    await searchLibrary(state.read().foundBy)
  }

  return {
    state,
    searchLibrary,
    /** Reads the library anew, as after an import; what was searched for stays. */
    reload,
    chooseTab(tab: InventoryTab) {
      set({ tab, games: [] })
      return loadTab()
    },
    /** A row reports its game when it is drawn. */
    resolveStub({ id, isStub }: DBGame) {
      if (isStub) stubs.add(id)
    },
    /** Begins, and follows the work on the library until the answered function is called. */
    open() {
      void moveLegacyLibrary().then(reload)
      let { classified } = libraryWork.read()
      return libraryWork.subscribe(() => {
        const work = libraryWork.read()
        if (work.classified === classified) return
        classified = work.classified
        void reload()
      })
    },
    close: stubs.stop,
  }
}
