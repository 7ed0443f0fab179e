import { observable } from '@/utils/observable'
import { waitFor } from '@/utils/waitFor'
import { classifyGameCategory, getGamePublisher } from './gameLabels'
import type { DBGame } from './gameRecords'
import { readsSteamStore, SteamApiClient } from './steamApiClient'
import { steamDb } from './steamDb'

/** The long work on the whole library. It goes on without its screen, which finds the progress here again. */

type LibraryWork = {
  running: boolean
  /** What the person is told; empty while there is nothing to tell. */
  status: string
  /** Grows each time the library has been classified, so that a screen reads it anew. */
  classified: number
}

export const libraryWork = observable<LibraryWork>({ running: false, status: '', classified: 0 })

const BATCH = 10
const PAUSE_MS = 500
const MOST_GAMES = 10_000

const tell = (status: string) => libraryWork.change((work) => ({ ...work, status }))

async function tellBriefly(status: string, milliseconds: number) {
  tell(status)
  await waitFor(milliseconds)
  libraryWork.change((work) => (work.status === status ? { ...work, status: '' } : work))
}

/** Only one work runs at a time. */
async function runAlone(work: () => Promise<void>) {
  if (libraryWork.read().running) return
  libraryWork.change((current) => ({ ...current, running: true }))
  await work().finally(() => libraryWork.change((current) => ({ ...current, running: false })))
}

/** Owned games first, and none twice. */
async function readLibrary(): Promise<DBGame[]> {
  const owned = await steamDb.getLibraryGames('owned', 1, MOST_GAMES)
  return [...owned, ...(await steamDb.getLibraryGames('wishlist', 1, MOST_GAMES))]
}

/** Fetches what the Steam store tells of every game of the library, and classifies them. */
export const syncOfficialMetadata = () =>
  runAlone(async () => {
    tell('正在同步官方分类信息...')
    try {
      await fetchAllDetails()
    } catch (error) {
      console.error('Metadata sync failed', error)
      void tellBriefly('同步失败', 2000)
      return
    }
    tell('同步完成，开始重新分类...')
    await classify()
  })

async function fetchAllDetails() {
  const games = await readLibrary()
  const hasGenres = ({ genres = [] }: DBGame) => genres.length > 0
  // The whole takes long, and whoever closes the application earlier has the most of it this way.
  const ids = [...games.filter((game) => !hasGenres(game)), ...games.filter(hasGenres)].map(({ id }) => id)
  let answered = ids.length === 0
  for (let start = 0; start < ids.length; start += BATCH) {
    tell(`同步中 (${start}/${ids.length})...`)
    const batch = ids.slice(start, start + BATCH)
    const details = await SteamApiClient.getInstance().fetchDetailsBatch(batch, { patient: true })
    if (details.games.length > 0) await steamDb.mergeGamesBatch(details.games)
    answered ||= details.answered
    if (!details.answered && !readsSteamStore()) throw new Error('This page may not read the Steam store')
    await waitFor(PAUSE_MS)
  }
  if (!answered) throw new Error('The Steam store answered no request')
}

/** Gives every game of the library its category and publisher. */
export const classifyLibrary = () => runAlone(classify)

async function classify() {
  tell('正在智能分类中...')
  try {
    const games = await readLibrary()
    await steamDb.saveGamesBatch(
      games.map((game) => ({ ...game, category: classifyGameCategory(game), provider: getGamePublisher(game) })),
    )
    libraryWork.change((work) => ({ ...work, classified: work.classified + 1 }))
    void tellBriefly('分类完成', 1000)
  } catch (error) {
    console.error('Classification failed', error)
    tell('分类失败')
  }
}
