import { useMemo, useSyncExternalStore } from 'react'
import { onStoreChange } from '@/platform/keyValueStore'
import type { UserProfile } from '@/services/profile/userProfile'
import { normalizeConstitutionId } from '@/services/wellness/constitutions'
import { getUrgentAdvice } from '@/services/wellness/criticalReadings'
import { type EnergyMetrics, energyMetricsService } from '@/services/wellness/energyMetrics'
import { PedometerService } from '@/services/wellness/pedometer'
import type { SleepRecord } from '@/services/wellness/sleepRecords'
import { SleepTracker } from '@/services/wellness/sleepTracker'
import { onStepsChange } from '@/services/wellness/usePedometer'
import { useNow } from '@/ui/hooks/useClock'
import { getSeason } from '@/utils/calendar/solarTerms'
import { HOUR_MS, MINUTE_MS } from '@/utils/days'
import { roundTo } from '@/utils/numbers'
import { QUIET_REST, rankActivityModes } from './activityModes'

export type EnergyDay = {
  energy: EnergyMetrics
  modes: string[]
  sleep?: SleepRecord
  /** Hours since waking up, with one decimal. */
  awakeHours?: number
  /** Heart rates of the last seven days, today last; `null` if not measured. */
  heartRates: (number | null)[]
  /** Advice for critical readings, one per line; empty if there are none. */
  urgentAdvice: string
}

/** In hours; more is implausible. */
const MAX_AWAKE_HOURS = 48

function getAwakeHours(sleep: SleepRecord | undefined, now: Date): number | undefined {
  // Rounded down to the minute like `now`, or the result would be negative just after waking up.
  const wakeup = Math.floor(Date.parse(sleep?.wakeup ?? '') / MINUTE_MS) * MINUTE_MS
  const hours = (now.getTime() - wakeup) / HOUR_MS
  return hours >= 0 && hours <= MAX_AWAKE_HOURS ? hours : undefined
}

function readEnergyDay({ bodyType }: UserProfile, now: Date): EnergyDay {
  const steps = PedometerService.getInstance().getKnownSteps()
  const sleep = SleepTracker.getInstance().getTodaySleep()
  const awakeHours = getAwakeHours(sleep, now)
  const energy = energyMetricsService.getEnergyMetrics({ steps })
  const modes = rankActivityModes({
    energy,
    steps,
    sleepHours: sleep?.sleepDuration,
    awakeHours,
    season: getSeason(now),
    constitution: normalizeConstitutionId(bodyType),
    donts: energyMetricsService.getCelestialGuidance().donts,
  })
  const urgentAdvice = getUrgentAdvice().join('\n')
  const heartRates = energyMetricsService.getPhysiologicalTrends().map(({ heartRate = null }) => heartRate)
  return {
    energy,
    // Users who need a doctor should rest.
    modes: urgentAdvice ? [QUIET_REST] : modes,
    sleep,
    awakeHours: awakeHours && roundTo(awakeHours, 1),
    heartRates,
    urgentAdvice,
  }
}

function subscribe(listener: () => void) {
  const stops = [onStoreChange(listener), onStepsChange(listener)]
  return () => {
    for (const stop of stops) stop()
  }
}

/** Compared as JSON, so that unchanged data doesn't re-render. */
export function useEnergyDay(profile: UserProfile): EnergyDay {
  const now = useNow(MINUTE_MS)
  const day = useSyncExternalStore(subscribe, () => JSON.stringify(readEnergyDay(profile, now)))
  return useMemo(() => JSON.parse(day), [day])
}
