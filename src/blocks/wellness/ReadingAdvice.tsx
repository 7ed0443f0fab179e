import type { BodyMetricId } from '@/services/wellness/bodyMetrics'
import { adviseBodyMetric, whileItCounts } from '@/services/wellness/criticalReadings'
import { useNow } from '@/ui/hooks/useClock'
import { useDebounced } from '@/ui/hooks/useDebounced'
import { ErrorLine } from '@/ui/states'
import { MINUTE_MS } from '@/utils/days'

type KeptReadingAdviceProps = { reading: { dateKey: string; time: string }; advice: string | undefined }

/** Stands under the newest reading, and says what to do as long as it counts. */
export function KeptReadingAdvice({ reading: { dateKey, time }, advice }: KeptReadingAdviceProps) {
  useNow(MINUTE_MS)
  return <ErrorLine text={whileItCounts(advice, `${dateKey}T${time}`)} className="mt-4" />
}

const PAUSE_MS = 800

type ReadingAdviceProps = {
  metric: BodyMetricId
  text: string
  /** When a kept value was typed; empty where that is unknown. */
  typedAt?: string
  className?: string
}

/** Stands under the field of a reading: once typing pauses at one with which nobody should wait, it says what to do. */
export function ReadingAdvice({ metric, text, typedAt, className }: ReadingAdviceProps) {
  useNow(MINUTE_MS)
  const advice = useDebounced(adviseBodyMetric(metric, text, typedAt) ?? '', PAUSE_MS)
  return <ErrorLine text={advice} className={className} />
}
