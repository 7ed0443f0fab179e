import { useEffect, useMemo } from 'react'
import { useToday } from '@/ui/hooks/useToday'
import { precomputeMoonDays, readMoonOfDay } from './moonEnergy'

/** The moon of today. Precomputes those of the next days when the screen opens, and again at midnight. */
export function useMoonOfDay() {
  const today = useToday()
  const moon = useMemo(() => readMoonOfDay(today), [today])
  // biome-ignore lint/correctness/useExhaustiveDependencies: precomputes again on each new day.
  useEffect(() => {
    const timer = setTimeout(precomputeMoonDays)
    return () => clearTimeout(timer)
  }, [today])
  return moon
}
