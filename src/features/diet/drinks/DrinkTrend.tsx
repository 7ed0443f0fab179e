import type { DrinkIntake } from '@/services/wellness/drinkCatalogue'
import type { TeaDaySummary } from '@/services/wellness/teaLog'
import { SectionHead } from '@/ui/PageFrame'
import { type Tint, tintStyle } from '@/ui/tint'
import type { DayWord } from '../diary/dayWord'
import { CAFFEINE_TINT, DrinkTrendChart, SUGAR_TINT } from './DrinkTrendChart'

type DrinkTrendProps = {
  dayWord: DayWord
  /** Ends with the selected day. */
  week: readonly TeaDaySummary[]
  limits: DrinkIntake
  onSelect: (dateKey: string) => void
}

export function DrinkTrend({ dayWord, week, limits, onSelect }: DrinkTrendProps) {
  const { caffeineMgTotal, sugarGTotal } = week.at(-1)!
  return (
    <section className="mt-section">
      <SectionHead title="近7天摄入趋势">
        <span className="flex gap-3 text-label text-soft">
          <Legend name="咖啡因" tint={CAFFEINE_TINT} />
          <Legend name="糖分" tint={SUGAR_TINT} />
        </span>
      </SectionHead>
      <DrinkTrendChart week={week} onSelect={onSelect} />
      <dl className="mt-4 grid grid-cols-2 gap-4 border-line border-t pt-4 text-small large-text:grid-cols-1">
        <DayIntake name="咖啡因" amount={`${dayWord}: ${caffeineMgTotal}mg`} limit={`${limits.caffeineMg}mg`} />
        <DayIntake name="糖分" amount={`${dayWord}: ${sugarGTotal}g`} limit={`${limits.sugarG}g`} />
      </dl>
    </section>
  )
}

const Legend = ({ name, tint }: { name: string; tint: Tint }) => (
  <span className="flex items-center gap-1.5">
    <i className="size-1.5 rounded-full bg-(--tint)" style={tintStyle(tint)} />
    {name}
  </span>
)

const DayIntake = ({ name, amount, limit }: { name: string; amount: string; limit: string }) => (
  <div>
    <dt className="text-label text-soft">{name}</dt>
    <dd className="nums mt-1">
      {amount}
      <span className="text-faint"> / 上限{limit}</span>
    </dd>
  </div>
)
