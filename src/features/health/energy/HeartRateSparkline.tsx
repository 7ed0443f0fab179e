import { curveBumpX, line } from 'd3-shape'

const WIDTH = 300
const HEIGHT = 40
/** Room for the dot at the end of the line. */
const MARGIN = 4

/** Smooths each value with its neighbours, and skips days without one. */
function placeHeartRates(days: readonly (number | null)[]): [x: number, y: number][] {
  const known = days.flatMap((rate, day) => (rate === null ? [] : [{ rate, day }]))
  const smooth = known.map(({ rate }, index) => {
    const [before, after] = [known[index - 1], known[index + 1]]
    return before && after ? Math.round((before.rate + rate + after.rate) / 3) : rate
  })
  const low = Math.min(...smooth)
  const range = Math.max(...smooth) - low || 1
  return known.map(({ day }, index) => [
    (day / (days.length - 1)) * WIDTH,
    HEIGHT - ((smooth[index]! - low) / range) * HEIGHT,
  ])
}

export function HeartRateSparkline({ days }: { days: readonly (number | null)[] }) {
  const points = placeHeartRates(days)
  const [x, y] = points.at(-1) ?? [0, 0]
  return (
    <svg
      viewBox={`${-MARGIN} ${-MARGIN} ${WIDTH + 2 * MARGIN} ${HEIGHT + 2 * MARGIN}`}
      className="block w-full"
      aria-hidden
    >
      <path
        d={line().curve(curveBumpX)(points) ?? ''}
        fill="none"
        stroke="var(--color-accent-health)"
        strokeWidth="2"
        strokeLinecap="round"
      />
      <circle cx={x} cy={y} r="3" fill="var(--color-accent-health)" />
    </svg>
  )
}
