import { BIORHYTHM_CYCLES } from '@/utils/calendar/biorhythm'

export const CycleLegend = () => (
  <span className="flex gap-3 text-label text-soft">
    {BIORHYTHM_CYCLES.map(({ key, label, color }) => (
      <span key={key} className="flex items-center gap-1.5">
        <i className="size-1.5 rounded-full" style={{ background: color }} />
        {label}
      </span>
    ))}
  </span>
)
