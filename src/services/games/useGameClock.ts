import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react'
import { createGameClock, type GameClock } from './gameClock'

/**
 * Starts something whenever the game comes into view, and ends it when the page is hidden, another screen covers it or
 * it closes.
 */
export function useWhileInView(start: () => () => void) {
  const begin = useEffectEvent(start)
  useEffect(() => {
    let end: (() => void) | undefined
    const follow = () => {
      end?.()
      end = document.hidden ? undefined : begin()
    }
    follow()
    document.addEventListener('visibilitychange', follow)
    return () => {
      document.removeEventListener('visibilitychange', follow)
      end?.()
    }
  }, [])
}

/** The clock of one game's screen. */
export function useGameClock(): GameClock {
  const [clock] = useState(createGameClock)
  useWhileInView(() => {
    clock.start()
    return clock.stop
  })
  return clock
}

/** What a rule reads from the clock. The component is drawn anew only when that is another value. */
export const useGameTime = <T extends string | number>(clock: GameClock, read: (now: number) => T): T =>
  useSyncExternalStore(clock.subscribe, () => read(clock.now()))
