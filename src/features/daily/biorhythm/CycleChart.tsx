import { curveNatural, line } from 'd3-shape'
import type { PointerEvent } from 'react'
import { BIORHYTHM_CYCLES } from '@/utils/calendar/biorhythm'

const WIDTH = 350
const HEIGHT = 240
/** Heights of the margins around the curves. */
const TOP = 20
const BOTTOM = 30
const LABEL_Y = HEIGHT - BOTTOM + 15

type CycleChartProps = {
  label: string
  /** Daily values from -100 to 100 for each cycle, in the order of `BIORHYTHM_CYCLES`. */
  curves: readonly (readonly number[])[]
  /** Index of the day with the dashed line. */
  marked: number
  markLabel?: string
  ticks: readonly { index: number; label: string }[]
  /** Called with the index of the day under the finger. */
  onPick?: (index: number) => void
}

/** Keeps the first and the last label inside the chart. */
function getTextAnchor(index: number, last: number) {
  if (index === 0) return 'start'
  return index === last ? 'end' : 'middle'
}

/** Line chart of the three cycles. */
export function CycleChart({ label, curves, marked, markLabel, ticks, onPick }: CycleChartProps) {
  const last = (curves[0]?.length ?? 1) - 1
  const x = (index: number) => (index / last) * WIDTH
  const y = (value: number) => TOP + ((100 - value) / 200) * (HEIGHT - TOP - BOTTOM)
  const draw = line<number>((_, index) => x(index), y).curve(curveNatural)

  const pick = (event: PointerEvent<SVGSVGElement>) => {
    if (!onPick) return
    const isHovering = event.type === 'pointermove' && event.buttons === 0
    if (isHovering) return
    const { left, width } = event.currentTarget.getBoundingClientRect()
    const index = Math.round(((event.clientX - left) / width) * last)
    if (index >= 0 && index <= last) onPick(index)
  }
  return (
    <svg
      viewBox={`0 0 ${WIDTH} ${HEIGHT}`}
      className={`block w-full overflow-visible ${onPick ? 'touch-pan-y' : ''}`}
      role="img"
      aria-label={label}
      // Otherwise dragging near the edge of the screen would also go back.
      data-swipes={onPick ? true : undefined}
      onPointerDown={pick}
      onPointerMove={pick}
    >
      <path d={`M0 ${y(0)}H${WIDTH}`} stroke="var(--color-line)" />
      <path d={`M${x(marked)} ${TOP}V${HEIGHT - BOTTOM}`} stroke="var(--color-soft)" strokeDasharray="4 4" />
      {markLabel && (
        <text x={x(marked)} y={LABEL_Y} textAnchor="middle" className="fill-soft text-micro">
          {markLabel}
        </text>
      )}
      {ticks.map(({ index, label: text }) => (
        <text
          key={index}
          x={x(index)}
          y={LABEL_Y}
          textAnchor={getTextAnchor(index, last)}
          className="nums fill-faint text-micro"
        >
          {text}
        </text>
      ))}
      {curves.map((values, cycle) => {
        const { key, color } = BIORHYTHM_CYCLES[cycle]!
        return (
          <g key={key}>
            <path
              d={draw(values) ?? ''}
              pathLength="1"
              fill="none"
              stroke={color}
              strokeWidth="2"
              opacity="0.8"
              className="draw-line"
            />
            <circle
              cx={x(marked)}
              cy={y(values[marked]!)}
              r="4"
              fill={color}
              stroke="var(--color-ground)"
              strokeWidth="2"
            />
          </g>
        )
      })}
    </svg>
  )
}
