import { Activity, useState } from 'react'
import { Tabs } from '@/ui/fields'
import { PageFrame } from '@/ui/PageFrame'
import { MoodHistory } from './MoodHistory'
import { TodayMood } from './TodayMood'

const TABS = [
  { id: 'today', label: '当日心情' },
  { id: 'history', label: '心情记录' },
] as const

type MoodDiaryScreenProps = {
  onBack: () => void
  initialTab?: (typeof TABS)[number]['id']
  /** Scrolls to the statistics of the month. */
  focus?: 'ai_summary'
}

export function MoodDiaryScreen({ onBack, initialTab = 'today', focus }: MoodDiaryScreenProps) {
  const [tab, setTab] = useState(focus ? 'history' : initialTab)
  return (
    <PageFrame title="心情日记" onBack={onBack}>
      <Tabs label="内容" value={tab} tabs={TABS} onChange={setTab} />
      <Activity mode={tab === 'today' ? 'visible' : 'hidden'}>
        <TodayMood />
      </Activity>
      <Activity mode={tab === 'history' ? 'visible' : 'hidden'}>
        <MoodHistory scrollsToStats={focus !== undefined} onRecord={() => setTab('today')} />
      </Activity>
    </PageFrame>
  )
}
