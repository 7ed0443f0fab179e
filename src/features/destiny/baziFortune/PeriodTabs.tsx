import { AiPanel } from '@/blocks/ai/AiPanel'
import { Facts } from '@/ui/Facts'
import { Chip } from '@/ui/measures'
import { getBranchAnimal } from '@/utils/calendar/lunarCalendar'
import { getLastSolarTerm, getNextSolarTerm } from '@/utils/calendar/solarTerms'
import { noonOf, parseDateKey } from '@/utils/days'
import { type FortuneBasis, useMonthlyReading, useYearlyReading } from './fortuneReadings'

export function MonthlyTab(basis: FortuneBasis) {
  const { luck, day, dateKey } = basis
  const date = noonOf(parseDateKey(dateKey)!)
  return (
    <>
      <PeriodHead
        title={`${day.month}月运`}
        chip={`${luck.score}分`}
        facts={[
          { name: '当前节气', value: `${getLastSolarTerm(date).name} / ${getNextSolarTerm(date).name}` },
          { name: '能量主轴', value: `${luck.masterElement}系能量` },
        ]}
        verse={luck.summary}
      />
      <div className="mt-section">
        <AiPanel
          title="AI 月度格局解读"
          reading={useMonthlyReading(basis)}
          local="暂无月度解读内容"
          waiting="正在解析月度格局..."
        />
      </div>
    </>
  )
}

export function YearlyTab(basis: FortuneBasis) {
  const { day } = basis
  return (
    <>
      <PeriodHead
        title={`${day.year}年运`}
        chip="年度天机"
        facts={[
          { name: '岁次干支', value: day.year },
          { name: '生肖岁星', value: `${getBranchAnimal(day.details.year.zhi)}年` },
        ]}
        verse="天开于子，地辟于丑，人生于寅。流年转动，天机自现。"
      />
      <div className="mt-section">
        <AiPanel
          title="AI 年度天机推演"
          reading={useYearlyReading(basis)}
          local="暂无年度天机解读"
          waiting="正在推演年度天机..."
        />
      </div>
    </>
  )
}

type PeriodHeadProps = {
  title: string
  chip: string
  facts: { name: string; value: string }[]
  verse: string
}

const PeriodHead = ({ title, chip, facts, verse }: PeriodHeadProps) => (
  <section className="pt-8">
    <div className="flex flex-wrap items-center gap-x-4 gap-y-2">
      <h2 className="font-display font-semibold text-figure text-gold">{title}</h2>
      <Chip tint="gold">{chip}</Chip>
    </div>
    <Facts columns={2} size="title" className="mt-6 border-line border-y py-5" facts={facts} />
    <p className="mt-5 text-balance font-display text-heading text-soft">“{verse}”</p>
  </section>
)
