import { scaleLinear, scalePoint } from 'd3-scale'
import { line } from 'd3-shape'
import { type PointerEvent, type ReactNode, useState } from 'react'
import { clamp } from '@/utils/numbers'
import { getColour, type Tint } from '../tint'
import { getDrawnWidth } from './drawnWidth'
import { LegendEntry } from './LegendEntry'

type Point = { label: string; value: number | undefined }
type Series = {
  name: string
  points: readonly Point[]
  tint: Tint
  /** Draws a thinner line. */
  secondary?: boolean
  /** Continues the line across missing values, for data that is measured only now and then. */
  bridges?: boolean
}
type Limit = {
  value: number
  label: string
  /** Reaching it is good: it is green instead of red. */
  isGoal?: boolean
}

type LineChartProps = {
  /** Describes the chart for screen readers. */
  label: string
  /** All have points with the same labels. */
  series: readonly Series[]
  /** Dashed lines with labels. If two are close together, the series start to the right of the labels. */
  limits?: readonly Limit[]
  /** The range of the scale; by default that of the values and limits. */
  domain?: [low: number, high: number]
  height?: number
  format?: (value: number) => string
  /**
   * Returns the text for the touched point. `value` is that of the first series; if it is missing, no text appears.
   * Without `describe`, the chart ignores touches.
   */
  describe?: (value: number, index: number) => string
}

const WIDTH = 350
const RIGHT_MARGIN = 34
const TOP_MARGIN = 14
const BOTTOM_MARGIN = 24
const DOT_RADIUS = 2
/** With more values, dots would only thicken the line. */
const MAX_DOTS = 15

/** The minimum distance between the labels of the newest values. */
const LABEL_HEIGHT = 14
/** The distance between a limit's line and the middle of its label. */
const LIMIT_LABEL_DISTANCE = 9
/** The distance between the middle of a text and its baseline. */
const BASELINE_SHIFT = 4
const GAP = 4

const findNewest = (points: readonly Point[]) => points.findLast(({ value }) => value !== undefined)?.value

/** Whether two limits are too close for both labels to fit between them. */
const areClose = (heights: readonly number[]) =>
  heights.some((height, index) => heights.slice(index + 1).some((other) => Math.abs(height - other) < 2 * LABEL_HEIGHT))

/** The position of a value in the drawing. */
type Dot = { left: number; top: number }

/** Counts the values that a text at the left edge would hide. `middle` is the height of its middle. */
const countHiddenDots = (dots: readonly Dot[], middle: number, textWidth: number) =>
  dots.filter(({ left, top }) => left < textWidth && Math.abs(top - middle) < LABEL_HEIGHT / 2 + DOT_RADIUS).length

type LimitLabelInput = {
  limits: readonly Limit[]
  areLimitsClose: boolean
  y: (value: number) => number
  dots: readonly Dot[]
}

/**
 * Returns the baselines of the limits' labels. Each is above its line, or below it if that hides fewer values. If
 * limits are close together, only the highest has its label above.
 */
function placeLimitLabels({ limits, areLimitsClose, y, dots }: LimitLabelInput): number[] {
  const highestLimit = Math.max(...limits.map(({ value }) => value))
  return limits.map(({ value, label }) => {
    const width = getDrawnWidth(label)
    const above = y(value) - LIMIT_LABEL_DISTANCE
    const below = y(value) + LIMIT_LABEL_DISTANCE
    const isBelow = areLimitsClose
      ? value < highestLimit
      : countHiddenDots(dots, above, width) > countHiddenDots(dots, below, width)
    return (isBelow ? below : above) + BASELINE_SHIFT
  })
}

/** Moves labels apart that would overlap. */
function separateLabels(heights: readonly number[], lowest: number) {
  const placed = [...heights]
  const downwards = [...heights.keys()].sort((a, b) => heights[a]! - heights[b]!)
  let free = Number.NEGATIVE_INFINITY
  for (const index of downwards) {
    placed[index] = Math.max(heights[index]!, free)
    free = placed[index]! + LABEL_HEIGHT
  }
  // Moves labels that are now below the drawing back into it, and pushes the others up.
  let room = lowest
  for (const index of downwards.reverse()) {
    placed[index] = Math.min(placed[index]!, room)
    room = placed[index]! - LABEL_HEIGHT
  }
  return placed
}

type SeriesLineProps = {
  series: Series
  /** Convert the index of a point and its value to a position in the drawing. */
  x: (index: number) => number
  y: (value: number) => number
  /** The height at which the newest value is written. */
  labelY: number
  format: (value: number) => string
}

function SeriesLine({ series: { points, tint, secondary, bridges }, x, y, labelY, format }: SeriesLineProps) {
  const places = points.map(({ value }, index) => ({ value, left: x(index) }))
  const isKnown = ({ value }: (typeof places)[number]) => value !== undefined
  const path = line<(typeof places)[number]>()
    .defined(isKnown)
    .x(({ left }) => left)
    .y(({ value }) => y(value ?? 0))(bridges ? places.filter(isKnown) : places)
  const newest = places.findLast(isKnown)
  const colour = getColour(tint)
  return (
    <g>
      <path d={path ?? ''} fill="none" stroke={colour} strokeWidth={secondary ? 1.25 : 2} strokeLinecap="round" />
      {points.length <= MAX_DOTS &&
        places.map(
          ({ value, left }, index) =>
            value !== undefined && <circle key={index} cx={left} cy={y(value)} r={DOT_RADIUS} fill={colour} />,
        )}
      {newest?.value !== undefined && (
        <>
          <circle
            cx={newest.left}
            cy={y(newest.value)}
            r="3.5"
            fill={colour}
            stroke="var(--color-ground)"
            strokeWidth="2"
          />
          <text x={WIDTH} y={labelY + BASELINE_SHIFT} textAnchor="end" fill={colour} className="nums text-label">
            {format(newest.value)}
          </text>
        </>
      )}
    </g>
  )
}

/** Keeps a text at `x` inside the drawing. */
function getTextAnchor(x: number) {
  if (x < WIDTH / 4) return 'start'
  return x > WIDTH * 0.75 ? 'end' : 'middle'
}

/** The description of the point under the finger, above a vertical line. */
const TouchedValue = ({ x, baseline, children }: { x: number; baseline: number; children: ReactNode }) => (
  <>
    <path d={`M${x} ${TOP_MARGIN}V${baseline}`} stroke="var(--color-soft)" strokeDasharray="4 4" />
    <text x={x} y={TOP_MARGIN - GAP} textAnchor={getTextAnchor(x)} className="nums fill-paper text-micro">
      {children}
    </text>
  </>
)

const Legend = ({ series }: { series: readonly Series[] }) => (
  <figcaption className="mb-2 flex flex-wrap gap-x-4 gap-y-1 text-label text-soft">
    {series.map(({ name, tint }) => (
      <LegendEntry key={name} name={name} colour={getColour(tint)} />
    ))}
  </figcaption>
)

/** Values over time. The newest value is written at the end of its line, in place of an axis. */
export function LineChart({
  label,
  series,
  limits = [],
  domain,
  height = 124,
  format = String,
  describe,
}: LineChartProps) {
  const [touched, setTouched] = useState<number>()
  const points = series[0]?.points ?? []
  const values = [
    ...series.flatMap((each) => each.points.flatMap(({ value }) => value ?? [])),
    ...limits.map((limit) => limit.value),
  ]
  if (values.length === 0) return null
  const [low, high] = domain ?? [Math.min(...values), Math.max(...values)]
  const y = scaleLinear([low, high === low ? low + 1 : high], [height - BOTTOM_MARGIN - GAP, TOP_MARGIN])
  const areLimitsClose = areClose(limits.map(({ value }) => y(value)))
  const seriesLeft = areLimitsClose ? GAP + Math.max(...limits.map(({ label }) => getDrawnWidth(label))) : 0
  // Aligns a single point at the end, beside its value.
  const x = scalePoint(
    points.map((_, index) => index),
    [seriesLeft + DOT_RADIUS, WIDTH - RIGHT_MARGIN - GAP],
  ).align(1)
  const getX = (index: number) => x(index) ?? 0
  const baseline = height - BOTTOM_MARGIN
  const dots = series.flatMap((each) =>
    each.points.flatMap(({ value }, index) => (value === undefined ? [] : { left: getX(index), top: y(value) })),
  )
  const limitLabelYs = placeLimitLabels({ limits, areLimitsClose, y, dots })
  // The others are only in the legend.
  const drawnSeries = series.filter((each) => findNewest(each.points) !== undefined)
  const newestHeights = drawnSeries.map((each) => y(findNewest(each.points)!))
  const newestLabelYs = separateLabels(newestHeights, height - LABEL_HEIGHT / 2)

  const selectPoint = ({ currentTarget, clientX }: PointerEvent<SVGSVGElement>) => {
    const { left, width } = currentTarget.getBoundingClientRect()
    const index = Math.round((((clientX - left) / width) * WIDTH - x(0)!) / x.step())
    setTouched(clamp(index, 0, points.length - 1))
  }
  const touchedPoint = describe && touched !== undefined ? points[touched] : undefined

  const chart = (
    <svg
      viewBox={`0 0 ${WIDTH} ${height}`}
      className={`block w-full ${describe ? 'touch-pan-y' : ''}`}
      role="img"
      aria-label={label}
      data-swipes={describe ? true : undefined}
      onPointerDown={describe && selectPoint}
      onPointerMove={describe && selectPoint}
      onPointerLeave={({ pointerType }) => pointerType === 'mouse' && setTouched(undefined)}
    >
      <path d={`M0 ${baseline}H${WIDTH - RIGHT_MARGIN}`} stroke="var(--color-line)" />
      {limits.map((limit) => (
        <path
          key={limit.label}
          d={`M0 ${y(limit.value)}H${WIDTH - RIGHT_MARGIN}`}
          stroke={getColour(limit.isGoal ? 'jade' : 'cinnabar')}
          strokeDasharray="3 4"
          opacity="0.7"
        />
      ))}
      {drawnSeries.map((each, index) => (
        <SeriesLine key={each.name} series={each} x={getX} y={y} labelY={newestLabelYs[index]!} format={format} />
      ))}
      {limits.map((limit, index) => (
        <text
          key={limit.label}
          y={limitLabelYs[index]}
          stroke="var(--color-ground)"
          strokeWidth="4"
          strokeLinejoin="round"
          paintOrder="stroke"
          className={`text-micro ${limit.isGoal ? 'fill-jade' : 'fill-cinnabar'}`}
        >
          {limit.label}
        </text>
      ))}
      {touchedPoint?.value !== undefined && (
        <TouchedValue x={getX(touched!)} baseline={baseline}>
          {touchedPoint.label} {describe?.(touchedPoint.value, touched!)}
        </TouchedValue>
      )}
      {points.length > 1 && (
        <text x={seriesLeft} y={height - GAP} className="nums fill-faint text-micro">
          {points[0]?.label}
        </text>
      )}
      <text x={WIDTH - RIGHT_MARGIN} y={height - GAP} textAnchor="end" className="nums fill-faint text-micro">
        {points.at(-1)?.label}
      </text>
    </svg>
  )
  if (series.length < 2) return chart
  return (
    <figure>
      <Legend series={series} />
      {chart}
    </figure>
  )
}
