import { ChevronLeft, ChevronRight, ClipboardCheck, RotateCcw } from 'lucide-react'
import { useLayoutEffect, useState } from 'react'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { hasSampleBirth } from '@/services/profile/samplePerson'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import {
  actionCheckins,
  actionPlan,
  buildDefaultActionPlan,
  type HealthActionCheckins,
  type HealthActionPlan,
  renewDefaultPlan,
  saveActionPlan,
  toggleCheckin,
} from '@/services/wellness/actionPlan'
import { getAgeStagePlan } from '@/services/wellness/ageStagePlans'
import { isPhysiologicalAgeKnown } from '@/services/wellness/bodyMetrics'
import { getConstitutionName } from '@/services/wellness/constitutions'
import { Button, IconButton } from '@/ui/buttons'
import { DayCell } from '@/ui/DayCell'
import { offerUndo } from '@/ui/deletion'
import { Tabs } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Bar, Chip } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { PageMenu } from '@/ui/PageMenu'
import { Row, Rows } from '@/ui/rows'
import { alertIfNotSaved } from '@/ui/saving'
import { getDateKeyRange, moveDay } from '@/utils/days'
import { HealthActionTaskList } from './HealthActionTaskList'

type HealthActionGuideScreenProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  onBack: () => void
  onOpenSurvey: () => void
}

export function HealthActionGuideScreen({
  profile,
  onUpdateProfile,
  onBack,
  onOpenSurvey,
}: HealthActionGuideScreenProps) {
  const plan = useStored(actionPlan)
  // Before the first paint, which would otherwise lack the plan.
  useLayoutEffect(() => renewDefaultPlan(plan, profile), [plan, profile])

  const restoreDefault = async () => {
    const isSaved = await alertIfNotSaved(saveActionPlan(buildDefaultActionPlan(profile)))
    if (!plan) return
    const restore = () => void saveActionPlan(plan)
    // The screen shows the default plan even if saving it failed, so the user's plan is then restored.
    if (isSaved) offerUndo('已恢复默认 7 项任务', restore)
    else restore()
  }
  return (
    <PageFrame
      title="养生行动指南"
      onBack={onBack}
      actions={
        <PageMenu
          entries={[
            { icon: ClipboardCheck, label: '重新评估并制定新计划', run: onOpenSurvey },
            { icon: RotateCcw, label: '恢复默认 7 项任务', run: restoreDefault },
          ]}
        />
      }
    >
      <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="每日行动" />
      <Stage age={profile.age} hasOwnBirth={!hasSampleBirth(profile)} />
      {plan && (
        <>
          <Checklist plan={plan} />
          <PlanCard plan={plan} profile={profile} onOpenSurvey={onOpenSurvey} />
        </>
      )}
      <p className="mt-section text-faint text-label">
        打卡建议用于帮助形成稳定健康行为，不替代诊疗。若存在慢病或特殊情况，请结合医生建议执行。
      </p>
    </PageFrame>
  )
}

function Stage({ age, hasOwnBirth }: { age: number; hasOwnBirth: boolean }) {
  const { title, focus, coreGoal } = getAgeStagePlan(age)
  return (
    <section className="pt-6">
      <div className="flex flex-wrap items-center gap-3">
        <h2 className="font-display font-semibold text-title">{title}</h2>
        {hasOwnBirth && age > 0 && <Chip tint="jade">{age}岁阶段</Chip>}
      </div>
      <p className="mt-3 text-body">{focus}</p>
      <p className="mt-1 text-small text-soft">{coreGoal}</p>
    </section>
  )
}

const HISTORY_DAYS = 14
const MODES = [
  { id: 'today', label: '今天' },
  { id: 'history', label: '过去打卡' },
] as const

function Checklist({ plan: { tasks } }: { plan: HealthActionPlan }) {
  const today = useToday()
  const checkins = useStored(actionCheckins)
  /**
   * Date key selected in the history; `undefined` for today, which changes at midnight. Unlike with `useChosenDay`,
   * today can also be selected in the history.
   */
  const [chosen, setChosen] = useState<string>()
  const selected = chosen ?? today
  const done = checkins[selected] ?? []
  const completed = tasks.filter(({ id }) => done.includes(id)).length
  const percent = tasks.length > 0 ? Math.round((completed / tasks.length) * 100) : 0
  const moveBy = (days: number) => {
    const next = moveDay(selected, days)
    if (next <= today) setChosen(next === today ? undefined : next)
  }
  return (
    <section className="mt-section">
      <SectionHead title="每日必做 · 行动清单">
        <span className="nums text-small text-soft">
          完成 {completed}/{tasks.length}
        </span>
      </SectionHead>
      <Tabs
        label="打卡日期"
        value={chosen === undefined ? 'today' : 'history'}
        tabs={MODES}
        onChange={(mode) => setChosen(mode === 'today' ? undefined : selected)}
      />
      <div className="my-2 flex items-center justify-between">
        <IconButton icon={ChevronLeft} label="前一天" className="-ml-3" onClick={() => moveBy(-1)} />
        <span className="nums text-body" aria-live="polite">
          {selected === today ? '今天' : selected.slice(5)}
        </span>
        <IconButton
          icon={ChevronRight}
          label="后一天"
          className="at-edge"
          disabled={selected >= today}
          onClick={() => moveBy(1)}
        />
      </div>
      {chosen !== undefined && (
        <PastDays today={today} selected={selected} checkins={checkins} total={tasks.length} onSelect={setChosen} />
      )}
      <Bar percent={percent} tint="jade" label="完成进度" />
      <HealthActionTaskList
        tasks={tasks}
        done={done}
        checkins={checkins}
        onToggle={(id) => toggleCheckin(selected, id)}
      />
    </section>
  )
}

type PastDaysProps = {
  today: string
  selected: string
  checkins: HealthActionCheckins
  total: number
  onSelect: (dateKey: string) => void
}

const PastDays = ({ today, selected, checkins, total, onSelect }: PastDaysProps) => (
  <div className="mb-5 grid grid-cols-7 gap-y-3 large-text:grid-cols-4">
    {getDateKeyRange(today, HISTORY_DAYS).map((dateKey) => (
      <DayCell
        key={dateKey}
        day={<span className="whitespace-nowrap px-1 text-label">{dateKey.slice(5)}</span>}
        isToday={dateKey === today}
        isChosen={dateKey === selected}
        mark={
          <span className={`nums text-micro ${checkins[dateKey]?.length ? 'text-jade' : 'text-faint'}`}>
            {checkins[dateKey]?.length ?? 0}/{total}
          </span>
        }
        onClick={() => onSelect(dateKey)}
      />
    ))}
  </div>
)

type PlanCardProps = { plan: HealthActionPlan; profile: UserProfile; onOpenSurvey: () => void }

const PlanCard = ({ plan, profile, onOpenSurvey }: PlanCardProps) => (
  <section className="mt-section">
    <SectionHead title="健康打卡定制">
      <Button kind="link" onClick={onOpenSurvey}>
        重新评估
      </Button>
    </SectionHead>
    <p className="text-small text-soft">
      {plan.source === 'custom' ? '当前为定制计划' : '当前为基础计划'} · {plan.summary || '未生成'}
    </p>
    <Rows as="dl" className="mt-3 border-line border-y">
      <Fact
        name="生理状态"
        value={`生理年龄 ${(isPhysiologicalAgeKnown(profile) && profile.physiologicalAge) || '--'} 岁`}
      />
      <Fact name="当前体质" value={getConstitutionName(profile.bodyType) || '未评测'} />
    </Rows>
    <h3 className="mt-6 text-small text-soft">当前 7 项任务预览</h3>
    <ol className="mt-2 text-body">
      {plan.tasks.map(({ id, title }, index) => (
        <li key={id} className="nums">
          {index + 1}. {title}
        </li>
      ))}
    </ol>
  </section>
)

const Fact = ({ name, value }: { name: string; value: string }) => (
  <Row className="min-h-touch justify-between">
    <dt className="text-small text-soft">{name}</dt>
    <dd className="nums">{value}</dd>
  </Row>
)
