import { SteamApiClient } from '@/services/steam/steamApiClient'
import type { DBGame } from '@/services/steam/steamGames'
import { wait } from '@/utils/wait'

const BATCH_SIZE = 20

type StubQueueOptions = {
  onFound: (games: readonly DBGame[]) => void
  /** Called when a request has ended, even if it found nothing or failed. */
  onSettled?: (ids: readonly number[]) => void
  /** Debounce, in milliseconds: a request waits until no new game has been rendered for this long. */
  debounceMs?: number
}

/** Requests the missing data of games that are rendered: twenty at a time, and each game only once. */
export function createStubQueue({ onFound, onSettled, debounceMs = 0 }: StubQueueOptions) {
  const addedIds = new Set<number>()
  let pendingIds: number[] = []
  let running = false

  /** Waits until `add` is no longer called: the rows of a screen call it one after the other. */
  const waitUntilQuiet = async () => {
    let countBefore: number
    do {
      countBefore = addedIds.size
      await wait(debounceMs)
    } while (addedIds.size > countBefore)
  }

  const run = async () => {
    running = true
    while (pendingIds.length > 0) {
      await waitUntilQuiet()
      const ids = pendingIds.slice(0, BATCH_SIZE)
      // `stop` was called meanwhile.
      if (ids.length === 0) break
      pendingIds = pendingIds.slice(BATCH_SIZE)
      try {
        onFound(await SteamApiClient.getInstance().getGamesInfo(ids, false, true))
      } catch (error) {
        console.error('Background stub resolution failed', error)
      }
      onSettled?.(ids)
    }
    running = false
  }
  return {
    add(id: number) {
      if (addedIds.has(id)) return
      addedIds.add(id)
      pendingIds.push(id)
      if (!running) void run()
    },
    /** Drops the games that have not been requested yet. */
    stop() {
      pendingIds = []
    },
  }
}
