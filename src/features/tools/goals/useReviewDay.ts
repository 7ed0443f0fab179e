import { useEffect, useEffectEvent, useState } from 'react'
import { useToday } from '@/ui/hooks/useToday'
import { unsavedReviews } from './reflections'

/**
 * The day whose review is shown: today, until the user selects another one. If today's review is unsaved at midnight,
 * it stays open until it is saved and the user returns to the tab or the app.
 */
export function useReviewDay(isShown: boolean): [dateKey: string, selectDay: (dateKey: string) => void] {
  const today = useToday()
  const [day, setDay] = useState({ dateKey: today, chosenOn: today })
  const selectDay = (dateKey: string) => setDay({ dateKey, chosenOn: today })
  const showTodayUnlessUnsaved = useEffectEvent(() => {
    const wasToday = day.dateKey === day.chosenOn
    const isOutdated = wasToday && day.chosenOn !== today
    if (isOutdated && !(day.dateKey in unsavedReviews.read())) selectDay(today)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: checks again at midnight and when the tab is shown.
  useEffect(() => {
    const check = () => showTodayUnlessUnsaved()
    check()
    document.addEventListener('visibilitychange', check)
    return () => document.removeEventListener('visibilitychange', check)
  }, [today, isShown])
  return [day.dateKey, selectDay]
}
