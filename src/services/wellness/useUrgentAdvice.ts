import { useSyncExternalStore } from 'react'
import { onStoreChange } from '@/platform/keyValueStore'
import { useNow } from '@/ui/hooks/useClock'
import { MINUTE_MS } from '@/utils/days'
import { getUrgentAdvice } from './criticalReadings'

/** Returns a text, as `useSyncExternalStore` would take each new array for a change. */
const readAdvice = () => getUrgentAdvice().join('\n')

/** Advice on critical new readings: the problem, and what to do. Updates with each reading, and every minute. */
export function useUrgentAdvice(): { title: string; text: string }[] {
  useNow(MINUTE_MS)
  const advice = useSyncExternalStore(onStoreChange, readAdvice)
  return advice
    .split('\n')
    .filter(Boolean)
    .map((line) => {
      const colon = line.indexOf('：')
      return { title: line.slice(0, colon), text: line.slice(colon + 1) }
    })
}
