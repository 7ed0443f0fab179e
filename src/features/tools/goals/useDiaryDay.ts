import { useEffect, useEffectEvent, useState } from 'react'
import { useToday } from '@/ui/hooks/useToday'
import { unsavedReviews } from './reflections'

/**
 * The day that the diary shows. One that was today when it was chosen moves on with the clock, but not away from unsaved
 * input: then it waits for the next return into view after it was saved.
 */
export function useDiaryDay(isShown: boolean): [dateKey: string, choose: (dateKey: string) => void] {
  const today = useToday()
  const [day, setDay] = useState({ dateKey: today, chosenOn: today })
  const choose = (dateKey: string) => setDay({ dateKey, chosenOn: today })
  const moveOn = useEffectEvent(() => {
    const isOutdated = day.dateKey === day.chosenOn && day.chosenOn !== today
    if (isOutdated && !(day.dateKey in unsavedReviews.read())) choose(today)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them is a moment at which it may move on.
  useEffect(() => {
    const onReturn = () => moveOn()
    onReturn()
    document.addEventListener('visibilitychange', onReturn)
    return () => document.removeEventListener('visibilitychange', onReturn)
  }, [today, isShown])
  return [day.dateKey, choose]
}
