import { line } from 'd3-shape'
import type { TeaDaySummary } from '@/services/wellness/teaLog'
import { getColour, type Tint } from '@/ui/tint'

export const CAFFEINE_TINT: Tint = 'accent-healing'
export const SUGAR_TINT: Tint = 'intellectual'

/** 1 g of sugar is drawn as high as 10 mg of caffeine. */
const SUGAR_SCALE = 10

const WIDTH = 350
const HEIGHT = 180
const LEFT = 30
const TOP = 30
const BASE = 150
const GRID = [0, 0.25, 0.5, 0.75, 1]
const LABEL_HEIGHT = 13

type DrinkTrendChartProps = { week: readonly TeaDaySummary[]; onSelect: (dateKey: string) => void }

/** Caffeine and sugar in one chart. The numbers of the axis are for caffeine. Tapping a day selects it. */
export function DrinkTrendChart({ week, onSelect }: DrinkTrendChartProps) {
  const caffeine = week.map((day) => day.caffeineMgTotal)
  const sugar = week.map((day) => day.sugarGTotal * SUGAR_SCALE)
  const top = Math.max(100, ...caffeine, 20 * SUGAR_SCALE, ...sugar)
  const column = (WIDTH - LEFT) / week.length
  const x = (index: number) => LEFT + (index + 0.5) * column
  const y = (value: number) => BASE - (value / top) * (BASE - TOP)
  const draw = line<number>((_, index) => x(index), y)

  const shown = week.length - 1
  const day = week[shown]!
  const series = [
    { tint: CAFFEINE_TINT, values: caffeine, end: y(caffeine[shown]!), told: `${day.caffeineMgTotal}mg` },
    { tint: SUGAR_TINT, values: sugar, end: y(sugar[shown]!), told: `${day.sugarGTotal}g` },
  ].sort((a, b) => a.end - b.end)
  // If the two points of the selected day are close, their labels are moved apart.
  const [upper, lower] = series.map(({ end }) => end) as [number, number]
  const isClose = lower - upper < 2 * LABEL_HEIGHT
  const labels = isClose ? [upper - LABEL_HEIGHT, upper] : [upper, lower]
  return (
    <div className="relative">
      <svg viewBox={`0 0 ${WIDTH} ${HEIGHT}`} className="nums block w-full text-micro" aria-hidden>
        {GRID.map((share) => (
          <g key={share}>
            <path d={`M${LEFT} ${y(share * top)}H${WIDTH}`} stroke="var(--color-line)" strokeDasharray="3 4" />
            <text y={y(share * top) + 4} fill={getColour(CAFFEINE_TINT)}>
              {Math.round(share * top)}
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
        {series.map(({ tint, values, told }, place) => (
          <g key={tint} fill={getColour(tint)} stroke="var(--color-ground)" strokeWidth="2">
            {values.map((value, index) => (
              <circle key={week[index]!.dateKey} cx={x(index)} cy={y(value)} r={index === shown ? 5 : 3} />
            ))}
            <text x={x(shown)} y={labels[place]! - 9} textAnchor="middle" strokeWidth="3" paintOrder="stroke">
              {told}
            </text>
          </g>
        ))}
        <rect x={x(shown) - 20} y={HEIGHT - 21} width="40" height="18" rx="4" className="fill-raised" />
        {week.map(({ dateKey }, index) => (
          <text
            key={dateKey}
            x={x(index)}
            y={HEIGHT - 8}
            textAnchor="middle"
            className={index === shown ? 'fill-paper font-semibold' : 'fill-faint'}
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
            aria-current={index === shown ? 'date' : undefined}
            onClick={() => onSelect(dateKey)}
          />
        ))}
      </div>
    </div>
  )
}

const nameDay = (dateKey: string) => dateKey.slice(5).replace('-', '/')
