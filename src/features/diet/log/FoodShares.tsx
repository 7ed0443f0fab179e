import { useState } from 'react'
import { type DietDaySummary, FOOD_CATEGORIES, FOOD_CATEGORY_LABELS } from '@/services/wellness/dietLog'
import { Button } from '@/ui/buttons'
import { SectionHead } from '@/ui/PageFrame'
import { sum } from '@/utils/numbers'
import { ShareRing, ShareRow } from '../diary/ShareRing'
import { FOOD_CATEGORY_COLORS } from './foodCategoryColors'

const FIRST_ROWS = 3

/** The share of each food category in the day's entries. */
export function FoodShares({ counts }: { counts: DietDaySummary['byFood'] }) {
  const [showsAll, setShowsAll] = useState(false)
  const shares = FOOD_CATEGORIES.filter((id) => counts[id] > 0).map((id) => ({
    name: FOOD_CATEGORY_LABELS[id],
    amount: counts[id],
    colour: FOOD_CATEGORY_COLORS[id],
  }))
  const total = sum(shares.map(({ amount }) => amount))
  const rows = shares.toSorted((a, b) => b.amount - a.amount)
  return (
    <section className="mt-section">
      <SectionHead title="营养结构" subtitle="今日占比" />
      <div className="flex flex-wrap items-center gap-x-8 gap-y-5">
        <ShareRing label="各类食物的条数" shares={shares} />
        <div className="min-w-0 flex-[1_1_calc(9em*var(--text-zoom))]">
          <ul>
            {rows.slice(0, showsAll ? undefined : FIRST_ROWS).map(({ name, amount, colour }) => (
              <ShareRow key={name} name={name} amount={`${Math.round((amount / total) * 100)}%`} colour={colour} />
            ))}
          </ul>
          {rows.length > FIRST_ROWS && !showsAll && (
            <Button kind="link" onClick={() => setShowsAll(true)}>
              ... 展开查看更多
            </Button>
          )}
        </div>
      </div>
    </section>
  )
}
