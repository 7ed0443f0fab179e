import { useState } from 'react'
import { useToday } from './useToday'

/** The day that a page shows: today, which changes at midnight, unless the user has selected another day. */
export function useChosenDay() {
  const today = useToday()
  const [chosen, setChosen] = useState<string>()
  // If today itself is selected, the page must still follow the date at midnight.
  if (chosen === today) setChosen(undefined)
  return { today, selected: chosen ?? today, select: setChosen as (dateKey: string) => void }
}
