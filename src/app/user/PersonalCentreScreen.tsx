import { Database, Gauge, type LucideIcon, Settings as SettingsIcon, Sprout, UserRound } from 'lucide-react'
import { type MouseEvent, useRef, useState } from 'react'
import { HEALTH_DATA_NOTE } from '@/features/health/dataNote'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import type { OpenOverlay } from '@/services/windowEvents'
import { IconButton } from '@/ui/buttons'
import { lazyPart } from '@/ui/lazyPart'
import { Modal } from '@/ui/Modal'
import { PageFooter } from '@/ui/PageFrame'
import { isSecondTap } from '@/ui/secondTap'
import { type SettingsProps, SystemSettingsPanel } from './settings/SystemSettingsPanel'
import { UserCentrePanel } from './UserCentrePanel'

const EnergyDashboard = lazyPart(async () => (await import('@/features/health/energy/EnergyDashboard')).EnergyDashboard)
const DataCentrePanel = lazyPart(async () => (await import('./data/DataCentrePanel')).DataCentrePanel)
const GrowthCentreDashboard = lazyPart(
  async () => (await import('@/features/growth/GrowthCentreDashboard')).GrowthCentreDashboard,
)

const CATEGORIES = {
  DASHBOARD: { title: '仪表中心', subtitle: 'Insights & Status', icon: Gauge },
  USER: { title: '用户面板', subtitle: 'Profile & Preferences', icon: UserRound },
  GROWTH: { title: '成长中心', subtitle: 'Guardian & Growth', icon: Sprout },
  DATA: { title: '数据/知识', subtitle: 'Knowledge & Storage', icon: Database },
} satisfies Record<string, { title: string; subtitle: string; icon: LucideIcon }>
type Category = keyof typeof CATEGORIES
const CATEGORY_IDS = Object.keys(CATEGORIES) as Category[]

/** Not the version of the app, which the side menu shows. */
const SETTINGS_MOTTO = ['Solvane v2.0.4 Premium', 'Configured with Precision']

const isCategory = (id: string | undefined): id is Category => CATEGORY_IDS.includes(id as Category)

type PersonalCentreScreenProps = SettingsProps & {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  /** The first page: a category such as `DATA`, one of its tabs such as `DATA/knowledge`, or `SETTINGS`. */
  initialCategory?: string
  onOpenOverlay: OpenOverlay
}

/** The user tab: four pages with a common header, and the settings as a dialog. */
export function PersonalCentreScreen({
  profile,
  onUpdateProfile,
  initialCategory = '',
  onOpenOverlay,
  ...settings
}: PersonalCentreScreenProps) {
  const [page, tab] = initialCategory.split('/')
  const initialPage = isCategory(page) ? page : 'DASHBOARD'
  const [category, setCategory] = useState<Category>(initialPage)
  const [settingsOpen, setSettingsOpen] = useState(initialCategory === 'SETTINGS')
  const [editingBodyMetrics, setEditingBodyMetrics] = useState(false)
  const { title, subtitle, icon: Icon } = CATEGORIES[category]

  const chooseCategory = (id: Category) => {
    setCategory(id)
    setEditingBodyMetrics(false)
  }
  const closeSettings = () => {
    setSettingsOpen(false)
    chooseCategory(initialPage)
  }
  // A hidden shortcut: a double tap on the settings button toggles debug mode.
  const doubleTap = useDoubleTap(() => settings.setDebugEnabled(!settings.debugEnabled))

  return (
    <div className="px-gutter pt-[env(safe-area-inset-top)] pb-section" onClickCapture={doubleTap.watch}>
      <header className="flex items-center gap-3 py-4">
        <Icon size={24} className="text-soft" />
        <div className="flex-1">
          <h1 className="page-title">{title}</h1>
          <p className="page-sub">{subtitle}</p>
        </div>
        <IconButton
          icon={SettingsIcon}
          label="系统设置"
          className="at-edge"
          onClick={(event) => {
            doubleTap.begin(event)
            setSettingsOpen(true)
          }}
        />
      </header>
      <nav aria-label="用户中心" className="flex flex-wrap gap-2 pb-5 *:flex-[1_0_0]">
        {CATEGORY_IDS.map((id) => {
          const { title: label, icon: CategoryIcon } = CATEGORIES[id]
          return (
            <button
              key={id}
              type="button"
              aria-pressed={id === category}
              className="choice flex-col gap-1 whitespace-nowrap px-1 py-2 text-label"
              onClick={() => chooseCategory(id)}
            >
              <CategoryIcon size={18} />
              {label}
            </button>
          )
        })}
      </nav>
      {category === 'DASHBOARD' && (
        <EnergyDashboard
          profile={profile}
          onUpdateProfile={onUpdateProfile}
          isBodyMetricsModalOpen={editingBodyMetrics}
          onBodyMetricsModalOpenChange={setEditingBodyMetrics}
          onOpenOverlay={onOpenOverlay}
        />
      )}
      {category === 'USER' && (
        <UserCentrePanel
          profile={profile}
          onUpdateProfile={onUpdateProfile}
          onOpenOverlay={onOpenOverlay}
          onOpenBodyMetricsEditor={() => {
            setCategory('DASHBOARD')
            setEditingBodyMetrics(true)
          }}
        />
      )}
      {category === 'GROWTH' && <GrowthCentreDashboard profile={profile} />}
      {category === 'DATA' && (
        <DataCentrePanel
          initialTab={tab}
          profile={profile}
          onUpdateProfile={onUpdateProfile}
          onNavigate={onOpenOverlay}
        />
      )}
      <PageFooter lines={['Solvane · 健康生活玄学指南', HEALTH_DATA_NOTE]} />
      {settingsOpen && (
        <Modal kind="page" title="System Settings" closeLabel="关闭设置" onClose={closeSettings}>
          <SystemSettingsPanel {...settings} />
          <PageFooter lines={SETTINGS_MOTTO} />
        </Modal>
      )}
    </div>
  )
}

/**
 * Detects a double tap on a button that opens a dialog: the second tap already hits an element of the dialog. So
 * `watch` must receive every click on the page and its dialogs, before the clicked element does.
 */
function useDoubleTap(onDoubleTap: () => void) {
  const first = useRef<MouseEvent>(undefined)
  return {
    begin: (event: MouseEvent) => {
      first.current = event
    },
    watch: (event: MouseEvent) => {
      const tap = first.current
      first.current = undefined
      if (!tap || !isSecondTap(tap, event)) return
      event.stopPropagation()
      // A double click also selects the word under the pointer.
      getSelection()?.removeAllRanges()
      onDoubleTap()
    },
  }
}
