import { scaleBand, scaleLinear } from 'd3-scale'
import { getColour, type Tint } from '../tint'

type Bar = {
  label: string
  value: number | undefined
  /** The previous value, such as last month's, as a fainter bar beside it. */
  earlier?: number
}

type BarChartProps = {
  label: string
  bars: readonly Bar[]
  /** Index of the coloured bar, usually today's. */
  highlighted?: number
  tint?: Tint
  /** The top of the scale; by default the largest value. */
  max?: number
  height?: number
  /** In SVG units: the chart always fills its container. The default suits a chart of half the page's width. */
  width?: number
}

const LABEL_SPACE = 20
const TOP_SPACE = 8
/** The distance of the labels' baseline from the bottom of the drawing. */
const LABEL_BASELINE = 4

/** Bars for amounts, such as one per day. Only the highlighted one is coloured. */
export function BarChart({ label, bars, highlighted, tint = 'jade', max, height = 164, width = 164 }: BarChartProps) {
  const top = max ?? Math.max(1, ...bars.flatMap(({ value = 0, earlier = 0 }) => [value, earlier]))
  const x = scaleBand(
    bars.map((_, index) => index),
    [0, width],
  ).padding(0.5)
  const y = scaleLinear([0, top], [0, height - LABEL_SPACE - TOP_SPACE])
  const baseline = height - LABEL_SPACE
  return (
    <svg viewBox={`0 0 ${width} ${height}`} className="block w-full" role="img" aria-label={label}>
      <path d={`M0 ${baseline}H${width}`} stroke="var(--color-line)" />
      {bars.map((bar, index) => {
        const isHighlighted = index === highlighted
        const column = (value: number, position: number, columns: number, fill: string) => (
          <rect
            x={(x(index) ?? 0) + (x.bandwidth() / columns) * position}
            y={baseline - y(Math.min(top, value))}
            width={x.bandwidth() / columns}
            height={y(Math.min(top, value))}
            rx="2"
            fill={fill}
          />
        )
        const columns = bar.earlier === undefined ? 1 : 2
        return (
          <g key={index}>
            {column(bar.value ?? 0, 0, columns, isHighlighted ? getColour(tint) : 'var(--color-line-strong)')}
            {bar.earlier !== undefined && column(bar.earlier, 1, columns, 'var(--color-line)')}
            <text
              x={(x(index) ?? 0) + x.bandwidth() / 2}
              y={height - LABEL_BASELINE}
              textAnchor="middle"
              className={`text-micro ${isHighlighted ? 'fill-paper' : 'fill-faint'}`}
            >
              {bar.label}
            </text>
          </g>
        )
      })}
    </svg>
  )
}
