import type { BodyMetricId } from '@/services/wellness/bodyMetrics'
import { adviseBodyMetric, omitOutdatedAdvice } from '@/services/wellness/criticalReadings'
import { useNow } from '@/ui/hooks/useClock'
import { useDebounced } from '@/ui/hooks/useDebounced'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { announce } from '@/ui/notices'
import { ErrorLine } from '@/ui/states'
import { MINUTE_MS } from '@/utils/days'

type SavedReadingAdviceProps = {
  reading: { id: string; dateKey: string; time: string }
  advice: string | undefined
}

/** Shown below the newest saved reading: says what to do if it is critical, until the reading is outdated. */
export function SavedReadingAdvice({ reading: { id, dateKey, time }, advice }: SavedReadingAdviceProps) {
  // Re-renders every minute, to notice when the reading is outdated.
  useNow(MINUTE_MS)
  const text = omitOutdatedAdvice(advice, `${dateKey}T${time}`)
  // The alert says nothing if the next reading needs the same advice, or if the form is still open.
  useOnChange(`${id} ${text}`, () => text && announce(text))
  return <ErrorLine text={text} className="mt-4" />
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
  const advice = useDebounced(adviseBodyMetric(metric, text, typedAt) ?? '', TYPING_PAUSE_MS)
  return <ErrorLine text={advice} className={className} />
}
