import { useState } from 'react'
import type { BodyMetricId } from '@/services/wellness/bodyMetrics'
import { adviseBodyMetric, omitOutdatedAdvice } from '@/services/wellness/criticalReadings'
import { useNow } from '@/ui/hooks/useClock'
import { useDebounced } from '@/ui/hooks/useDebounced'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { ErrorLine } from '@/ui/states'
import { MINUTE_MS } from '@/utils/days'

/** Time for the form to close after saving: a screen reader may miss an alert behind it. */
const FORM_CLOSING_MS = 500

type SavedReadingAdviceProps = {
  reading: { id: string; dateKey: string; time: string } | undefined
  advice: string | undefined
}

/** Shown below the newest saved reading: says what to do if it is critical, until the reading is outdated. */
export function SavedReadingAdvice({ reading, advice }: SavedReadingAdviceProps) {
  // Re-renders every minute, to notice when the reading is outdated.
  useNow(MINUTE_MS)
  const text = reading && omitOutdatedAdvice(advice, `${reading.dateKey}T${reading.time}`)
  const id = `${reading?.id} ${text}`
  const isAlert = useDebounced(id, FORM_CLOSING_MS) === id
  // A new element for each reading: screen readers ignore an alert whose text stays the same.
  return (
    text && (
      <p key={`${id} ${isAlert}`} role={isAlert ? 'alert' : undefined} className="mt-4 text-cinnabar text-small">
        {text}
      </p>
    )
  )
}

const TYPING_PAUSE_MS = 800

type ReadingAdviceProps = {
  metric: BodyMetricId
  text: string
  /** When a saved value was entered; empty if that is unknown, `undefined` for a value that is being typed. */
  typedAt?: string
  className?: string
}

/** Shown below the input field of a reading: says what to do if it is critical, once the user pauses typing. */
export function ReadingAdvice({ metric, text, typedAt, className }: ReadingAdviceProps) {
  // Re-renders every minute, as a saved value can become outdated.
  useNow(MINUTE_MS)
  const newestAdvice = adviseBodyMetric(metric, text, typedAt) ?? ''
  const advice = useDebounced(newestAdvice, TYPING_PAUSE_MS)
  // If a critical value is quickly replaced by another, this gives the second one an alert of its own: screen readers
  // ignore one whose text stays the same.
  const [clearedCount, setClearedCount] = useState(0)
  useOnChange(newestAdvice, () => newestAdvice || setClearedCount(clearedCount + 1))
  const alertKey = useDebounced(clearedCount, TYPING_PAUSE_MS)
  return <ErrorLine key={alertKey} text={advice} className={className} />
}
