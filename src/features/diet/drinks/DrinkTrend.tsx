import type { DrinkIntake } from '@/services/wellness/drinkCatalogue'
import type { TeaDaySummary } from '@/services/wellness/teaLog'
import { LegendEntry } from '@/ui/charts/LegendEntry'
import { SectionHead } from '@/ui/PageFrame'
import { getColour } from '@/ui/tint'
import { CAFFEINE_TINT, DrinkTrendChart, SUGAR_TINT } from './DrinkTrendChart'

type DrinkTrendProps = {
  /** Ends with the selected day. */
  week: readonly TeaDaySummary[]
  limits: DrinkIntake
  onSelect: (dateKey: string) => void
}

export function DrinkTrend({ week, limits, onSelect }: DrinkTrendProps) {
  const { caffeineMgTotal, sugarGTotal } = week.at(-1)!
  return (
    <section className="mt-section">
      <SectionHead title="近7天摄入趋势">
        <span className="flex gap-3 text-label text-soft">
          <LegendEntry name="咖啡因" colour={getColour(CAFFEINE_TINT)} />
          <LegendEntry name="糖分" colour={getColour(SUGAR_TINT)} />
        </span>
      </SectionHead>
      <DrinkTrendChart week={week} onSelect={onSelect} />
      <dl className="mt-4 grid grid-cols-2 gap-4 border-line border-t pt-4 text-small large-text:grid-cols-1">
        <DayIntake name="咖啡因" amount={`${caffeineMgTotal}mg`} limit={`${limits.caffeineMg}mg`} />
        <DayIntake name="糖分" amount={`${sugarGTotal}g`} limit={`${limits.sugarG}g`} />
      </dl>
    </section>
  )
}

const DayIntake = ({ name, amount, limit }: { name: string; amount: string; limit: string }) => (
  <div>
    <dt className="text-label text-soft">{name}</dt>
    <dd className="nums mt-1">
      今日: {amount}
      <span className="text-faint"> / 上限{limit}</span>
    </dd>
  </div>
)
