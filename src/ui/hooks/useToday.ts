import { getDateKey } from '@/utils/days'
import { useClock } from './useClock'

/** The key of the current local day; the screen is drawn anew when the day changes. */
export const useToday = () => useClock(getDateKey)
