import { Check, type LucideIcon, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import type { OpenOverlay } from '@/services/windowEvents'
import { bringIntoView } from '@/ui/bringIntoView'
import { Tabs } from '@/ui/fields'
import { lazyPart } from '@/ui/lazyPart'
import { SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { type Tint, tintStyle } from '@/ui/tint'
import { ExportAccountsSheet } from './ExportAccountsSheet'
import { ProfileCard } from './ProfileCard'
import { RestoreDialog } from './RestoreDialog'
import { StorageCard } from './StorageCard'
import { type BackupStatus, useBackup } from './useBackup'
import { useRestore } from './useRestore'

const KnowledgeBaseManager = lazyPart(
  async () => (await import('@/features/agents/knowledge/KnowledgeBaseManager')).KnowledgeBaseManager,
)
const SavedContentScreen = lazyPart(
  async () => (await import('@/features/agents/saved/SavedContentScreen')).SavedContentScreen,
)
const AgentManager = lazyPart(async () => (await import('@/features/agents/manager/AgentManager')).AgentManager)

const TABS = [
  { id: 'data', label: '基础数据' },
  { id: 'knowledge', label: '知识库' },
  { id: 'saved', label: '已收藏' },
  { id: 'agents', label: 'AI 助手' },
] as const
type TabId = (typeof TABS)[number]['id']

type DataCentrePanelProps = {
  profile?: UserProfile
  onUpdateProfile?: UpdateProfile
  onNavigate: OpenOverlay
  initialTab?: string
}

/** Exports, imports and clears all data. Further tabs show the knowledge bases, saved texts and agents. */
export function DataCentrePanel({ profile, onUpdateProfile, onNavigate, initialTab }: DataCentrePanelProps) {
  const [tab, setTab] = useState<TabId>(TABS.find(({ id }) => id === initialTab)?.id ?? 'data')
  const backup = useBackup()
  const restore = useRestore(profile && onUpdateProfile)
  return (
    <section>
      <SectionHead title="数据中心" />
      <p className="-mt-2 mb-4 text-small text-soft">常规数据管理、收藏、知识库与智能体统一入口。</p>
      <Tabs label="数据中心" value={tab} tabs={TABS} onChange={setTab} />
      {/* With a key, so that each new message is a new element, and scrolls into view. */}
      {backup.status?.type === 'error' && <Banner key={backup.status.message} {...backup.status} />}
      {/* Always in the page, as some screen readers don't notice a new live region. */}
      <div role="status">
        {backup.status && backup.status.type !== 'error' && <Banner key={backup.status.message} {...backup.status} />}
        {restore.notice && <Banner type="success" message={restore.notice} />}
      </div>
      {tab === 'data' && (
        <>
          <StorageCard
            usage={backup.usage}
            busy={backup.busy}
            onExport={backup.exportData}
            onImport={backup.importData}
            onClear={backup.clearData}
          />
          <ProfileCard profile={profile} onUpdateProfile={onUpdateProfile} onRestore={restore.open} />
        </>
      )}
      {tab === 'knowledge' && <KnowledgeBaseManager />}
      {tab === 'saved' && <SavedContentScreen />}
      {tab === 'agents' && <AgentManager onChat={(agentId) => onNavigate('agent_chat', { agentId })} />}
      {backup.exportSheet && <ExportAccountsSheet {...backup.exportSheet} />}
      {restore.dialog && <RestoreDialog {...restore.dialog} />}
    </section>
  )
}

const TONES: Record<BackupStatus['type'], { tint: Tint; icon?: LucideIcon }> = {
  success: { tint: 'jade', icon: Check },
  error: { tint: 'cinnabar', icon: TriangleAlert },
  loading: { tint: 'azure' },
}

/** Scrolls into view when it appears, as the buttons that it refers to are further down. */
function Banner({ type, message }: BackupStatus) {
  const { tint, icon: Icon } = TONES[type]
  return (
    <Panel
      as="p"
      kind="tint"
      ref={bringIntoView}
      role={type === 'error' ? 'alert' : undefined}
      className="mt-4 flex scroll-mt-6 items-center gap-3 py-3 text-small"
      style={tintStyle(tint)}
    >
      {Icon ? <Icon size={18} className="text-(--tint)" /> : <i className="spinner" />}
      {message}
    </Panel>
  )
}
