import { Calculator } from 'lucide-react'
import { Activity, useEffect, useState } from 'react'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { HEALTH_DATA_NOTE } from '@/features/health/dataNote'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { IconButton } from '@/ui/buttons'
import { Tabs } from '@/ui/fields'
import { lazyPart } from '@/ui/lazyPart'
import { Bar, Chips, Figure, Ring } from '@/ui/measures'
import { PageFooter, PageFrame } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import type { AtlasListProps } from './AtlasCard'
import { Exploration } from './Exploration'
import { getEnergyScore, saveEnergyScore } from './energyScore'
import { getLifeMilestones, getLifeStage, type LifeMilestone } from './lifeStages'
import { Observation } from './Observation'

const NutritionCalculatorsModal = lazyPart(
  async () => (await import('../nutrition/NutritionCalculatorsModal')).NutritionCalculatorsModal,
)

const TABS = [
  { id: 'science', label: '科学观测' },
  { id: 'explore', label: '生命探索' },
] as const

type LifeAtlasScreenProps = AtlasListProps & { onUpdateProfile: UpdateProfile; onBack: () => void }

/** An overview of the user's health data, with links to the detail pages. */
export function LifeAtlasScreen({ profile, onUpdateProfile, onBack, onOpen }: LifeAtlasScreenProps) {
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('explore')
  const [isCalculatorOpen, setIsCalculatorOpen] = useState(false)
  return (
    <PageFrame
      title="Life Atlas"
      subtitle="生命图谱 · 2026 EDITION"
      onBack={onBack}
      actions={<IconButton icon={Calculator} label="健康计算器" onClick={() => setIsCalculatorOpen(true)} />}
    >
      <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="生命图谱" />
      {profile.age > 0 ? <Stage age={profile.age} /> : <UnknownStage />}
      <Energy profile={profile} />
      <div className="mt-8">
        <Tabs label="图谱" value={tab} tabs={TABS} onChange={setTab} />
      </div>
      <AfterFirstPaint>
        {tab === 'science' && <Observation profile={profile} onOpen={onOpen} />}
        {/* Stays mounted to keep the AI tip. */}
        <Activity mode={tab === 'explore' ? 'visible' : 'hidden'}>
          <Exploration profile={profile} onOpen={onOpen} />
        </Activity>
        <Panel kind="line" className="mt-8">
          <h2 className="text-small">Health Data</h2>
          <p className="mt-1 text-small text-soft">{HEALTH_DATA_NOTE}</p>
        </Panel>
        <PageFooter lines={['Life Atlas Framework · V1.0']} />
      </AfterFirstPaint>
      {isCalculatorOpen && (
        <NutritionCalculatorsModal
          profile={profile}
          onUpdateProfile={onUpdateProfile}
          onClose={() => setIsCalculatorOpen(false)}
        />
      )}
    </PageFrame>
  )
}

/** The age at which the progress bar is full; also the last milestone. */
const FULL_AGE = 80

function Stage({ age }: { age: number }) {
  const { title, description, keyPoints } = getLifeStage(age)
  return (
    <section className="mt-6">
      <p className="text-faint text-micro">Age Stage Analysis</p>
      <h2 className="mt-1 font-display font-semibold text-title">
        {age}岁 · {title}
      </h2>
      <p className="mt-2 text-body text-soft">{description}</p>
      <Chips words={keyPoints} className="mt-3" />
      <Bar percent={(age / FULL_AGE) * 100} tint="soft" label="人生进程" className="mt-6" />
      <ol className="mt-2 flex large-text:justify-between">
        {getLifeMilestones(age).map((milestone, index, all) => (
          <Milestone key={milestone.age} {...milestone} previousAge={all[index - 1]?.age ?? 0} />
        ))}
      </ol>
    </section>
  )
}

function getMilestoneColor({ isCurrent, isPast }: LifeMilestone): string {
  if (isCurrent) return 'text-gold'
  return isPast ? 'text-soft' : 'text-faint'
}

/** Ends below its age on the progress bar, so it is as wide as the years since the previous milestone. */
function Milestone({ previousAge, ...milestone }: LifeMilestone & { previousAge: number }) {
  const { age, isCurrent, isFuture } = milestone
  return (
    <li
      style={{ width: `${((age - previousAge) / FULL_AGE) * 100}%` }}
      className={`nums large-text:w-auto! grid justify-items-end gap-1 text-micro ${getMilestoneColor(milestone)}`}
      aria-current={isCurrent ? 'step' : undefined}
    >
      <i className={`size-1.5 rounded-full ${isFuture && !isCurrent ? 'bg-line-strong' : 'bg-current'}`} />
      {age}
    </li>
  )
}

const UnknownStage = () => (
  <section className="mt-6">
    <p className="text-faint text-micro">Age Stage Analysis</p>
    <h2 className="mt-1 font-display font-semibold text-title">年龄：未设置</h2>
    <p className="mt-2 text-body text-soft">在资料里填写生日后，这里会显示你所在的人生阶段。</p>
  </section>
)

function Energy({ profile }: { profile: UserProfile }) {
  const score = getEnergyScore(profile)
  useEffect(() => saveEnergyScore(profile), [profile])
  return (
    <section className="mt-8 grid justify-items-center">
      <Ring percent={score} tint="jade" size={148}>
        <Figure size="display">{score}</Figure>
        <span className="mt-2 text-faint text-label">Energy Balance</span>
      </Ring>
    </section>
  )
}
