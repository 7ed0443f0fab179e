import type { ReactNode } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import type { BaziChartData } from '@/services/prompts/baziChart'
import { Ganzhi, LargeGanzhi } from '@/ui/Ganzhi'
import { Chips } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import type { BaziChart } from '@/utils/calendar/baziChart'
import { PILLAR_NAMES } from '@/utils/calendar/pillars'
import { BaziReading, BaziStage } from './BaziStage'
import { useBirthChart } from './chartQuestions'

type BirthChartProps = { profile: UserProfile; pillars: BaziChart['details'] }

/** Shows the pillars at once, and the details as soon as the AI has computed them. */
export function BirthChart({ profile, pillars: { year, month, day, hour } }: BirthChartProps) {
  const chart = useBirthChart(profile)
  const detailedPillars = chart.answer?.pillars
  return (
    <>
      <section className="mt-8">
        <SectionHead title="生辰节点信息">
          {chart.answer && <span className="text-small text-soft">{chart.answer.solarTerm}</span>}
        </SectionHead>
        <table className="w-full table-fixed text-center">
          <thead>
            <tr>
              <td className="w-[2.5em] text-label" />
              {PILLAR_NAMES.map((label) => (
                <th key={label} scope="col" className="font-normal text-label text-soft">
                  {label}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            <tr className="h-8">
              <RowName>{detailedPillars && '十神'}</RowName>
              {PILLAR_NAMES.map((label, index) => (
                <td key={label} className="align-baseline text-label text-soft">
                  {detailedPillars?.[index]?.shiShen}
                </td>
              ))}
            </tr>
            <tr>
              <td />
              {[year, month, day, hour].map(({ gan, zhi }, index) => (
                <td key={index} className="pt-1 pb-4">
                  <span className="grid justify-items-center gap-3">
                    <LargeGanzhi text={gan + zhi} />
                  </span>
                </td>
              ))}
            </tr>
            {detailedPillars && <PillarDetails pillars={detailedPillars} />}
          </tbody>
        </table>
      </section>
      <BaziStage kind="birth" chart={chart}>
        {(answer) => (
          <>
            <Chips words={answer.diZhiRelations} wraps className="mt-5" />
            {answer.fiveElements.length > 0 && <SeasonalStrengths elements={answer.fiveElements} />}
            <BaziReading kind="birth" chart={answer} profile={profile} asked={chart.asked} />
          </>
        )}
      </BaziStage>
    </>
  )
}

const RowName = ({ children }: { children: ReactNode }) => (
  <th scope="row" className="text-left align-baseline font-normal text-faint text-micro">
    {children}
  </th>
)

type DetailedPillar = BaziChartData['pillars'][number]

const DETAILS: readonly [name: string, read: (pillar: DetailedPillar) => ReactNode][] = [
  [
    '藏干',
    ({ cangGan, zhiShen }) =>
      cangGan.map((stem, index) => (
        <span key={index} className="block">
          <Ganzhi text={stem} /> <small className="inline-block text-label text-soft">{zhiShen[index]}</small>
        </span>
      )),
  ],
  ['纳音', ({ naYin }) => naYin],
  ['空亡', ({ kongWang }) => kongWang],
  ['地势', ({ diShi }) => diShi],
  ['自坐', ({ ziZuo }) => ziZuo],
  [
    '神煞',
    ({ shenSha }) =>
      shenSha.map((star, index) => (
        <span key={index} className="block">
          {star}
        </span>
      )),
  ],
]

const PillarDetails = ({ pillars }: { pillars: readonly DetailedPillar[] }) =>
  DETAILS.map(([name, read]) => (
    <tr key={name} className="border-line border-t text-small">
      <RowName>{name}</RowName>
      {pillars.map((pillar, index) => (
        <td key={index} className="px-0.5 py-2 align-baseline">
          {read(pillar)}
        </td>
      ))}
    </tr>
  ))

/** Bar heights of the two strong states, in percent. Only their bars are gold; all others have a height of 30 %. */
const STATE_HEIGHTS: Readonly<Record<string, number>> = { 旺: 100, 相: 70 }

const SeasonalStrengths = ({ elements }: { elements: BaziChartData['fiveElements'] }) => (
  <dl className="mt-8 flex justify-between gap-2 border-line border-y py-5 text-center">
    {elements.map(({ name, state }) => (
      <div key={name} className="flex flex-1 flex-col items-center gap-2">
        <dt className="font-display text-heading">{name}</dt>
        <dd className="contents">
          <span className="flex h-14 w-1 items-end rounded-full bg-line" aria-hidden>
            <i
              className={`w-full rounded-full ${state in STATE_HEIGHTS ? 'bg-gold' : 'bg-line-strong'}`}
              style={{ height: `${STATE_HEIGHTS[state] ?? 30}%` }}
            />
          </span>
          <span className="text-label text-soft">{state}</span>
        </dd>
      </div>
    ))}
  </dl>
)
