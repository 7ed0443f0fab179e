import { AiPanel } from '@/blocks/ai/AiPanel'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { Facts } from '@/ui/Facts'
import { LargeGanzhi } from '@/ui/Ganzhi'
import { Chip, Chips, Figure } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { getColour, type Tint } from '@/ui/tint'
import type { BaziAnalysis } from '@/utils/calendar/baziAnalysis'
import { BaziCalculator } from '@/utils/calendar/baziCalculator'
import type { BaziChart } from '@/utils/calendar/baziChart'
import type { FiveElement } from '@/utils/calendar/elements'
import { type DaYunPillar, PILLAR_NAMES } from '@/utils/calendar/pillars'
import { WithBirth } from '../WithBirth'
import { LabeledPercentBar } from './LabeledPercentBar'
import { useLifePath, usePersonality } from './natureReadings'

type MingGeAnalysisViewProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

export const MingGeAnalysisView = ({ profile, onUpdateProfile, onBack }: MingGeAnalysisViewProps) => (
  <PageFrame title="八字命格分析" subtitle="Ming Ge · Ten Gods · Da Yun" onBack={onBack}>
    <WithBirth profile={profile} onUpdateProfile={onUpdateProfile} subject="八字命格">
      {(chart) => <Nature profile={profile} chart={chart} />}
    </WithBirth>
  </PageFrame>
)

const ELEMENT_TINTS: Readonly<Record<FiveElement, Tint>> = {
  木: 'wood',
  火: 'fire',
  土: 'earth',
  金: 'metal',
  水: 'water',
}
const SHOWN_TEN_GODS = 8
const SHOWN_CAREERS = 8

/** The names with their shares, largest first. */
const sortByShare = <Name extends string>(percentages: Readonly<Record<Name, number>>) =>
  (Object.entries(percentages) as [Name, number][]).sort(([, a], [, b]) => b - a)

function Nature({ profile, chart }: { profile: UserProfile; chart: BaziChart }) {
  const analysis = BaziCalculator.analyzeBazi(chart)
  const dayun = BaziCalculator.calculateDaYun(chart, profile.gender)
  const question = { profile, chart, analysis, dayun }
  const personality = usePersonality(question)
  const lifePath = useLifePath(question)
  return (
    <>
      <FourPillars chart={chart} />
      <div className="mt-section">
        <AiPanel title="命局性情解读" reading={personality} local="暂无性情解读内容。" waiting="正在感应性情能量..." />
      </div>
      <ElementShares fiveElements={analysis.fiveElements} preference={analysis.elementPreference} />
      <TenGodShares tenGods={analysis.tenGods} />
      <LuckPillars dayun={dayun} />
      <div className="mt-section">
        <AiPanel title="AI命理建议" reading={lifePath} local="暂无内容" waiting="正在结合命局与大运推演建议..." />
      </div>
    </>
  )
}

const FourPillars = ({ chart }: { chart: BaziChart }) => (
  <section className="mt-6">
    <SectionHead title="Four Pillars" />
    <ol className="grid grid-cols-4 text-center">
      {chart.pillars.map((pillar, index) => {
        const name = PILLAR_NAMES[index]
        const isDayPillar = name === '日柱'
        return (
          <li key={name} className="grid justify-items-center gap-3">
            <span className={`text-label ${isDayPillar ? 'text-gold' : 'text-soft'}`}>{name}</span>
            <span className={`grid gap-3 ${isDayPillar ? 'text-gold' : ''}`}>
              <LargeGanzhi text={pillar} />
            </span>
          </li>
        )
      })}
    </ol>
    <p className="mt-6 flex flex-wrap justify-center gap-2">
      <Chip>Shichen {chart.shichen}</Chip>
      <Chip>生肖：{chart.zodiac}</Chip>
    </p>
  </section>
)

type ElementSharesProps = {
  fiveElements: BaziAnalysis['fiveElements']
  preference: BaziAnalysis['elementPreference']
}

const ElementShares = ({ fiveElements, preference }: ElementSharesProps) => (
  <section className="mt-section">
    <SectionHead title="五行占比" />
    <ul>
      {sortByShare(fiveElements.percentages).map(([element, percent]) => (
        <LabeledPercentBar key={element} label={element} value={percent} color={ELEMENT_TINTS[element]} />
      ))}
    </ul>
    <p className="mt-4 flex flex-wrap gap-2">
      <Chip tint="jade">用神：{preference.useGod}</Chip>
      {preference.happyGods.map((element) => (
        <Chip key={element} tint="jade">
          喜：{element}
        </Chip>
      ))}
      {preference.avoidGods.map((element) => (
        <Chip key={element} tint="ochre">
          忌：{element}
        </Chip>
      ))}
    </p>
    <Facts
      columns={2}
      size="title"
      className="mt-6 border-line border-t pt-5"
      facts={[
        { name: '最强五行', value: <ElementName element={preference.strongest} /> },
        { name: '最弱五行', value: <ElementName element={preference.weakest} /> },
      ]}
    />
    <h3 className="mt-6 text-label text-soft">建议行业</h3>
    <Chips words={preference.suggestedCareers.slice(0, SHOWN_CAREERS)} className="mt-3" />
  </section>
)

const ElementName = ({ element }: { element: FiveElement }) => (
  <span className="inline-flex items-center gap-2">
    <i className="size-1.5 rounded-full" style={{ background: getColour(ELEMENT_TINTS[element]) }} />
    {element}
  </span>
)

const TenGodShares = ({ tenGods }: { tenGods: BaziAnalysis['tenGods'] }) => (
  <section className="mt-section">
    <SectionHead title="十神占比" />
    <ul>
      {sortByShare(tenGods.percentages)
        .slice(0, SHOWN_TEN_GODS)
        .map(([god, percent]) => (
          <LabeledPercentBar key={god} label={god} value={percent} color="gold" />
        ))}
    </ul>
  </section>
)

/** Eight pillars, read down two columns of four. */
const LuckPillars = ({ dayun }: { dayun: readonly DaYunPillar[] }) => (
  <section className="mt-section">
    <SectionHead title="十年大运" />
    <ol className="grid grid-flow-col grid-cols-2 grid-rows-4 gap-x-8">
      {dayun.map(({ pillar, startAge, endAge }) => (
        <li key={pillar} className="flex flex-wrap items-baseline justify-between gap-x-3 border-line border-b py-3">
          <Figure size="title">{pillar}</Figure>
          <span className="nums text-small text-soft">
            {startAge}-{endAge}岁
          </span>
        </li>
      ))}
    </ol>
  </section>
)
