import { compareWithTarget } from '@/services/wellness/calorieTarget'
import type { DrinkIntake } from '@/services/wellness/drinkCatalogue'
import type { TeaDaySummary } from '@/services/wellness/teaLog'
import { Facts } from '@/ui/Facts'
import { Bar } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'

type DrinkOverviewProps = { day: TeaDaySummary; limits: DrinkIntake }

export const DrinkOverview = ({ day, limits }: DrinkOverviewProps) => (
  <section className="mt-8">
    <SectionHead title="今日总览" />
    <Facts
      facts={[
        describeIntake('咖啡因', day.caffeineMgTotal, limits.caffeineMg, 'mg'),
        describeIntake('糖分', day.sugarGTotal, limits.sugarG, 'g'),
      ]}
    />
  </section>
)

function describeIntake(name: string, amount: number, limit: number, unit: string) {
  const { percent, over } = compareWithTarget(amount, limit)
  return {
    name,
    value: amount,
    unit: `/ ${limit} ${unit}`,
    note: <Bar percent={percent} tint={over > 0 ? 'cinnabar' : 'jade'} label={name} className="mt-3 block" />,
    leads: true,
  }
}
