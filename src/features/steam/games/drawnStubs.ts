import { SteamApiClient } from '@/services/steam/steamApiClient'
import type { DBGame } from '@/services/steam/steamGames'
import { wait } from '@/utils/wait'

const PASS = 20

type StubListener = {
  onFound: (games: readonly DBGame[]) => void
  /** The attempt for these has ended, whether or not anything was found. */
  onAsked?: (ids: readonly number[]) => void
  /** A pass begins when nothing new has been drawn for so long. */
  restMs?: number
}

/** Asks for what is missing of the games that are drawn, in passes of twenty and each of them once. */
export function createStubQueue({ onFound, onAsked, restMs = 0 }: StubListener) {
  const known = new Set<number>()
  let waiting: number[] = []
  let running = false

  /** The rows of a screenful report one after the other. */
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
    /** What is still waiting is no longer asked for. */
    stop() {
      waiting = []
    },
  }
}
