import type { EnergyMetrics } from '@/services/wellness/energyMetrics'
import { Figure } from '@/ui/measures'
import { getColour, type Tint } from '@/ui/tint'

export const ENERGIES = [
  { id: 'physical', label: '体力能量', tint: 'physical' },
  { id: 'mental', label: '脑力能量', tint: 'intellectual' },
  { id: 'emotional', label: '情绪能量', tint: 'emotional' },
  { id: 'spiritual', label: '灵性能量', tint: 'accent-healing' },
] as const satisfies readonly { id: keyof EnergyMetrics; label: string; tint: Tint }[]

const RADIUS = 48
const LENGTH = 2 * Math.PI * RADIUS
const QUARTER = LENGTH / 4
/** Wider than the round ends of two arcs, so that full arcs don't touch. */
const GAP = 5

/** Each energy fills its quarter of the ring, clockwise from the top. The total is in the middle. */
export const EnergyRing = ({ energy }: { energy: EnergyMetrics }) => (
  <div className="relative grid aspect-square w-max min-w-30 flex-none place-content-center p-[calc(0.75rem*var(--text-zoom))]">
    <svg viewBox="0 0 100 100" className="absolute inset-0 size-full -rotate-90" aria-hidden>
      <circle cx="50" cy="50" r={RADIUS} fill="none" stroke="var(--color-line)" />
      {ENERGIES.map(({ id, tint }, index) => (
        <circle
          key={id}
          cx="50"
          cy="50"
          r={RADIUS}
          fill="none"
          stroke={getColour(tint)}
          strokeWidth="3"
          strokeLinecap="round"
          strokeDasharray={`${(energy[id] / 100) * (QUARTER - GAP)} ${LENGTH}`}
          strokeDashoffset={-index * QUARTER - GAP / 2}
          className="transition-[stroke-dasharray] duration-value"
          // An arc without length would still show its round ends, as a dot.
          opacity={energy[id] > 0 ? 1 : 0}
        />
      ))}
    </svg>
    <div className="flex flex-col items-center">
      <Figure size="score">{energy.totalIndex}</Figure>
      <span className="mt-1 text-label text-soft">综合能量</span>
    </div>
  </div>
)
