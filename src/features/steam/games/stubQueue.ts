import { SteamApiClient } from '@/services/steam/steamApiClient'
import type { DBGame } from '@/services/steam/steamGames'
import { wait } from '@/utils/wait'

const PASS = 20

type StubListener = {
  onFound: (games: readonly DBGame[]) => void
  /** Called when a request has ended, even if it found nothing or failed. */
  onAsked?: (ids: readonly number[]) => void
  /** Debounce, in milliseconds: a request waits until no new game has been rendered for this long. */
  restMs?: number
}

/** Requests the missing data of games that are rendered: twenty at a time, and each game only once. */
export function createStubQueue({ onFound, onAsked, restMs = 0 }: StubListener) {
  const known = new Set<number>()
  let waiting: number[] = []
  let running = false

  /** Waits until `add` is no longer called: the rows of a screen call it one after the other. */
  const rest = async () => {
    let drawn: number
    do {
      drawn = known.size
      await wait(restMs)
    } while (known.size > drawn)
  }

  const run = async () => {
    running = true
    while (waiting.length > 0) {
      await rest()
      const ids = waiting.slice(0, PASS)
      waiting = waiting.slice(PASS)
      try {
        onFound(await SteamApiClient.getInstance().getGamesInfo(ids))
      } catch (error) {
        console.error('Background stub resolution failed', error)
      }
      onAsked?.(ids)
    }
    running = false
  }
  return {
    add(id: number) {
      if (known.has(id)) return
      known.add(id)
      waiting.push(id)
      if (!running) void run()
    },
    /** Drops the games that have not been requested yet. */
    stop() {
      waiting = []
    },
  }
}
