import { curveCardinal, line } from 'd3-shape'
import type { LifeCurvePoint } from './lifeEnergy'

const WIDTH = 400
const HEIGHT = 150
/** Points of the score, like the next one. */
const MARGIN = 10
const MIN_SPAN = 30

/** The range of the y-axis, wide enough that small differences don't look large. */
function getRange(scores: readonly number[]): [low: number, high: number] {
  const low = Math.min(...scores) - MARGIN
  const high = Math.max(...scores) + MARGIN
  const missing = Math.max(0, MIN_SPAN - (high - low)) / 2
  return [Math.max(0, low - missing), Math.min(100, high + missing)]
}

export function LifeCurve({ points }: { points: readonly LifeCurvePoint[] }) {
  const [low, high] = getRange(points.map(({ score }) => score))
  const draw = line<LifeCurvePoint>(
    (_, index) => (index / (points.length - 1)) * WIDTH,
    ({ score }) => HEIGHT - ((score - low) / (high - low)) * HEIGHT,
  ).curve(curveCardinal)
  const summary = points.map(({ age, score }) => `${age}岁 ${Math.round(score)}`).join('，')
  return (
    <>
      <div className="relative text-faint text-micro">
        <span className="absolute top-0 left-0">高</span>
        <span className="absolute bottom-0 left-0">低</span>
        {/* Narrower by one label, so that each point is above the middle of its age. */}
        <svg
          viewBox={`0 0 ${WIDTH} ${HEIGHT}`}
          className="relative mx-auto block overflow-visible"
          style={{ width: `${100 - 100 / points.length}%` }}
          role="img"
          aria-label={summary}
        >
          <path d={`M0 ${HEIGHT / 2}H${WIDTH}`} stroke="var(--color-line-strong)" strokeDasharray="4 4" />
          <path
            d={draw(points) ?? ''}
            pathLength="1"
            fill="none"
            stroke="var(--color-gold)"
            strokeWidth="2"
            strokeLinecap="round"
            className="draw-line"
          />
        </svg>
      </div>
      <p
        className="nums mt-3 grid justify-items-center text-faint text-micro"
        style={{ gridTemplateColumns: `repeat(${points.length}, minmax(0, 1fr))` }}
      >
        {points.map(({ age }) => (
          <span key={age} className="large-text:odd:invisible">
            {age}
          </span>
        ))}
      </p>
    </>
  )
}
