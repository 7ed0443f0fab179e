import { useSyncExternalStore } from 'react'

const listeners = new Set<() => void>()
let timer: ReturnType<typeof setTimeout> | undefined

const notify = () => {
  for (const listener of [...listeners]) listener()
}

/**
 * One timer for all clocks, restarted for each full second: an interval would drift and skip seconds. Clocks don't
 * update while the page is hidden.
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

function subscribe(listener: () => void) {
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

/** Calls `read` with the time every second and returns its result. Re-renders only when that changes. */
export const useClock = <T extends string | number>(read: (now: Date) => T): T =>
  useSyncExternalStore(subscribe, () => read(new Date()))

/** The time, rounded down to a multiple of `stepMs`. */
export const useNow = (stepMs: number): Date => new Date(useClock((now) => Math.floor(now.getTime() / stepMs) * stepMs))
