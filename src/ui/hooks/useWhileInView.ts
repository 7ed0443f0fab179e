import { useEffect, useEffectEvent } from 'react'

/**
 * Starts something whenever its screen comes into view, and ends it when the page is hidden, another screen covers it or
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
