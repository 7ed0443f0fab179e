import { SECOND_MS } from '@/utils/days'
import { twoDigits } from '@/utils/numbers'

/** Play time in its two largest units: 1h 2m, 1m 5s, 59s. */
export function formatPlayTime(ms: number): string {
  const seconds = Math.floor(ms / SECOND_MS)
  const [hours, minutes] = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60]
  if (hours > 0) return `${hours}h ${minutes}m`
  return minutes > 0 ? `${minutes}m ${seconds % 60}s` : `${seconds}s`
}

/** A running clock: 0:05, 12:30. */
export const formatGameClock = (seconds: number) => `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`
