import { createContext, useContext, useEffect, useEffectEvent, useId, useLayoutEffect, useState } from 'react'

type ScreenCover = {
  covered: boolean
  /** What still has to end with the covered screen, whose own effects have ended already. */
  endings: Map<string, () => void>
}

/** Tells the parts of a screen whether another one covers it. */
export const ScreenCoverContext = createContext<ScreenCover | undefined>(undefined)

/** Calls `close` when the screen closes, or this part of it, and not when another screen merely covers it. */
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

/** The value of `ScreenCoverContext`, for what covers a screen and uncovers it. */
export function useScreenCover(covered: boolean): ScreenCover {
  const [cover] = useState((): ScreenCover => ({ covered, endings: new Map() }))
  // Before the effects of the screen end.
  useLayoutEffect(() => {
    cover.covered = covered
  }, [cover, covered])
  // After they began again: what is still listed went while the screen was covered.
  useEffect(() => (covered ? undefined : endAll(cover)), [cover, covered])
  useEffect(() => () => endAll(cover), [cover])
  return cover
}

function endAll({ endings }: ScreenCover) {
  for (const end of endings.values()) end()
  endings.clear()
}
