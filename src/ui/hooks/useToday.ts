import { useSyncExternalStore } from 'react'
import { getDateKey } from '@/utils/days'

const listeners = new Set<() => void>()
let timer: ReturnType<typeof setTimeout> | undefined

const notify = () => {
  for (const listener of [...listeners]) listener()
}

/** Timers stand still while a phone sleeps, so the date is also checked whenever the application comes back into view. */
function follow(listener: () => void) {
  listeners.add(listener)
  if (listeners.size === 1) {
    document.addEventListener('visibilitychange', notify)
    waitForMidnight()
  }
  return () => {
    listeners.delete(listener)
    if (listeners.size > 0) return
    document.removeEventListener('visibilitychange', notify)
    clearTimeout(timer)
  }
}

function waitForMidnight() {
  const now = new Date()
  const midnight = new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1, 0, 0, 5)
  timer = setTimeout(() => {
    notify()
    waitForMidnight()
  }, midnight.getTime() - now.getTime())
}

/** The key of the current local day; the screen is drawn anew when the day changes. */
export const useToday = () => useSyncExternalStore(follow, () => getDateKey())
