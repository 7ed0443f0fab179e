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
const TOP = 10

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
  const half = (HEIGHT - TOP) / 2
  const places = points.map(({ x, y }) => [((x + 15) / 30) * WIDTH, HEIGHT / 2 - (y / 100) * half] as const)
  const at = (index: number) => places[clamp(index, 0, places.length - 1)]!
  const lean = (index: number, axis: 0 | 1, way: 1 | -1) =>
    (at(index)[axis] + (way * (at(index + 1)[axis] - at(index - 1)[axis])) / 6).toFixed(1)
  const pieces = places.slice(1).map(([x, y], index) => {
    const [from, to] = [index, index + 1]
    return `C${lean(from, 0, 1)} ${lean(from, 1, 1)} ${lean(to, 0, -1)} ${lean(to, 1, -1)} ${x.toFixed(1)} ${y.toFixed(1)}`
  })
  return `M${at(0).join(' ')}${pieces.join('')}`
}
