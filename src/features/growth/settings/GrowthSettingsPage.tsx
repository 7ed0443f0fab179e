import { Activity, useState } from 'react'
import { Tabs } from '@/ui/fields'
import type { ChildProfile } from '../records/familyRecords'
import { getStageGroup, type StageGroup } from '../records/stages'
import { AcademicImport } from './AcademicImport'
import { AdultBody, BodyMeasurements } from './BodySettings'
import { CoParentingPanel } from './CoParentingPanel'
import { IdentityFields } from './IdentityFields'
import { InfantMilestoneMap } from './InfantMilestoneMap'
import { MindSettings } from './MindSettings'
import { SkillAtlas } from './SkillAtlas'

const TAB_LABELS: Record<StageGroup, readonly [physical: string, psychology: string]> = {
  adult: ['身体状态', '压力情绪'],
  student: ['生理指标', '心理状态'],
  early: ['生理指标', '发育评测'],
}

/** All settings of one profile. Use the profile's id as `key`, or drafts would show up in another profile. */
export function GrowthSettingsPage({ child }: { child: ChildProfile }) {
  const [chosen, choose] = useState<'physical' | 'psychology' | 'profile'>('physical')
  const group = getStageGroup(child.currentStage)
  const [physical, psychology] = TAB_LABELS[group]
  const pages = [
    {
      id: 'physical',
      label: physical,
      content: group === 'adult' ? <AdultBody child={child} /> : <BodyMeasurements child={child} />,
    },
    {
      id: 'psychology',
      label: psychology,
      content: (
        <>
          <MindSettings key={group} child={child} />
          {group === 'early' && <InfantMilestoneMap child={child} />}
          <PrivacyNote />
        </>
      ),
    },
    {
      id: 'profile',
      label: '基础档案',
      content: (
        <>
          <IdentityFields child={child} />
          {group === 'adult' ? <SkillAtlas child={child} /> : <CoParentingPanel child={child} />}
          {group === 'student' && <AcademicImport childId={child.id} />}
        </>
      ),
    },
  ] as const
  return (
    <>
      <Tabs label="配置管理" value={chosen} tabs={pages} onChange={choose} />
      {pages.map(({ id, content }) => (
        // Hidden tabs keep their input.
        <Activity key={id} mode={id === chosen ? 'visible' : 'hidden'}>
          <div>{content}</div>
        </Activity>
      ))}
    </>
  )
}

const PrivacyNote = () => (
  <section className="mt-section text-label">
    <h3 className="text-soft">隐私声明</h3>
    <p className="text-faint">心理/压力数据仅存储于本地。</p>
  </section>
)
