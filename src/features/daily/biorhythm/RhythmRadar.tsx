import { curveCardinalClosed, line } from 'd3-shape'
import { formatSigned } from '@/utils/numbers'

type Entry = { label: string; value: number; color: string }

const SIZE = 240
const CENTRE = SIZE / 2
const RADIUS = SIZE / 2 - 40
/** Moves a text down, so that its middle is at its point, not its baseline. */
const TEXT_SHIFT = 4
const RINGS = [-100, -50, 0, 50, 100]
/** Places the labels of the rings beside the upper axis, just above their ring. */
const RING_LABEL_RIGHT = 14
const RING_LABEL_UP = 2
/** Distance of a score from its point, away from the centre. */
const SCORE_DISTANCE = 15
/** Distance of the labels from the centre: outside the scores, even those on the largest ring. */
const LABEL_RADIUS = RADIUS + 30

/** For the labels at the top, on the right and on the left. */
const LABEL_ANCHORS = ['middle', 'start', 'end'] as const

/** Radar chart of a day's three scores, from -100 at the centre to 100 on the largest ring. */
export function RhythmRadar({ entries }: { entries: readonly Entry[] }) {
  const getPoint = (index: number, radius: number): [number, number] => {
    const angle = (index / entries.length) * 2 * Math.PI - Math.PI / 2
    return [CENTRE + Math.cos(angle) * radius, CENTRE + Math.sin(angle) * radius]
  }
  const toRadius = (value: number) => ((value + 100) / 200) * RADIUS
  const outline = line().curve(curveCardinalClosed.tension(0.6))
  const points = entries.map(({ value }, index) => getPoint(index, toRadius(value)))
  return (
    <svg viewBox={`0 0 ${SIZE} ${SIZE}`} className="mx-auto block w-full max-w-72" role="img" aria-label="当日节律雷达">
      {RINGS.map((ring) => (
        <g key={ring}>
          <circle cx={CENTRE} cy={CENTRE} r={toRadius(ring)} fill="none" stroke="var(--color-line)" />
          {ring !== 0 && (
            <text
              x={CENTRE + RING_LABEL_RIGHT}
              y={CENTRE - toRadius(ring) - RING_LABEL_UP}
              className="nums fill-faint text-[8px]"
            >
              {ring}
            </text>
          )}
        </g>
      ))}
      {entries.map(({ label, color }, index) => {
        const [x, y] = getPoint(index, RADIUS)
        const [labelX, labelY] = getPoint(index, LABEL_RADIUS)
        return (
          <g key={label}>
            <path d={`M${CENTRE} ${CENTRE}L${x} ${y}`} stroke="var(--color-line)" />
            <text
              x={labelX}
              y={labelY + TEXT_SHIFT}
              textAnchor={LABEL_ANCHORS[index]}
              fill={color}
              className="text-label"
            >
              {label}
            </text>
          </g>
        )
      })}
      <path
        d={outline(points) ?? ''}
        fill="var(--color-gold)"
        fillOpacity="0.1"
        stroke="var(--color-gold)"
        strokeWidth="1.5"
      />
      {entries.map(({ label, value, color }, index) => {
        const [x, y] = points[index]!
        const [textX, textY] = getPoint(index, toRadius(value) + SCORE_DISTANCE)
        return (
          <g key={label}>
            <circle cx={x} cy={y} r="4" fill={color} stroke="var(--color-ground)" strokeWidth="2" />
            <text x={textX} y={textY + TEXT_SHIFT} textAnchor="middle" className="nums fill-paper text-micro">
              {formatSigned(value)}
            </text>
          </g>
        )
      })}
    </svg>
  )
}
