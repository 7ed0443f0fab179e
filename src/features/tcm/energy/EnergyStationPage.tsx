import { useState } from 'react'
import { energyMetricsService } from '@/services/wellness/energyMetrics'
import { useToday } from '@/ui/hooks/useToday'
import { EnergyStationScreen, type EnergyStationScreenProps } from './EnergyStationScreen'

/** Shows the index passed by the caller, but only on the day it was opened; otherwise computes the current one. */
export function EnergyStationPage({ energyIndex, ...station }: EnergyStationScreenProps) {
  const today = useToday()
  const [openedOn] = useState(today)
  const { totalIndex } = energyMetricsService.getEnergyMetrics()
  const indexOfToday = today === openedOn ? energyIndex : undefined
  return <EnergyStationScreen energyIndex={indexOfToday ?? totalIndex} {...station} />
}
