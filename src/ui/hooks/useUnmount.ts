import { createContext, useContext, useEffect, useEffectEvent, useId, useLayoutEffect, useState } from 'react'

type ScreenCover = {
  covered: boolean
  /** Callbacks of components whose effects were cleaned up because the screen is covered; called if it closes. */
  endings: Map<string, () => void>
}

/** Whether another screen covers the one around this component. */
export const ScreenCoverContext = createContext<ScreenCover | undefined>(undefined)

/** Calls `close` when the component unmounts, but not when another screen covers it, which also cleans up effects. */
export function useUnmount(close: () => void) {
  const cover = useContext(ScreenCoverContext)
  const id = useId()
  const end = useEffectEvent(close)
  useEffect(() => {
    cover?.endings.delete(id)
    return () => {
      if (cover?.covered) cover.endings.set(id, () => end())
      else end()
    }
  }, [cover, id])
}

/** Creates the value of `ScreenCoverContext` for a screen. */
export function useScreenCover(covered: boolean): ScreenCover {
  const [cover] = useState((): ScreenCover => ({ covered, endings: new Map() }))
  // A layout effect, so that it runs before the effects of the screen are cleaned up.
  useLayoutEffect(() => {
    cover.covered = covered
  }, [cover, covered])
  // The effects of the screen run first and remove their callbacks. The rest belong to components that unmounted.
  useEffect(() => (covered ? undefined : endAll(cover)), [cover, covered])
  useEffect(() => () => endAll(cover), [cover])
  return cover
}

function endAll({ endings }: ScreenCover) {
  for (const end of endings.values()) end()
  endings.clear()
}
