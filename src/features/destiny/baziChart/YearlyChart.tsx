import type { UserProfile } from '@/services/profile/userProfile'
import type { BaziYearlyChartData } from '@/services/prompts/baziChart'
import { Ganzhi, LargeGanzhi } from '@/ui/Ganzhi'
import { SectionHead } from '@/ui/PageFrame'
import { BaziReading, BaziStage } from './BaziStage'
import { useYearlyChart } from './chartQuestions'

const CURRENT_LABELS = { daYun: '大运', liuNian: '流年', liuYue: '流月' }
const YEARS_SHOWN = 10

export function YearlyChart({ profile }: { profile: UserProfile }) {
  const chart = useYearlyChart(profile)
  return (
    <BaziStage kind="flow" chart={chart}>
      {(answer) => (
        <>
          <CurrentPillars pillars={answer.currentPillars} />
          <Pillars
            title="十年大运"
            className="-mx-gutter flex gap-2 overflow-x-auto px-gutter"
            pillars={answer.daYun.map(({ startAge, ...pillar }) => ({ ...pillar, head: `${startAge}岁` }))}
          />
          <Pillars
            title="流年岁星"
            className="grid grid-cols-5 gap-y-5 large-text:grid-cols-3"
            pillars={answer.liuNian
              .slice(0, YEARS_SHOWN)
              .map(({ pillar, shiShen, year }) => ({ pillar, shiShen, head: year }))}
          />
          <Pillars
            title="流月气口"
            className="grid grid-cols-6 gap-y-5 large-text:grid-cols-3"
            pillars={answer.liuYue.map(({ pillar, shiShen, month }) => ({ pillar, shiShen, head: month }))}
          />
          <BaziReading kind="flow" chart={answer} profile={profile} asked={chart.asked} />
        </>
      )}
    </BaziStage>
  )
}

const CurrentPillars = ({ pillars }: { pillars: BaziYearlyChartData['currentPillars'] }) => (
  <dl className="mt-8 grid grid-cols-3 text-center">
    {Object.entries(pillars).map(([name, { pillar, shiShen, diShi }]) => (
      <div key={name}>
        <dt className="text-label text-soft">{CURRENT_LABELS[name as keyof typeof CURRENT_LABELS]}</dt>
        <dd className="mt-3">
          <LargeGanzhi text={pillar} />
        </dd>
        <dd className="mt-3 text-label text-soft">
          {shiShen} | {diShi}
        </dd>
      </div>
    ))}
  </dl>
)

type PillarsProps = {
  title: string
  className: string
  /** `year` is the first year of a ten-year pillar. */
  pillars: readonly { head: string; pillar: string; shiShen: string; year?: string }[]
}

/** Renders nothing if the AI answer lacks the list. */
const Pillars = ({ title, className, pillars }: PillarsProps) =>
  pillars.length > 0 && (
    <section className="mt-section">
      <SectionHead title={title} />
      <ol className={className}>
        {pillars.map(({ head, pillar, shiShen, year }, index) => (
          <li key={index} className="min-w-14 flex-none text-center text-label text-soft">
            <span className="nums block text-faint">{head}</span>
            <span className="my-1 block font-display text-heading">
              <Ganzhi text={pillar} />
            </span>
            {shiShen}
            {year && <span className="nums block text-faint">{year}</span>}
          </li>
        ))}
      </ol>
    </section>
  )
