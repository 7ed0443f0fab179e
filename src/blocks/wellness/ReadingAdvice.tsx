import type { BodyMetricId } from '@/services/wellness/bodyMetrics'
import { adviseBodyMetric } from '@/services/wellness/criticalReadings'
import { useSettled } from '@/ui/hooks/useSettled'
import { ErrorLine } from '@/ui/states'

const PAUSE_MS = 800

type ReadingAdviceProps = { metric: BodyMetricId; text: string; className?: string }

/** Stands under the field of a reading: once typing pauses at one with which nobody should wait, it says what to do. */
export const ReadingAdvice = ({ metric, text, className }: ReadingAdviceProps) => (
  <ErrorLine text={adviseBodyMetric(metric, useSettled(text, PAUSE_MS))} className={className} />
)
