import { Check } from 'lucide-react'
import { ignoreSecondTap } from './secondTap'

/** The one sign for what is done or still to do. Where its whole row is tapped, it stands there by itself. */
export const TickMark = ({ isDone }: { isDone: boolean }) => (
  <span
    className={`grid size-7 flex-none place-items-center rounded-full border ${
      isDone ? 'border-jade bg-jade text-on-paper' : 'border-line-strong'
    }`}
  >
    {isDone && <Check size={18} />}
  </span>
)

type TickProps = { label: string; isDone: boolean; onToggle: () => void; className?: string }

/** Ticks off its row, at whose left it stands. */
export const Tick = ({ label, isDone, onToggle, className = '' }: TickProps) => (
  <button
    type="button"
    aria-label={label}
    aria-pressed={isDone}
    className={`-ml-2 grid size-11 flex-none place-items-center ${className}`}
    onClick={() => {
      // It would take the tick back, or reach the row that moves here.
      ignoreSecondTap()
      onToggle()
    }}
  >
    <TickMark isDone={isDone} />
  </button>
)
