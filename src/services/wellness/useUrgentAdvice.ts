import { useStored } from '@/ui/hooks/useStored'
import { bodyMetrics } from './bodyMetrics'
import { getUrgentAdvice } from './criticalReadings'
import { vitalsStore } from './vitals'

/** What the newest readings call for, as they are entered: what is wrong, and what to do. */
export function useUrgentAdvice(): { title: string; text: string }[] {
  useStored(bodyMetrics)
  useStored(vitalsStore.bloodPressures)
  useStored(vitalsStore.bloodGlucoses)
  return getUrgentAdvice().map((advice) => {
    const colon = advice.indexOf('：')
    return { title: advice.slice(0, colon), text: advice.slice(colon + 1) }
  })
}
