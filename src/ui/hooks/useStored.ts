import { useSyncExternalStore } from 'react'
import type { StoredValue } from '@/platform/storedValue'

/** A stored value that the screen follows, whoever changes it. */
export const useStored = <T>(stored: Pick<StoredValue<T>, 'read' | 'subscribe'>): T =>
  useSyncExternalStore(stored.subscribe, stored.read)
