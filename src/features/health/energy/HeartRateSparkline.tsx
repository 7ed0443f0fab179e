import { curveBumpX, line } from 'd3-shape'

const WIDTH = 300
const HEIGHT = 40
/** Room for the dot at the end of the line. */
const MARGIN = 4

/** One value a day; `null` for a day without a measurement. */
type HeartRates = readonly (number | null)[]

/** Smooths each value with its neighbours, and skips days without one. */
function placeHeartRates(heartRates: HeartRates): [x: number, y: number][] {
  const known = heartRates.flatMap((rate, day) => (rate === null ? [] : [{ rate, day }]))
  const smooth = known.map(({ rate }, index) => {
    const [before, after] = [known[index - 1], known[index + 1]]
    return before && after ? Math.round((before.rate + rate + after.rate) / 3) : rate
  })
  const low = Math.min(...smooth)
  const range = Math.max(...smooth) - low || 1
  return known.map(({ day }, index) => [
    (day / (heartRates.length - 1)) * WIDTH,
    HEIGHT - ((smooth[index]! - low) / range) * HEIGHT,
  ])
}

export function HeartRateSparkline({ heartRates }: { heartRates: HeartRates }) {
  const points = placeHeartRates(heartRates)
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
