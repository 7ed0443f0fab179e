import { useEffect, useEffectEvent } from 'react'
import { useBack } from '@/ui/hooks/backStack'
import { useOpenDialog } from '@/ui/InReach'

type FrameLoop = {
  /** Whether the game runs. It must not do so from its first drawing on, but from an effect: see `useBack`. */
  running: boolean
  /**
   * One picture of the running game. `passed` are the milliseconds since the one before: none for the first after a
   * start or a pause, and as many as it took while the page was hidden. The answer `false` ends the loop.
   */
  onFrame: (time: number, passed: number) => unknown
  /** Something came to lie over the game, or the phone's back was pressed. Only the person lets it go on. */
  onPause: () => void
}

/** Runs a game that moves by itself, picture by picture. */
export function useFrameLoop({ running, onFrame, onPause }: FrameLoop) {
  const covered = useOpenDialog()
  const frame = useEffectEvent(onFrame)
  const pause = useEffectEvent(onPause)
  useBack(running, onPause)

  useEffect(() => {
    if (!running) return
    if (covered) {
      pause()
      return
    }
    let last: number | undefined
    const next = (time: number) => {
      request = requestAnimationFrame(next)
      const goesOn = frame(time, time - (last ?? time))
      last = time
      if (goesOn === false) cancelAnimationFrame(request)
    }
    let request = requestAnimationFrame(next)
    return () => cancelAnimationFrame(request)
  }, [running, covered])

  // Another screen that covers the game ends its effects.
  useEffect(() => () => pause(), [])
}
