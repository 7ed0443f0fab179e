import { getDateKey } from '@/utils/days'
import { useClock } from './useClock'

/** The key of the current local day; re-renders at midnight. */
export const useToday = () => useClock(getDateKey)
