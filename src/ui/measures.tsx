import type { CSSProperties, ReactNode } from 'react'
import { clamp } from '@/utils/numbers'
import { type AsProps, renderAs } from './renderAs'
import { getColour, type Tint, tintStyle } from './tint'

type ChipProps = {
  tint?: Tint
  /** Outlined instead of filled. */
  line?: boolean
  /** Lets a long text continue in a second line. */
  wraps?: boolean
  children: ReactNode
}

/** A short label, such as a rating, in a matching colour. */
export const Chip = ({ tint, line, wraps, children }: ChipProps) => (
  <span
    className={`chip ${line ? 'chip-line' : ''} ${wraps ? 'whitespace-normal leading-snug' : ''}`}
    style={tintStyle(tint)}
  >
    {children}
  </span>
)

type ChipsProps = Omit<ChipProps, 'children'> & { words: readonly string[]; className?: string }

/** A chip for each word; renders nothing, not even a gap, if there are none. */
export const Chips = ({ words, className = '', ...chip }: ChipsProps) =>
  words.length > 0 && (
    <span className={`flex flex-wrap gap-2 ${className}`}>
      {words.map((word, index) => (
        <Chip key={index} {...chip}>
          {word}
        </Chip>
      ))}
    </span>
  )

type BarProps = {
  percent: number
  tint?: Tint
  /** For screen readers, which skip the bar without it. Omit it if the same value is beside the bar. */
  label?: string
  className?: string
}

/** A percentage below 0 or above 100 shows as an empty or a full bar. */
export function Bar({ percent, tint, label, className = '' }: BarProps) {
  const shown = clamp(percent, 0, 100)
  return (
    <span
      className={`bar ${className}`}
      role="progressbar"
      aria-hidden={!label}
      aria-label={label}
      aria-valuenow={Math.round(shown)}
      aria-valuemin={0}
      aria-valuemax={100}
      style={{ ...tintStyle(tint), '--at': `${shown}%` } as CSSProperties}
    >
      <i />
    </span>
  )
}

type RingProps = { percent: number; tint?: Tint; size?: number; children: ReactNode }

/** In a drawing of 100 by 100 units, which must also contain half of the line. */
const RADIUS = 48.5
const CIRCUMFERENCE = 2 * Math.PI * RADIUS

/** A circular progress bar; the children, a number and one word, are inside. It grows with the user's text size. */
export const Ring = ({ percent, tint = 'gold', size = 104, children }: RingProps) => (
  <div className="relative grid aspect-square w-max flex-none place-content-center" style={{ minWidth: size }}>
    <svg viewBox="0 0 100 100" className="absolute inset-0 size-full -rotate-90" aria-hidden>
      <circle cx="50" cy="50" r={RADIUS} fill="none" stroke="var(--color-line)" />
      <circle
        cx="50"
        cy="50"
        r={RADIUS}
        fill="none"
        stroke={getColour(tint)}
        strokeWidth="3"
        strokeDasharray={CIRCUMFERENCE}
        strokeDashoffset={CIRCUMFERENCE * (1 - clamp(percent, 0, 100) / 100)}
        className="transition-[stroke-dashoffset] duration-value"
      />
    </svg>
    <div className="flex flex-col items-center p-[calc(0.75rem*var(--text-zoom))]">{children}</div>
  </div>
)

const FIGURE_SIZES = {
  day: 'text-day',
  display: 'text-display',
  score: 'text-score',
  figure: 'text-figure',
  title: 'text-title',
  heading: 'text-heading',
}

/** A large number in the display font. */
export const Figure = <Tag extends 'span' | 'p' | 'dd' = 'span'>({
  size,
  ...props
}: AsProps<Tag> & { size: keyof typeof FIGURE_SIZES }) =>
  renderAs(`figure ${FIGURE_SIZES[size]}`, 'span', props as AsProps<Tag>)
