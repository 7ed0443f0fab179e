import { useState } from 'react'
import { energyMetricsService } from '@/services/wellness/energyMetrics'
import { useToday } from '@/ui/hooks/useToday'
import { EnergyStationScreen, type EnergyStationScreenProps } from './EnergyStationScreen'

/** The station with the index of the day, unless its opener hands that one over. */
export function EnergyStationPage({ energyIndex, ...station }: EnergyStationScreenProps) {
  const today = useToday()
  const [openedOn] = useState(today)
  const { totalIndex } = energyMetricsService.getEnergyMetrics()
  const given = today === openedOn ? energyIndex : undefined
  return <EnergyStationScreen energyIndex={given ?? totalIndex} {...station} />
}
