import { LegendEntry } from '@/ui/charts/LegendEntry'
import { BIORHYTHM_CYCLES } from '@/utils/calendar/biorhythm'

export const CycleLegend = () => (
  <span className="flex gap-3 text-label text-soft">
    {BIORHYTHM_CYCLES.map(({ key, label, color }) => (
      <LegendEntry key={key} name={label} colour={color} />
    ))}
  </span>
)
