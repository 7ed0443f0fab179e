/*
 * Draws the calories and three nutrients of two foods as pairs of bars in an SVG. All bars share
 * one scale, set by the highest value after grams are multiplied by 10, so heights can be compared
 * across groups. The numbers above the bars and in the title stay unscaled, and the caption
 * explains the factor.
 */
import type { ComparedFood } from '@/services/prompts/foodTools'
import { getColour, type Tint } from '@/ui/tint'

/** Grams are scaled up, or their bars would be tiny beside the calories. */
const AMOUNTS = [
  { id: 'calories', name: '热量', scale: 1 },
  { id: 'protein', name: '蛋白质', scale: 10 },
  { id: 'fat', name: '脂肪', scale: 10 },
  { id: 'carbs', name: '碳水', scale: 10 },
] as const

/**
 * One tint per food, by position, for its bars and its legend dot. There are only two, so `foods`
 * must not hold more.
 */
const TINTS: readonly Tint[] = ['water', 'fire']

/**
 * Sizes are units of the `viewBox`, not pixels: the drawing stretches to the full width of its
 * container.
 */
const WIDTH = 350
const HEIGHT = 170
/** The bars are drawn between `TOP` and `BASE`. */
const TOP = 18
/**
 * Leaves 22 units below the bars for the names of the groups. With `TOP` at 18, the highest bar is
 * 130 units tall.
 */
const BASE = HEIGHT - 22
const GROUP_WIDTH = WIDTH / AMOUNTS.length
const BAR_WIDTH = 26
const GAP = 6
const TEXT_DISTANCE = 5

/** Bar chart of the calories and nutrients in 100 g of two foods. */
export function FoodBars({ foods }: { foods: readonly ComparedFood[] }) {
  // A known 0 counts as a value and keeps the chart; it disappears only if both foods lack all
  // four amounts.
  if (foods.every((food) => AMOUNTS.every(({ id }) => food[id] === undefined))) return null
  // The minimum of 1 avoids a division by 0 when all known amounts are 0. Example: with 250 kcal
  // and 30 g of carbohydrates as the largest values, `highest` is 300, so the carbohydrate bar is
  // the taller one.
  const highest = Math.max(1, ...foods.flatMap((food) => AMOUNTS.map(({ id, scale }) => (food[id] ?? 0) * scale)))
  // Gives the chart a text alternative. Here a missing amount is spelled out as 未知, since its bar
  // alone would look like 0.
  const describe = (food: ComparedFood) =>
    `${food.name}：${AMOUNTS.map(({ id, name }) => `${name} ${food[id] ?? '未知'}`).join('，')}`
  return (
    <figure className="mt-8">
      <svg viewBox={`0 0 ${WIDTH} ${HEIGHT}`} className="nums block w-full text-micro" role="img">
        <title>{foods.map(describe).join('；')}</title>
        <path d={`M0 ${BASE}H${WIDTH}`} stroke="var(--color-line)" />
        {AMOUNTS.map(({ id, name, scale }, group) => {
          const middle = (group + 0.5) * GROUP_WIDTH
          return (
            <g key={id} textAnchor="middle">
              {foods.map((food, index) => {
                const amount = food[id]
                // A missing amount gets a bar of height 0 and no number, while a real 0 still
                // shows its number.
                const height = (((amount ?? 0) * scale) / highest) * (BASE - TOP)
                // The centre of the bar. Index 0 lies 16 units left of the middle and index 1 lies
                // 16 right, which leaves a gap of 6 between bars 26 wide. As y grows downwards,
                // each bar starts at `BASE - height`.
                const x = middle + (index - 0.5) * (BAR_WIDTH + GAP)
                return (
                  <g key={index}>
                    <rect
                      x={x - BAR_WIDTH / 2}
                      y={BASE - height}
                      width={BAR_WIDTH}
                      height={height}
                      rx="2"
                      fill={getColour(TINTS[index]!)}
                    />
                    <text x={x} y={BASE - height - TEXT_DISTANCE} className="fill-soft">
                      {amount}
                    </text>
                  </g>
                )
              })}
              <text x={middle} y={HEIGHT - TEXT_DISTANCE} className="fill-faint">
                {name}
              </text>
            </g>
          )
        })}
      </svg>
      <figcaption className="mt-3 flex flex-wrap gap-x-5 gap-y-1 text-small text-soft">
        {foods.map(({ name }, index) => (
          <span key={index} className="flex items-center gap-2">
            <i className="size-1.5 flex-none rounded-full" style={{ background: getColour(TINTS[index]!) }} />
            {name}
          </span>
        ))}
        <span className="w-full text-faint text-label">每 100 克：热量以千卡计，其余以克计，柱高放大 10 倍</span>
      </figcaption>
    </figure>
  )
}
