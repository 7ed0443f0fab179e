import { BookOpen, Clock, Plus } from 'lucide-react'
import { Activity, useState } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import { Button, IconButton } from '@/ui/buttons'
import { Tabs } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { PageFrame } from '@/ui/PageFrame'
import { GoalsTab } from './GoalsTab'
import { ReflectScreen } from './ReflectScreen'
import { reviewRequest } from './reviewRequest'
import { SaveReviewButton } from './SaveReviewButton'
import { useReviewDay } from './useReviewDay'

const TABS = [
  { id: 'goals', label: 'Goals' },
  { id: 'reflect', label: 'Reflect' },
] as const

type GoalsScreenProps = {
  profile: UserProfile
  onBack: () => void
  onOpenTimeAware: () => void
  onOpenDiary: () => void
}

export function GoalsScreen({ profile, onBack, onOpenTimeAware, onOpenDiary }: GoalsScreenProps) {
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('goals')
  const [dateKey, setDateKey] = useReviewDay(tab === 'reflect')
  const [isAdding, setIsAdding] = useState(false)
  // Shows the day that was selected in the diary list, but not one from before this screen opened.
  const request = useStored(reviewRequest)
  const [shownRequest, setShownRequest] = useState(request)
  if (request && request !== shownRequest) {
    setShownRequest(request)
    setTab('reflect')
    setDateKey(request.dateKey)
  }
  return (
    <PageFrame
      title="目标"
      subtitle="Goals"
      onBack={onBack}
      actions={
        <>
          {tab === 'goals' ? (
            <Button small icon={Plus} onClick={() => setIsAdding(true)}>
              新建
            </Button>
          ) : (
            <SaveReviewButton dateKey={dateKey} />
          )}
          <IconButton icon={Clock} label="时间感知" title="时间感知" onClick={onOpenTimeAware} />
          <IconButton icon={BookOpen} label="复盘日记" title="复盘日记" onClick={onOpenDiary} />
        </>
      }
    >
      <div className="pt-2">
        <Tabs label="目标与复盘" value={tab} tabs={TABS} onChange={setTab} />
      </div>
      {/* Keeps the selected period and the open goal. The other tab needs no `Activity`, as its review is stored. */}
      <Activity mode={tab === 'goals' ? 'visible' : 'hidden'}>
        <GoalsTab isAdding={isAdding} onAddingChange={setIsAdding} />
      </Activity>
      {tab === 'reflect' && <ReflectScreen profile={profile} dateKey={dateKey} onDateKeyChange={setDateKey} />}
    </PageFrame>
  )
}
