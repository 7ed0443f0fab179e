import { createContext, useContext, useEffect, useEffectEvent, useId, useLayoutEffect, useState } from 'react'

type ScreenCover = {
  covered: boolean
  /** By component: what to do if the covered screen closes without being shown again. */
  pendingCleanups: Map<string, () => void>
}

/** Whether another screen covers the one around this component. */
export const ScreenCoverContext = createContext<ScreenCover | undefined>(undefined)

/** Calls `cleanUp` when the component unmounts, but not when another screen covers it, which also cleans up effects. */
export function useUnmount(cleanUp: () => void) {
  const cover = useContext(ScreenCoverContext)
  const id = useId()
  const onUnmount = useEffectEvent(cleanUp)
  useEffect(() => {
    cover?.pendingCleanups.delete(id)
    return () => {
      if (cover?.covered) cover.pendingCleanups.set(id, () => onUnmount())
      else onUnmount()
    }
  }, [cover, id])
}

/** Creates the value of `ScreenCoverContext` for a screen. */
export function useScreenCover(covered: boolean): ScreenCover {
  const [cover] = useState((): ScreenCover => ({ covered, pendingCleanups: new Map() }))
  // A layout effect, so that it runs before the effects of the screen are cleaned up.
  useLayoutEffect(() => {
    cover.covered = covered
  }, [cover, covered])
  // The effects of the screen run first and remove their cleanups. The rest belong to components that unmounted.
  useEffect(() => {
    if (!covered) runPendingCleanups(cover)
  }, [cover, covered])
  useEffect(() => () => runPendingCleanups(cover), [cover])
  return cover
}

function runPendingCleanups({ pendingCleanups }: ScreenCover) {
  for (const cleanUp of pendingCleanups.values()) cleanUp()
  pendingCleanups.clear()
}
