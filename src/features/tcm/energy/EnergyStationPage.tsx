import { energyMetricsService } from '@/services/wellness/energyMetrics'
import { useToday } from '@/ui/hooks/useToday'
import { EnergyStationScreen, type EnergyStationScreenProps } from './EnergyStationScreen'

/** The station with the index of the day, unless its opener hands one over. */
export function EnergyStationPage({ energyIndex, ...station }: EnergyStationScreenProps) {
  useToday()
  const { totalIndex } = energyMetricsService.getEnergyMetrics()
  return <EnergyStationScreen energyIndex={energyIndex ?? totalIndex} {...station} />
}
