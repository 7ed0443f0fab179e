import { useEffect, useEffectEvent, useLayoutEffect } from 'react'
import { useBack } from '@/ui/hooks/backStack'
import { useIsDialogOpen } from '@/ui/TopDialogPortal'

type FrameLoop = {
  /** Whether the game runs. It must not do so from its first drawing on, but from an effect: see `useBack`. */
  running: boolean
  /**
   * Moves the running game on, before each of its pictures. `passed` are the milliseconds since the one before: none
   * for the first after a start or a pause, and as many as it took while the page was hidden.
   */
  onFrame: (time: number, passed: number) => void
  /** Draws a picture, as that of `useCanvas` does: the answer `false` ends the loop. */
  draw: () => boolean
  /** Something came to lie over the game, or the phone's back was pressed. Only the person lets it go on. */
  onPause: () => void
}

/** Runs a game that moves by itself, picture by picture. One that rests is drawn when its screen changes. */
export function useFrameLoop({ running, onFrame, draw, onPause }: FrameLoop) {
  const covered = useIsDialogOpen()
  const showFrame = useEffectEvent((time: number, passed: number) => {
    onFrame(time, passed)
    return draw()
  })
  const pause = useEffectEvent(onPause)
  useBack(running, onPause)
  useLayoutEffect(() => {
    if (!running) draw()
  })

  useEffect(() => {
    if (!running) return
    if (covered) {
      pause()
      return
    }
    let last: number | undefined
    const next = (time: number) => {
      request = requestAnimationFrame(next)
      const goesOn = showFrame(time, time - (last ?? time))
      last = time
      if (!goesOn) cancelAnimationFrame(request)
    }
    let request = requestAnimationFrame(next)
    return () => cancelAnimationFrame(request)
  }, [running, covered])

  // Another screen that covers the game ends its effects.
  useEffect(() => () => pause(), [])
}
