/** Long operations on the whole library. They continue when the screen closes, and report to `libraryWork`. */

import { observable } from '@/utils/observable'
import { wait } from '@/utils/wait'
import { classifyGameCategory, getGamePublisher } from './gameLabels'
import { canReadSteamStore, SteamApiClient } from './steamApiClient'
import { steamDb } from './steamDb'
import type { DBGame } from './steamGames'

type LibraryWork = {
  running: boolean
  /** Shown to the user if it is not empty. */
  status: string
  /** Incremented each time the library has been classified, so that the screen reloads it. */
  classified: number
}

export const libraryWork = observable<LibraryWork>({ running: false, status: '', classified: 0 })

const BATCH = 10
const PAUSE_MS = 500
/** How long to wait after a batch that got no reply, and how many of them in a row end the sync. */
const SILENCE_MS = 10_000
const MOST_SILENCES = 3
const MOST_GAMES = 10_000

const tell = (status: string) => libraryWork.change((work) => ({ ...work, status }))

async function tellBriefly(status: string, milliseconds: number) {
  tell(status)
  await wait(milliseconds)
  libraryWork.change((work) => (work.status === status ? { ...work, status: '' } : work))
}

/** Does nothing while another operation is running. */
async function runAlone(work: () => Promise<void>) {
  if (libraryWork.read().running) return
  libraryWork.change((current) => ({ ...current, running: true }))
  await work().finally(() => libraryWork.change((current) => ({ ...current, running: false })))
}

/** Owned games first, then those on the wishlist. */
async function readLibrary(): Promise<DBGame[]> {
  const owned = await steamDb.getLibraryGames('owned', 1, MOST_GAMES)
  return [...owned, ...(await steamDb.getLibraryGames('wishlist', 1, MOST_GAMES))]
}

/** Fetches the Steam store's details of all games in the library, and then classifies the games. */
export const syncOfficialMetadata = () =>
  runAlone(async () => {
    tell('正在同步官方分类信息...')
    let progress: Progress
    try {
      progress = await fetchAllDetails()
    } catch (error) {
      console.error('Metadata sync failed', error)
      void tellBriefly('同步失败', 2000)
      return
    }
    const { done, total } = progress
    const isComplete = done === total
    if (isComplete) tell('同步完成，开始重新分类...')
    if (isComplete || done > 0) await classify()
    if (!isComplete) tell(`同步失败 (${done}/${total})`)
  })

type Progress = { done: number; total: number }

/** Runs until all details are fetched, or the store no longer replies. Resolves to how far it got. */
async function fetchAllDetails(): Promise<Progress> {
  const games = await readLibrary()
  const hasGenres = ({ genres = [] }: DBGame) => genres.length > 0
  // Games without genres come first, as the user may close the application before this long sync ends.
  const ids = [...games.filter((game) => !hasGenres(game)), ...games.filter(hasGenres)].map(({ id }) => id)
  const total = ids.length
  let done = 0
  let silences = 0
  while (done < total) {
    tell(`同步中 (${done}/${total})...`)
    const batch = ids.slice(done, done + BATCH)
    const details = await SteamApiClient.getInstance().fetchDetailsBatch(batch, { patient: true })
    if (details.games.length > 0) await steamDb.mergeGamesBatch(details.games)
    done += details.answered
    silences = details.answered > 0 ? 0 : silences + 1
    // A page in a browser can't read the store at all, so it needn't retry.
    if (silences >= (canReadSteamStore() ? MOST_SILENCES : 1)) break
    await wait(silences > 0 ? SILENCE_MS : PAUSE_MS)
  }
  return { done, total }
}

/** Updates the category and publisher of every game in the library. */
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
