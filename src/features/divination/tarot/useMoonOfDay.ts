import { useEffect, useMemo } from 'react'
import { useToday } from '@/ui/hooks/useToday'
import { precomputeMoonDays, readMoonOfDay } from './moonEnergy'

/** The moon of today; a new day counts as a new opening. */
export function useMoonOfDay() {
  const today = useToday()
  const moon = useMemo(() => readMoonOfDay(today), [today])
  // biome-ignore lint/correctness/useExhaustiveDependencies: each day once.
  useEffect(() => {
    const timer = setTimeout(precomputeMoonDays)
    return () => clearTimeout(timer)
  }, [today])
  return moon
}
