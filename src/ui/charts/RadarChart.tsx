import { clamp } from '@/utils/numbers'
import { getColour, type Tint } from '../tint'
import { getDrawnWidth } from './drawnWidth'
import { ScoreBars } from './ScoreBars'

type RadarChartProps = {
  label: string
  /** With values from 0 to 100. Fewer than three, more than eight, or long names are shown as bars instead. */
  axes: readonly { label: string; value: number }[]
  tint?: Tint
}

const HEIGHT = 164
/** Maximum scale of the drawing: beyond it, the names would be larger than the title of the section. */
const MAX_SCALE = 1.5
const REM = 16
const RADIUS = 56
const RINGS = [0.5, 1]
/** Distance of the names from the centre, relative to the radius. */
const NAME_DISTANCE = 1.14
/** The space between the longest name and the edge of the drawing. */
const NAME_MARGIN = 2
/** Fewer axes enclose no area. */
const MIN_AXES = 3
const MAX_AXES = 8
/** Wider names would make the drawing so wide that it is scaled down too far to be read on a phone. */
const MAX_NAME_WIDTH = 88

/** Names extend away from the centre. `offset`: how far to the right of it they are. */
function getTextAnchor(offset: number) {
  if (offset === 0) return 'middle'
  return offset > 0 ? 'start' : 'end'
}

/** Three to eight scores as one shape. */
export function RadarChart({ label, axes, tint = 'gold' }: RadarChartProps) {
  if (axes.length === 0) return null
  const widestName = Math.max(...axes.map((axis) => getDrawnWidth(axis.label)))
  const canDrawShape = axes.length >= MIN_AXES && axes.length <= MAX_AXES && widestName <= MAX_NAME_WIDTH
  const colour = getColour(tint)
  if (!canDrawShape) {
    const scores = axes.map(({ label: name, value }) => ({
      name,
      value,
      percent: clamp(value, 0, 100),
      color: colour,
    }))
    return <ScoreBars label={label} scores={scores} />
  }
  // Names extend outwards from their axis, so the drawing is as wide as the widest one requires.
  const centre = RADIUS * NAME_DISTANCE + widestName + NAME_MARGIN
  const getPoint = (index: number, share: number) => {
    const angle = (index / axes.length) * 2 * Math.PI - Math.PI / 2
    return [centre + Math.cos(angle) * RADIUS * share, HEIGHT / 2 + Math.sin(angle) * RADIUS * share] as const
  }
  const outline = (share: (index: number) => number) => {
    const corners = axes.map((_, index) => {
      const [x, y] = getPoint(index, share(index))
      return `${x.toFixed(1)},${y.toFixed(1)}`
    })
    return `M${corners.join('L')}Z`
  }
  return (
    <svg
      viewBox={`0 0 ${2 * centre} ${HEIGHT}`}
      className="mx-auto block w-full"
      style={{ maxWidth: `calc(${(MAX_SCALE * 2 * centre) / REM}rem * var(--text-zoom))` }}
      role="img"
      aria-label={label}
    >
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
        const [x, y] = getPoint(index, NAME_DISTANCE)
        return (
          <text
            key={axis.label}
            x={x}
            y={y}
            textAnchor={getTextAnchor(Math.round(x - centre))}
            dominantBaseline="central"
            className="fill-soft text-micro"
          >
            {axis.label}
          </text>
        )
      })}
    </svg>
  )
}
