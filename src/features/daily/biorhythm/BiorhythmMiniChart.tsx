import { useMemo } from 'react'
import { DAYS_EACH_WAY, getBiorhythmChart } from '@/services/day/biorhythmChart'
import { useToday } from '@/ui/hooks/useToday'
import { Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { getBiorhythmScores } from '@/utils/calendar/biorhythm'
import { noonOf, parseDateKey } from '@/utils/days'
import { clamp, formatSigned } from '@/utils/numbers'
import { resolveBirthDate } from './birthDate'
import { CycleLegend } from './CycleLegend'

const WIDTH = 350
const HEIGHT = 110
/** Space above and below the curves, together. */
const VERTICAL_PADDING = 10

type BiorhythmMiniChartProps = { birthDate?: string; onClick: () => void }

/** The three cycles from 15 days ago to 15 days ahead, with today's scores. */
export function BiorhythmMiniChart({ birthDate, onClick }: BiorhythmMiniChartProps) {
  const today = useToday()
  const birth = resolveBirthDate(birthDate)
  const { curves, scores } = useMemo(() => {
    const now = noonOf(parseDateKey(today)!)
    return { curves: getBiorhythmChart(birth, now), scores: getBiorhythmScores(birth, now) }
  }, [birth, today])
  return (
    <button type="button" className="block w-full text-left" onClick={onClick}>
      <SectionHead title="生物节律趋势">
        <CycleLegend />
      </SectionHead>
      <svg viewBox={`0 0 ${WIDTH} ${HEIGHT}`} className="block w-full" aria-hidden>
        <path d={`M0 ${HEIGHT / 2}H${WIDTH}`} stroke="var(--color-line)" />
        <path d={`M${WIDTH / 2} 0V${HEIGHT}`} stroke="var(--color-soft)" strokeDasharray="4 4" opacity="0.5" />
        {curves.map(({ cycleKey, color, points }) => (
          <path
            key={cycleKey}
            d={drawCurve(points)}
            pathLength="1"
            fill="none"
            stroke={color}
            strokeWidth="2"
            opacity="0.8"
            className="draw-line"
          />
        ))}
      </svg>
      <span className="mt-3 grid grid-cols-3 text-center">
        {scores.map(({ key, label, score }) => (
          <span key={key}>
            <Figure size="title" className="block">
              {formatSigned(score)}
            </Figure>
            <span className="text-label text-soft">{label}</span>
          </span>
        ))}
      </span>
    </button>
  )
}

/**
 * The SVG path of a Catmull-Rom spline through the daily points. Not drawn with `d3-shape`, which would have to load
 * before the home tab appears.
 */
function drawCurve(points: readonly { x: number; y: number }[]): string {
  const amplitude = (HEIGHT - VERTICAL_PADDING) / 2
  const positions = points.map(
    ({ x, y }) => [((x + DAYS_EACH_WAY) / (2 * DAYS_EACH_WAY)) * WIDTH, HEIGHT / 2 - (y / 100) * amplitude] as const,
  )
  const positionAt = (index: number) => positions[clamp(index, 0, positions.length - 1)]!
  /** The control point after (1) or before (-1) a position, parallel to the line between its neighbours. */
  const formatControlPoint = (index: number, side: 1 | -1) => {
    const [x, y] = positionAt(index)
    const [previousX, previousY] = positionAt(index - 1)
    const [nextX, nextY] = positionAt(index + 1)
    return formatPoint(x + (side * (nextX - previousX)) / 6, y + (side * (nextY - previousY)) / 6)
  }
  const segments = positions.slice(1).map(([x, y], index) => {
    const firstControl = formatControlPoint(index, 1)
    const secondControl = formatControlPoint(index + 1, -1)
    return `C${firstControl} ${secondControl} ${formatPoint(x, y)}`
  })
  return `M${positionAt(0).join(' ')}${segments.join('')}`
}

const formatPoint = (x: number, y: number) => `${x.toFixed(1)} ${y.toFixed(1)}`
