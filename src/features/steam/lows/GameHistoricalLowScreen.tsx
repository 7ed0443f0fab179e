import { useLayoutEffect, useState } from 'react'
import { Tabs } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { PageFrame } from '@/ui/PageFrame'
import { DiscountStatistics } from './DiscountStatistics'
import { PublisherGames } from './PublisherGames'
import { PublisherManagement } from './PublisherManagement'
import { TrackerManagement } from './TrackerManagement'
import { findSelectedPublisher, gamePublishers, initTracker, selectedPublisherId } from './trackerStore'

type Tab = 'list' | 'stats' | 'manage'

const TABS: readonly { id: Tab; label: string }[] = [
  { id: 'list', label: '数据表' },
  { id: 'stats', label: '折扣统计' },
  { id: 'manage', label: '管理' },
]

/** The lowest prices of games and their dates, which the user enters or imports. */
export function GameHistoricalLowScreen({ onBack }: { onBack: () => void }) {
  const [tab, setTab] = useState<Tab>('list')
  const [analysedId, setAnalysedId] = useState<string>()
  // Before the first paint, which would otherwise show no publishers.
  useLayoutEffect(initTracker, [])
  const publishers = useStored(gamePublishers)
  const current = findSelectedPublisher(publishers, useStored(selectedPublisherId))
  const choose = (next: Tab) => {
    // The statistics begin with the publisher that is selected in the table.
    if (next === 'stats') setAnalysedId(current?.id)
    setTab(next)
  }
  return (
    <PageFrame title="游戏史低记录" subtitle="Historical Low Tracker" onBack={onBack}>
      <div className="mt-3">
        <Tabs label="史低记录" value={tab} tabs={TABS} onChange={choose} />
      </div>
      {/* Hidden instead of unmounted, so that each tab keeps its input and open sections. */}
      <div hidden={tab !== 'list'}>
        <PublisherManagement publishers={publishers} current={current} />
        <PublisherGames publishers={publishers} current={current} />
      </div>
      <div hidden={tab !== 'stats'}>
        <DiscountStatistics
          publishers={publishers}
          analysed={publishers.find(({ id }) => id === analysedId) ?? current}
          onAnalyse={setAnalysedId}
        />
      </div>
      <div hidden={tab !== 'manage'}>
        <TrackerManagement />
      </div>
    </PageFrame>
  )
}
