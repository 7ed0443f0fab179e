import { Check } from 'lucide-react'
import { ignoreSecondTap } from './secondTap'

/** A tick if done, otherwise an empty circle. Use it alone if a tap on the whole row toggles it. */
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

/** A button at the left of a row that marks it as done. */
export const Tick = ({ label, isDone, onToggle, className = '' }: TickProps) => (
  <button
    type="button"
    aria-label={label}
    aria-pressed={isDone}
    className={`-ml-2 grid size-11 flex-none place-items-center ${className}`}
    onClick={() => {
      // The second tap of a double tap would undo the first, or hit the row that moves here.
      ignoreSecondTap()
      onToggle()
    }}
  >
    <TickMark isDone={isDone} />
  </button>
)
