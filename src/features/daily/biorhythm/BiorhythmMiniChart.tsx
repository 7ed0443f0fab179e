import { useMemo } from 'react'
import { getBiorhythmChart } from '@/services/day/biorhythmChart'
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
const DAYS_EACH_WAY = 15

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

/** The SVG path of a Catmull-Rom spline through the daily points. */
function drawCurve(points: readonly { x: number; y: number }[]): string {
  const amplitude = (HEIGHT - VERTICAL_PADDING) / 2
  const positions = points.map(
    ({ x, y }) => [((x + DAYS_EACH_WAY) / (2 * DAYS_EACH_WAY)) * WIDTH, HEIGHT / 2 - (y / 100) * amplitude] as const,
  )
  const positionAt = (index: number) => positions[clamp(index, 0, positions.length - 1)]!
  /** The x (0) or y (1) of the control point after (1) or before (-1) a position. */
  const control = (index: number, axis: 0 | 1, side: 1 | -1) =>
    (positionAt(index)[axis] + (side * (positionAt(index + 1)[axis] - positionAt(index - 1)[axis])) / 6).toFixed(1)
  const segments = positions.slice(1).map(([x, y], index) => {
    const [from, to] = [index, index + 1]
    return `C${control(from, 0, 1)} ${control(from, 1, 1)} ${control(to, 0, -1)} ${control(to, 1, -1)} ${x.toFixed(1)} ${y.toFixed(1)}`
  })
  return `M${positionAt(0).join(' ')}${segments.join('')}`
}
