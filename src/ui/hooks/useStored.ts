import { useSyncExternalStore } from 'react'
import type { StoredValue } from '@/platform/storedValue'

/** Returns a stored value, and re-renders whenever it changes, even in another browser tab. */
export const useStored = <T>(stored: Pick<StoredValue<T>, 'read' | 'subscribe'>): T =>
  useSyncExternalStore(stored.subscribe, stored.read)
