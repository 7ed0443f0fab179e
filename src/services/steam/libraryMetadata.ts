/** Long operations on the whole library. They continue when the screen closes, and report to `libraryWork`. */

import { observable } from '@/utils/observable'
import { wait } from '@/utils/wait'
import { classifyGameCategory, getGamePublisher } from './gameLabels'
import { canReadSteamStore, DETAILS_BATCH_SIZE, SteamApiClient } from './steamApiClient'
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

const PAUSE_MS = 500
/** How long to wait after a batch that failed, and how many failed batches in a row end the sync. */
export const RETRY_DELAY_MS = 10_000
const MAX_FAILED_BATCHES = 3
const MAX_GAMES = 10_000

const showStatus = (status: string) => libraryWork.change((work) => ({ ...work, status }))

async function showStatusBriefly(status: string, milliseconds: number) {
  showStatus(status)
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
  const owned = await steamDb.getLibraryGames('owned', 1, MAX_GAMES)
  return [...owned, ...(await steamDb.getLibraryGames('wishlist', 1, MAX_GAMES))]
}

/** Fetches the Steam store's details of all games in the library, and then classifies the games. */
export const syncOfficialMetadata = () =>
  runAlone(async () => {
    showStatus('正在同步官方分类信息...')
    let progress: Progress
    try {
      progress = await fetchAllDetails()
    } catch (error) {
      console.error('Metadata sync failed', error)
      void showStatusBriefly('同步失败', 2000)
      return
    }
    const { done, total } = progress
    const isComplete = done === total
    if (isComplete) showStatus('同步完成，开始重新分类...')
    if (isComplete || done > 0) await classify()
    if (!isComplete) showStatus(`同步失败 (${done}/${total})`)
  })

type Progress = { done: number; total: number }

/**
 * Runs until all details are fetched, or the store no longer replies. Resolves to how far it got. If the store replies
 * only with errors for the last games, these also count as done.
 */
async function fetchAllDetails(): Promise<Progress> {
  const games = await readLibrary()
  const hasGenres = ({ genres = [] }: DBGame) => genres.length > 0
  // Games without genres come first, as the user may close the application before this long sync ends.
  const ids = [...games.filter((game) => !hasGenres(game)), ...games.filter(hasGenres)].map(({ id }) => id)
  const total = ids.length
  let done = 0
  let failedBatches = 0
  while (done < total) {
    showStatus(`同步中 (${done}/${total})...`)
    const batch = ids.slice(done, done + DETAILS_BATCH_SIZE)
    const details = await SteamApiClient.getInstance().fetchDetailsBatch(batch, { background: true })
    if (details.games.length > 0) await steamDb.mergeGamesBatch(details.games)
    done += details.answered
    failedBatches = details.answered > 0 ? 0 : failedBatches + 1
    // A page in a browser can't read the store at all, so it needn't retry.
    if (failedBatches >= (canReadSteamStore() ? MAX_FAILED_BATCHES : 1)) {
      // The store works, as it has answered for other games.
      const hasOnlyErrorsLeft = done > 0 && done + details.answeredOrFailed === total
      return { done: hasOnlyErrorsLeft ? total : done, total }
    }
    await wait(failedBatches > 0 ? RETRY_DELAY_MS : PAUSE_MS)
  }
  return { done, total }
}

/** Updates the category and publisher of every game in the library. */
export const classifyLibrary = () => runAlone(classify)

async function classify() {
  showStatus('正在智能分类中...')
  try {
    const games = await readLibrary()
    await steamDb.saveGamesBatch(
      games.map((game) => ({ ...game, category: classifyGameCategory(game), provider: getGamePublisher(game) })),
    )
    libraryWork.change((work) => ({ ...work, classified: work.classified + 1 }))
    void showStatusBriefly('分类完成', 1000)
  } catch (error) {
    console.error('Classification failed', error)
    showStatus('分类失败')
  }
}
