import { line } from 'd3-shape'
import type { TeaDaySummary } from '@/services/wellness/teaLog'
import { getColour, type Tint } from '@/ui/tint'

export const CAFFEINE_TINT: Tint = 'accent-healing'
export const SUGAR_TINT: Tint = 'intellectual'

/** 1 g of sugar is drawn as high as 10 mg of caffeine. */
const SUGAR_SCALE = 10
/** The axis reaches at least this amount of caffeine, and 20 g of sugar. */
const MIN_AXIS_MG = 200

const WIDTH = 350
const HEIGHT = 180
/** The lines are drawn to the right of `LEFT`, between `TOP` and `BASE`. */
const LEFT = 30
const TOP = 30
const BASE = 150
/** Shares of the axis. */
const GRID = [0, 0.25, 0.5, 0.75, 1]
/** From a grid line down to the baseline of its number, which centres the number on the line. */
const GRID_TEXT_OFFSET = 4
/** Of the values above the selected day's points. */
const LABEL_HEIGHT = 13
/** From the middle of a point to its label. */
const LABEL_DISTANCE = 9
const POINT_RADIUS = 3
const SELECTED_POINT_RADIUS = 5
/** The dates below the chart; the selected one has a background. */
const DATE_BASELINE = HEIGHT - 8
const DATE_TOP = HEIGHT - 21
const DATE_WIDTH = 40
const DATE_HEIGHT = 18

type DrinkTrendChartProps = {
  /** Ends with the selected day: tapping another one loads the week that ends with it. */
  week: readonly TeaDaySummary[]
  onSelect: (dateKey: string) => void
}

/** Caffeine and sugar in one chart. The numbers of the axis are for caffeine. Tapping a day selects it. */
export function DrinkTrendChart({ week, onSelect }: DrinkTrendChartProps) {
  const caffeine = week.map((day) => day.caffeineMgTotal)
  const sugar = week.map((day) => day.sugarGTotal * SUGAR_SCALE)
  const highest = Math.max(MIN_AXIS_MG, ...caffeine, ...sugar)
  const columnWidth = (WIDTH - LEFT) / week.length
  const x = (index: number) => LEFT + (index + 0.5) * columnWidth
  const y = (value: number) => BASE - (value / highest) * (BASE - TOP)
  const draw = line<number>((_, index) => x(index), y)

  const selected = week.length - 1
  const day = week[selected]!
  const series = [
    { tint: CAFFEINE_TINT, values: caffeine, pointY: y(caffeine[selected]!), label: `${day.caffeineMgTotal}mg` },
    { tint: SUGAR_TINT, values: sugar, pointY: y(sugar[selected]!), label: `${day.sugarGTotal}g` },
  ].sort((a, b) => a.pointY - b.pointY)
  // If the two points of the selected day are close, both labels stand above the upper one.
  const [upper, lower] = series.map(({ pointY }) => pointY) as [number, number]
  const isClose = lower - upper < 2 * LABEL_HEIGHT
  const labelYs = isClose ? [upper - LABEL_HEIGHT, upper] : [upper, lower]
  return (
    <div className="relative">
      <svg viewBox={`0 0 ${WIDTH} ${HEIGHT}`} className="nums block w-full text-micro" aria-hidden>
        {GRID.map((share) => (
          <g key={share}>
            <path d={`M${LEFT} ${y(share * highest)}H${WIDTH}`} stroke="var(--color-line)" strokeDasharray="3 4" />
            <text y={y(share * highest) + GRID_TEXT_OFFSET} fill={getColour(CAFFEINE_TINT)}>
              {Math.round(share * highest)}
            </text>
          </g>
        ))}
        {series.map(({ tint, values }) => (
          <path
            key={tint}
            d={draw(values) ?? ''}
            fill="none"
            stroke={getColour(tint)}
            strokeWidth="2"
            strokeLinecap="round"
          />
        ))}
        {series.map(({ tint, values, label }, position) => (
          <g key={tint} fill={getColour(tint)} stroke="var(--color-ground)" strokeWidth="2">
            {values.map((value, index) => (
              <circle
                key={week[index]!.dateKey}
                cx={x(index)}
                cy={y(value)}
                r={index === selected ? SELECTED_POINT_RADIUS : POINT_RADIUS}
              />
            ))}
            <text
              x={x(selected)}
              y={labelYs[position]! - LABEL_DISTANCE}
              textAnchor="middle"
              strokeWidth="3"
              paintOrder="stroke"
            >
              {label}
            </text>
          </g>
        ))}
        <rect
          x={x(selected) - DATE_WIDTH / 2}
          y={DATE_TOP}
          width={DATE_WIDTH}
          height={DATE_HEIGHT}
          rx="4"
          className="fill-raised"
        />
        {week.map(({ dateKey }, index) => (
          <text
            key={dateKey}
            x={x(index)}
            y={DATE_BASELINE}
            textAnchor="middle"
            className={index === selected ? 'fill-paper font-semibold' : 'fill-faint'}
          >
            {nameDay(dateKey)}
          </text>
        ))}
      </svg>
      <div className="absolute inset-y-0 right-0 flex" style={{ left: `${(LEFT / WIDTH) * 100}%` }}>
        {week.map(({ dateKey, caffeineMgTotal, sugarGTotal }, index) => (
          <button
            key={dateKey}
            type="button"
            className="flex-1"
            aria-label={`${nameDay(dateKey)} 咖啡因 ${caffeineMgTotal}mg，糖分 ${sugarGTotal}g`}
            aria-current={index === selected ? 'date' : undefined}
            onClick={() => onSelect(dateKey)}
          />
        ))}
      </div>
    </div>
  )
}

/** 12/23 for 2026-12-23. */
const nameDay = (dateKey: string) => dateKey.slice(5).replace('-', '/')
