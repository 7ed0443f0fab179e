import { compareWithTarget } from '@/services/wellness/calorieTarget'
import type { DrinkIntake } from '@/services/wellness/drinkCatalogue'
import type { TeaDaySummary } from '@/services/wellness/teaLog'
import { Bar, Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'

type DrinkOverviewProps = { day: TeaDaySummary; limits: DrinkIntake }

export const DrinkOverview = ({ day, limits }: DrinkOverviewProps) => (
  <section className="mt-8">
    <SectionHead title="今日总览" />
    <dl className="grid grid-cols-2 gap-6 large-text:grid-cols-1">
      <Intake name="咖啡因" amount={day.caffeineMgTotal} limit={limits.caffeineMg} unit="mg" />
      <Intake name="糖分" amount={day.sugarGTotal} limit={limits.sugarG} unit="g" />
    </dl>
  </section>
)

type IntakeProps = { name: string; amount: number; limit: number; unit: string }

function Intake({ name, amount, limit, unit }: IntakeProps) {
  const { percent, over } = compareWithTarget(amount, limit)
  return (
    <div>
      <dt className="text-label text-soft">{name}</dt>
      <dd className="mt-3">
        <Figure size="display">{amount}</Figure>{' '}
        <span className="nums whitespace-nowrap text-faint text-small">
          / {limit} {unit}
        </span>
        <Bar percent={percent} tint={over > 0 ? 'cinnabar' : 'jade'} label={name} className="mt-4 block" />
      </dd>
    </div>
  )
}
