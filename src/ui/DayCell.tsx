import type { ButtonHTMLAttributes, ReactNode } from 'react'

type DayCellProps = ButtonHTMLAttributes<HTMLButtonElement> & {
  /** Text above the day, such as its weekday. */
  name?: string
  day: ReactNode
  isToday: boolean
  isChosen: boolean
  /** Shown below the day, such as a dot for an event. */
  mark?: ReactNode
}

/** A selectable day of a week or month: today's number is gold, the selected day has a ring. */
export const DayCell = ({ name, day, isToday, isChosen, mark, className = '', ...button }: DayCellProps) => (
  <button
    type="button"
    // With a role such as `tab`, the caller sets `aria-selected` instead.
    aria-pressed={button.role ? undefined : isChosen}
    aria-current={isToday ? 'date' : undefined}
    {...button}
    className={`grid min-h-touch min-w-0 grid-cols-1 content-center justify-items-center gap-0.5 ${className}`}
  >
    {name && <span className="text-faint text-label">{name}</span>}
    <span
      className={`nums grid aspect-square w-[min(100%,calc(2.25rem*var(--text-zoom)))] min-w-fit place-items-center rounded-full border-[1.5px] ${
        isChosen ? 'border-(--accent)' : 'border-transparent'
      } ${isToday ? 'text-gold' : ''}`}
    >
      {day}
    </span>
    {mark}
  </button>
)
