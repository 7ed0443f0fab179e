import { ChartLine, Plus, SlidersHorizontal, Sprout } from 'lucide-react'
import { useRef, useState } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { useStored } from '@/ui/hooks/useStored'
import { lazyPart } from '@/ui/lazyPart'
import { Chip } from '@/ui/measures'
import { PageFrame } from '@/ui/PageFrame'
import { AVATAR_SIZE, getDisplayName, ProfileAvatar } from '../ProfileAvatar'
import type { ChildProfile } from '../records/familyRecords'
import { parentsCorner, selectedChild, setSelectedChild } from '../records/parentsCorner'
import { getStageGroup } from '../records/stages'
import { STAGE_ICONS } from '../stageIcons'
import { GrowthProfileEditorDialog } from './GrowthProfileEditorDialog'
import { GrowthProfileHub } from './GrowthProfileHub'

const GrowthCentreDashboard = lazyPart(async () => (await import('../GrowthCentreDashboard')).GrowthCentreDashboard)
const GrowthSettingsPage = lazyPart(async () => (await import('../settings/GrowthSettingsPage')).GrowthSettingsPage)

const TABS = [
  { id: 'hub', label: '成长中心', icon: Sprout },
  { id: 'dashboard', label: '成长仪表', icon: ChartLine },
  { id: 'settings', label: '配置管理', icon: SlidersHorizontal },
] as const
type Tab = (typeof TABS)[number]['id']

type GrowthGardenScreenProps = {
  profile: UserProfile
  /** `growth` opens the settings, where measurements are entered. Otherwise, the first tab opens. */
  initialTab?: string
  /** The profile to select. */
  childId?: string
  onBack: () => void
}

/** The family's growth records: a row of profiles at the top, and three tabs for the selected one. */
export function GrowthGardenScreen({ profile, initialTab, childId, onBack }: GrowthGardenScreenProps) {
  const child = useStored(selectedChild)
  const [tab, setTab] = useState<Tab>(initialTab === 'growth' ? 'settings' : 'hub')
  useOnChange(childId, () => {
    if (childId) setSelectedChild(childId)
  })
  const StageIcon = STAGE_ICONS[getStageGroup(child.currentStage)]
  return (
    <div className="flex h-full flex-col">
      <div className="min-h-0 flex-1">
        {/* The key makes each tab start at the top, not where the previous one was scrolled to. */}
        <PageFrame
          key={tab}
          fill
          title="成长园地"
          onBack={onBack}
          actions={<StageIcon size={20} className="mr-3 text-faint" />}
        >
          <ProfileSwitcher selected={child} />
          {tab === 'hub' && <GrowthProfileHub child={child} />}
          {tab === 'dashboard' && <GrowthCentreDashboard profile={profile} />}
          {tab === 'settings' && <GrowthSettingsPage key={child.id} child={child} />}
        </PageFrame>
      </div>
      <nav className="nav static w-full flex-none grid-cols-3" aria-label="成长园地">
        {TABS.map(({ id, label, icon: Icon }) => (
          <button key={id} type="button" aria-current={id === tab ? 'page' : undefined} onClick={() => setTab(id)}>
            <Icon />
            {label}
          </button>
        ))}
      </nav>
    </div>
  )
}

const PROFILE_BUTTON = 'flex w-16 flex-none flex-col items-center gap-1 pt-4 pb-3 text-label'

function ProfileSwitcher({ selected }: { selected: ChildProfile }) {
  const { children } = useStored(parentsCorner)
  const [isAdding, setAdding] = useState(false)
  const selectedButton = useRef<HTMLButtonElement>(null)
  useOnChange(selected.id, () => selectedButton.current?.scrollIntoView({ block: 'nearest', inline: 'nearest' }))
  return (
    <>
      <div
        role="toolbar"
        aria-label="档案"
        className="-mx-gutter flex gap-1 overflow-x-auto border-line border-b px-3 [scrollbar-width:none]"
      >
        {children.map((child) => {
          const isSelected = child.id === selected.id
          return (
            <button
              key={child.id}
              ref={isSelected ? selectedButton : undefined}
              type="button"
              aria-pressed={isSelected}
              className={`${PROFILE_BUTTON} ${isSelected ? 'text-paper' : 'text-faint'}`}
              onClick={() => setSelectedChild(child.id)}
            >
              <ProfileAvatar child={child} isChosen={isSelected} />
              <span className="max-w-full truncate">{getDisplayName(child)}</span>
              {child.isSample && <Chip>示例</Chip>}
            </button>
          )
        })}
        <button type="button" className={`${PROFILE_BUTTON} text-soft`} onClick={() => setAdding(true)}>
          <span className="grid place-items-center" style={{ height: AVATAR_SIZE }}>
            <Plus size={20} />
          </span>
          添加档案
        </button>
      </div>
      {isAdding && <GrowthProfileEditorDialog onClose={() => setAdding(false)} />}
    </>
  )
}
