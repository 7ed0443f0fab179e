import { type PointerEvent, useState } from 'react'
import { Figure } from '@/ui/measures'
import { sum } from '@/utils/numbers'

export type Share = { name: string; amount: number; colour: string }

type ShareRingProps = {
  /** For screen readers. */
  label: string
  shares: readonly Share[]
}

const RADIUS = 46
/** The `pathLength` of the ring, so that lengths on it are percentages. */
const CIRCUMFERENCE = 100
/** Separates neighbours with similar colours. */
const GAP = 1
const STROKE_WIDTH = 3
const SHOWN_STROKE_WIDTH = 5

/** A ring chart. Its centre shows the touched share, at first the largest. */
export function ShareRing({ label, shares }: ShareRingProps) {
  const [touched, setTouched] = useState<string>()
  const total = sum(shares.map(({ amount }) => amount))
  const parts = shares.map((share, index) => ({
    ...share,
    start: (sum(shares.slice(0, index).map(({ amount }) => amount)) / total) * CIRCUMFERENCE,
    length: (share.amount / total) * CIRCUMFERENCE,
  }))
  const largest = parts.toSorted((a, b) => b.amount - a.amount)[0]
  const shown = parts.find(({ name }) => name === touched) ?? largest
  const gap = shares.length > 1 ? GAP : 0

  const touch = ({ currentTarget, clientX, clientY }: PointerEvent<SVGSVGElement>) => {
    const { left, top, width, height } = currentTarget.getBoundingClientRect()
    const angle = Math.atan2(clientX - left - width / 2, top + height / 2 - clientY)
    const position = ((angle / (2 * Math.PI) + 1) % 1) * CIRCUMFERENCE
    setTouched(parts.findLast(({ start }) => start <= position)?.name)
  }
  return (
    <div className="relative grid aspect-square w-max min-w-32 flex-none place-content-center p-[calc(0.75rem*var(--text-zoom))]">
      <svg
        viewBox="0 0 100 100"
        className="absolute inset-0 size-full"
        role="img"
        aria-label={`${label}：${shares.map(({ name, amount }) => `${name} ${amount}`).join('，') || '无'}`}
        onPointerDown={touch}
      >
        <g transform="rotate(-90 50 50)" fill="none">
          <circle cx="50" cy="50" r={RADIUS} stroke="var(--color-line)" />
          {total > 0 &&
            parts.map(({ name, start, length, colour }) => (
              <circle
                key={name}
                cx="50"
                cy="50"
                r={RADIUS}
                pathLength={CIRCUMFERENCE}
                stroke={colour}
                strokeWidth={name === shown?.name ? SHOWN_STROKE_WIDTH : STROKE_WIDTH}
                strokeDasharray={`${Math.max(0, length - gap)} ${CIRCUMFERENCE}`}
                strokeDashoffset={-start}
              />
            ))}
        </g>
      </svg>
      {shown && total > 0 && (
        <div className="pointer-events-none relative flex flex-col items-center">
          <Figure size="figure">{Math.round(shown.length)}%</Figure>
          <span className="mt-1 text-faint text-label">{shown.name}</span>
        </div>
      )}
    </div>
  )
}

/** A row of the legend beside the ring. */
export const ShareRow = ({ name, amount, colour }: { name: string; amount: string; colour: string }) => (
  <li className="flex items-center gap-3 py-1.5 text-small">
    <i className="size-1.5 flex-none rounded-full" style={{ background: colour }} />
    <span className="flex-1">{name}</span>
    <span className="nums text-soft">{amount}</span>
  </li>
)
