import { useEffect, useEffectEvent } from 'react'

/**
 * Calls `start` whenever the screen becomes visible, and the function that it returned when the page is hidden, or the
 * screen is covered or closes.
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
