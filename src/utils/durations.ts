import { twoDigits } from './numbers'

/** Minutes and seconds, rounded down: 05:09, 240:00. */
export function formatMmSs(milliseconds: number): string {
  const seconds = Math.max(0, Math.floor(milliseconds / 1000))
  return [Math.floor(seconds / 60), seconds % 60].map(twoDigits).join(':')
}
