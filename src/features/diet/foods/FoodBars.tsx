import type { ComparedFood } from '@/services/prompts/foodTools'
import { getColour, type Tint } from '@/ui/tint'

/** Grams are scaled up, or their bars would be tiny beside the calories. */
const AMOUNTS = [
  { id: 'calories', name: '热量', scale: 1 },
  { id: 'protein', name: '蛋白质', scale: 10 },
  { id: 'fat', name: '脂肪', scale: 10 },
  { id: 'carbs', name: '碳水', scale: 10 },
] as const

const TINTS: readonly Tint[] = ['water', 'fire']

const WIDTH = 350
const HEIGHT = 170
const TOP = 18
const BASE = HEIGHT - 22
const GROUP = WIDTH / AMOUNTS.length
const BAR = 26
const GAP = 6

/** Bar chart of the calories and nutrients in 100 g of two foods. */
export function FoodBars({ foods }: { foods: readonly ComparedFood[] }) {
  if (foods.every((food) => AMOUNTS.every(({ id }) => food[id] === undefined))) return null
  const top = Math.max(1, ...foods.flatMap((food) => AMOUNTS.map(({ id, scale }) => (food[id] ?? 0) * scale)))
  const describe = (food: ComparedFood) =>
    `${food.name}：${AMOUNTS.map(({ id, name }) => `${name} ${food[id] ?? '未知'}`).join('，')}`
  return (
    <figure className="mt-8">
      <svg viewBox={`0 0 ${WIDTH} ${HEIGHT}`} className="nums block w-full text-micro" role="img">
        <title>{foods.map(describe).join('；')}</title>
        <path d={`M0 ${BASE}H${WIDTH}`} stroke="var(--color-line)" />
        {AMOUNTS.map(({ id, name, scale }, group) => {
          const middle = (group + 0.5) * GROUP
          return (
            <g key={id} textAnchor="middle">
              {foods.map((food, place) => {
                const amount = food[id]
                const height = (((amount ?? 0) * scale) / top) * (BASE - TOP)
                const x = middle + (place - 0.5) * (BAR + GAP)
                return (
                  <g key={place}>
                    <rect
                      x={x - BAR / 2}
                      y={BASE - height}
                      width={BAR}
                      height={height}
                      rx="2"
                      fill={getColour(TINTS[place]!)}
                    />
                    <text x={x} y={BASE - height - 5} className="fill-soft">
                      {amount}
                    </text>
                  </g>
                )
              })}
              <text x={middle} y={HEIGHT - 5} className="fill-faint">
                {name}
              </text>
            </g>
          )
        })}
      </svg>
      <figcaption className="mt-3 flex flex-wrap gap-x-5 gap-y-1 text-small text-soft">
        {foods.map(({ name }, place) => (
          <span key={place} className="flex items-center gap-2">
            <i className="size-1.5 flex-none rounded-full" style={{ background: getColour(TINTS[place]!) }} />
            {name}
          </span>
        ))}
        <span className="w-full text-faint text-label">每 100 克：热量以千卡计，其余以克计，柱高放大 10 倍</span>
      </figcaption>
    </figure>
  )
}
