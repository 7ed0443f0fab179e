import { useState } from 'react'
import { useToday } from './useToday'

/** The day that a page shows: today, also after midnight, until another one is chosen. */
export function useChosenDay() {
  const today = useToday()
  const [chosen, setChosen] = useState<string>()
  if (chosen === today) setChosen(undefined)
  return { today, selected: chosen ?? today, select: setChosen as (dateKey: string) => void }
}
