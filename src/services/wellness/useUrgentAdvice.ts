import { useSyncExternalStore } from 'react'
import { onStoreChange } from '@/platform/keyValueStore'
import { getUrgentAdvice } from './criticalReadings'

const readAdvice = () => getUrgentAdvice().join('\n')

/** What the newest readings call for, as they are entered: what is wrong, and what to do. */
export function useUrgentAdvice(): { title: string; text: string }[] {
  const advice = useSyncExternalStore(onStoreChange, readAdvice)
  return advice
    .split('\n')
    .filter(Boolean)
    .map((line) => {
      const colon = line.indexOf('：')
      return { title: line.slice(0, colon), text: line.slice(colon + 1) }
    })
}
