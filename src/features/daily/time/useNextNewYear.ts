import { useMemo } from 'react'
import { useToday } from '@/ui/hooks/useToday'
import { findNextLunarNewYear } from './timeProgress'

export function useNextNewYear(): Date | undefined {
  const today = useToday()
  // biome-ignore lint/correctness/useExhaustiveDependencies: `today` repeats the search each day.
  return useMemo(() => findNextLunarNewYear(new Date()), [today])
}
