import { useSyncExternalStore } from 'react'

const listeners = new Set<() => void>()
let timer: ReturnType<typeof setTimeout> | undefined

const notify = () => {
  for (const listener of [...listeners]) listener()
}

/**
 * One timer for all, set anew for each full second: an interval drifts, and then a clock leaves a second out. A page that
 * nobody sees waits for its return.
 */
function waitForSecond() {
  timer = setTimeout(
    () => {
      if (!document.hidden) notify()
      waitForSecond()
    },
    1000 - (Date.now() % 1000),
  )
}

function follow(listener: () => void) {
  listeners.add(listener)
  if (listeners.size === 1) {
    // Timers stand still while a phone sleeps.
    document.addEventListener('visibilitychange', notify)
    waitForSecond()
  }
  return () => {
    listeners.delete(listener)
    if (listeners.size > 0) return
    document.removeEventListener('visibilitychange', notify)
    clearTimeout(timer)
  }
}

/** What a rule reads from the clock each second. The component is drawn anew only when that is another value. */
export const useClock = <T extends string | number>(read: (now: Date) => T): T =>
  useSyncExternalStore(follow, () => read(new Date()))

/** The time, rounded down to a step in milliseconds. */
export const useNow = (step: number): Date => new Date(useClock((now) => Math.floor(now.getTime() / step) * step))
