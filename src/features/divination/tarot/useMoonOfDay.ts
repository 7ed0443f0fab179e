import { useEffect, useMemo } from 'react'
import { useToday } from '@/ui/hooks/useToday'
import { precomputeMoonDays, readMoonOfDay } from './moonEnergy'

/** The moon of today. Precomputes those of the next days when the screen opens, and again at midnight. */
export function useMoonOfDay() {
  const today = useToday()
  const moon = useMemo(() => readMoonOfDay(today), [today])
  useEffect(() => {
    // In a task of its own, so that it doesn't delay the screen.
    const timer = setTimeout(() => precomputeMoonDays(today))
    return () => clearTimeout(timer)
  }, [today])
  return moon
}
