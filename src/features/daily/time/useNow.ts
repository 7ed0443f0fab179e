import { useSyncExternalStore } from 'react'

/** The time, rounded down to a step, so that a component draws anew only when the step has passed. */
export function useNow(step: number): Date {
  const now = useSyncExternalStore(
    (listener) => {
      const timer = setInterval(listener, Math.min(step, 1000))
      document.addEventListener('visibilitychange', listener)
      return () => {
        clearInterval(timer)
        document.removeEventListener('visibilitychange', listener)
      }
    },
    () => Math.floor(Date.now() / step) * step,
  )
  return new Date(now)
}
