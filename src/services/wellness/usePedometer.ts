import { useEffect, useSyncExternalStore } from 'react'
import { useToday } from '@/ui/hooks/useToday'
import { onWindowEvent } from '../windowEvents'
import { PEDOMETER_UPDATE_EVENT, PedometerService } from './pedometer'

export const onStepsChange = (listener: () => void) => onWindowEvent(PEDOMETER_UPDATE_EVENT, listener)

/** Returns the live steps of the day. Re-renders the component with each step. */
export function usePedometer() {
  const service = PedometerService.getInstance()
  const data = useSyncExternalStore(onStepsChange, service.getCurrentData)
  const today = useToday()
  // biome-ignore lint/correctness/useExhaustiveDependencies: `service` is constant; `today` repeats the check.
  useEffect(() => service.checkDayTransition(), [today])
  return {
    ...data,
    steps: service.getKnownSteps(),
    distanceKm: data.distanceMeters / 1000,
    refresh: service.refresh,
  }
}
