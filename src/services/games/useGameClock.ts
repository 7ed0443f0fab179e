import { useState, useSyncExternalStore } from 'react'
import { useWhileInView } from '@/ui/hooks/useWhileInView'
import { createGameClock, type GameClock } from './gameClock'

/** Returns a game clock that runs while its screen is visible. */
export function useGameClock(): GameClock {
  const [clock] = useState(createGameClock)
  useWhileInView(() => {
    clock.start()
    return clock.stop
  })
  return clock
}

/** Returns a value computed from the clock, such as the seconds played. Re-renders only when that value changes. */
export const useGameTime = <T extends string | number>(clock: GameClock, read: (now: number) => T): T =>
  useSyncExternalStore(clock.subscribe, () => read(clock.now()))
