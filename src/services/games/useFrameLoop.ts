import { useEffect, useEffectEvent, useLayoutEffect } from 'react'
import { useBack } from '@/ui/hooks/backStack'
import { useIsDialogOpen } from '@/ui/TopDialogPortal'

type FrameLoop = {
  /** Whether the game is running. Must be `false` on the first render, or back would close the screen, not pause. */
  running: boolean
  /**
   * Updates the running game before each frame. `elapsedMs`: time since the previous frame. It is 0 for the first frame
   * after a start or pause, and includes the time for which the page was hidden.
   */
  onFrame: (time: number, elapsedMs: number) => void
  /** Draws a frame, as `draw` of `useCanvas` does; returning `false` ends the loop. */
  draw: () => boolean
  /** Called when a dialog or screen covers the game, or the user goes back. Only the user may resume the game. */
  onPause: () => void
}

/** Runs a real-time game frame by frame. While it is not running, the game is drawn after each render. */
export function useFrameLoop({ running, onFrame, draw, onPause }: FrameLoop) {
  const covered = useIsDialogOpen()
  const showFrame = useEffectEvent((time: number, elapsedMs: number) => {
    onFrame(time, elapsedMs)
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
      // Requested first: if drawing ends the game, the cleanup below can already cancel it.
      request = requestAnimationFrame(next)
      const continues = showFrame(time, time - (last ?? time))
      last = time
      if (!continues) cancelAnimationFrame(request)
    }
    let request = requestAnimationFrame(next)
    return () => cancelAnimationFrame(request)
  }, [running, covered])

  // React also cleans up effects when another screen covers the game.
  useEffect(() => () => pause(), [])
}
