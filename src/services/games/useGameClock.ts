import { useState, useSyncExternalStore } from 'react'
import { useWhileInView } from '@/ui/hooks/useWhileInView'
import { createGameClock, type GameClock } from './gameClock'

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
