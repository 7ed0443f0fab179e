import { Clock } from 'lucide-react'
import type { CSSProperties } from 'react'
import { getMbti } from '@/services/profile/mbti'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { summarizeChakraFocus } from '@/services/wellness/chakraFocus'
import { getConstitutionName } from '@/services/wellness/constitutions'
import { Bullets } from '@/ui/Bullets'
import { IconButton } from '@/ui/buttons'
import { Chip, Chips, Figure } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Rows } from '@/ui/rows'
import { formatSigned } from '@/utils/numbers'
import { getRegimenPlan, REGIMEN_PLANS, type RegimenPlan } from './regimenPlans'
import { SHORT_PRACTICES } from './shortPractices'

type DailyRegimenScreenProps = {
  profile: UserProfile
  /** Id of the plan chosen by the daily wisdom; by default, the general plan. */
  planId?: string
  onBack: () => void
  onOpenClock: () => void
}

export function DailyRegimenScreen({ profile, planId, onBack, onOpenClock }: DailyRegimenScreenProps) {
  const plan = getRegimenPlan(planId)
  return (
    <PageFrame
      title="日常调理"
      onBack={onBack}
      actions={
        <span className="relative">
          <IconButton icon={Clock} label="经络与气血(养生时钟)" onClick={onOpenClock} />
          <i className="pointer-events-none absolute top-2.5 right-2.5 size-1.5 animate-breathe rounded-full bg-gold" />
        </span>
      }
    >
      <PlanOfTheDay plan={plan} profile={profile} />
      <EnergyGuidance profile={profile} />
      {plan.sections.map(({ title, items }) => (
        <section key={title} className="mt-section">
          <SectionHead title={title}>
            <span className="nums text-faint text-label">{items.length}条</span>
          </SectionHead>
          <Bullets lines={items} className="text-body" />
        </section>
      ))}
      <section className="mt-section">
        <SectionHead title="更多方案" />
        <Rows as="ul">
          {REGIMEN_PLANS.filter(({ id }) => id !== plan.id).map(({ id, title, subtitle, summaryPlain }) => (
            <li key={id} className="py-4">
              <h3 className="font-display font-semibold text-heading">{title}</h3>
              <p className="text-faint text-label">{subtitle}</p>
              <p className="mt-2 text-small text-soft">{summaryPlain}</p>
            </li>
          ))}
        </Rows>
      </section>
    </PageFrame>
  )
}

type PlanProps = { plan: RegimenPlan; profile: UserProfile }

function PlanOfTheDay({ plan, profile }: PlanProps) {
  const tags = [getConstitutionName(profile.bodyType), getMbti(withoutSamplePerson(profile)), ...plan.tags]
  return (
    <section className="mt-6">
      <Chip tint="jade">今日方案</Chip>
      <h2 className="mt-3 font-display font-semibold text-figure">{plan.title}</h2>
      <p className="mt-2 text-small text-soft">{plan.subtitle}</p>
      <Chips words={[...new Set(tags)].filter(Boolean)} line className="mt-3" />
      <p className="verse mt-6">「{plan.summaryPoetic}」</p>
      <p className="mt-2 text-body text-soft">{plan.summaryPlain}</p>
    </section>
  )
}

function describeSource(guidance: ReturnType<typeof summarizeChakraFocus>): string {
  if (!guidance) return '还没有脉轮测评数据：建议先去「灵性能量」做一次测评，能量指引会更贴合你当下的状态。'
  return guidance.updated ? `依据最近一次脉轮数据（${guidance.updated}）` : '依据当前用户脉轮数据'
}

function EnergyGuidance({ profile }: { profile: UserProfile }) {
  const guidance = summarizeChakraFocus(profile)
  const mainChakra = guidance?.focus[0]
  return (
    <section className="mt-section">
      <SectionHead title="今日能量指引" />
      <div className="flex items-end justify-between gap-4">
        <p className="text-small text-soft">{describeSource(guidance)}</p>
        <p className="flex-none text-right">
          <span className="block text-faint text-label">总体</span>
          <Figure size="figure">{guidance?.overall ?? '—'}</Figure>
        </p>
      </div>
      {guidance && guidance.focus.length > 0 && (
        <p className="mt-4 flex flex-wrap gap-2">
          {guidance.focus.map(({ id, shortName, color, score, activity }) => (
            <span key={id} style={{ '--tint': color } as CSSProperties}>
              <Chip>
                {shortName} {formatSigned(score)} · {activity}
              </Chip>
            </span>
          ))}
        </p>
      )}
      {guidance?.focus.length === 0 && (
        <p className="mt-4 text-body">脉轮整体较均衡：以稳定作息 + 轻运动维持你的能量场。</p>
      )}
      {mainChakra && (
        <Panel className="mt-4">
          <p className="flex flex-wrap gap-x-6 text-small text-soft">
            <span>重点：{mainChakra.name}</span>
            <span>水晶：{mainChakra.crystal}</span>
          </p>
          <p className="my-2 text-body">{SHORT_PRACTICES[mainChakra.id]}</p>
          <Bullets lines={mainChakra.tuning} className="text-small text-soft" />
        </Panel>
      )}
    </section>
  )
}
