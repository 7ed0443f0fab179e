import { clamp } from '@/utils/numbers'
import { getColour, type Tint } from '../tint'

type RadarChartProps = {
  label: string
  /** At most eight, each from 0 to 100. */
  axes: readonly { label: string; value: number }[]
  tint?: Tint
}

const SIZE = 164
const CENTRE = SIZE / 2
const RADIUS = 56
const RINGS = [0.5, 1]

/** A few qualities at once, as one shape. */
export function RadarChart({ label, axes, tint = 'gold' }: RadarChartProps) {
  const place = (index: number, share: number) => {
    const angle = (index / axes.length) * 2 * Math.PI - Math.PI / 2
    return [CENTRE + Math.cos(angle) * RADIUS * share, CENTRE + Math.sin(angle) * RADIUS * share] as const
  }
  const outline = (share: (index: number) => number) =>
    `M${axes
      .map((_, index) =>
        place(index, share(index))
          .map((value) => value.toFixed(1))
          .join(','),
      )
      .join('L')}Z`
  const colour = getColour(tint)
  return (
    <svg viewBox={`0 0 ${SIZE} ${SIZE}`} className="block w-full" role="img" aria-label={label}>
      {RINGS.map((share) => (
        <path key={share} d={outline(() => share)} fill="none" stroke="var(--color-line)" />
      ))}
      <path
        d={outline((index) => clamp(axes[index]!.value, 0, 100) / 100)}
        fill={colour}
        fillOpacity="0.1"
        stroke={colour}
        strokeWidth="1.5"
        strokeLinejoin="round"
      />
      {axes.map((axis, index) => {
        const [x, y] = place(index, 1.24)
        return (
          <text key={axis.label} x={x} y={y + 4} textAnchor="middle" className="fill-soft text-micro">
            {axis.label}
          </text>
        )
      })}
    </svg>
  )
}
