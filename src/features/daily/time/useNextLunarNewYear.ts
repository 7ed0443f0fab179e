import { useMemo } from 'react'
import { useToday } from '@/ui/hooks/useToday'
import { noonOf, parseDateKey } from '@/utils/days'
import { findNextLunarNewYear } from './timeProgress'

export function useNextLunarNewYear(): Date | undefined {
  const today = useToday()
  return useMemo(() => findNextLunarNewYear(noonOf(parseDateKey(today)!)), [today])
}
