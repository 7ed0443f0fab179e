import { useState } from 'react'
import { energyMetricsService } from '@/services/wellness/energyMetrics'
import { useToday } from '@/ui/hooks/useToday'
import { EnergyStationScreen, type EnergyStationScreenProps } from './EnergyStationScreen'

type EnergyStationPageProps = Omit<EnergyStationScreenProps, 'energyIndex'> & { energyIndex?: number }

/** Shows the index passed by the caller, but only on the day it was opened; otherwise computes the current one. */
export function EnergyStationPage({ energyIndex, ...station }: EnergyStationPageProps) {
  const today = useToday()
  const [openedOn] = useState(today)
  const { totalIndex } = energyMetricsService.getEnergyMetrics()
  const indexOfToday = today === openedOn ? energyIndex : undefined
  return <EnergyStationScreen energyIndex={indexOfToday ?? totalIndex} {...station} />
}
