import { useState } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import { Button } from '@/ui/buttons'
import { Tabs } from '@/ui/fields'
import { PageFrame } from '@/ui/PageFrame'
import { DailyMenu } from './DailyMenu'
import { DishLibrary, WHOLE_LIBRARY } from './DishLibrary'

const TABS = [
  { id: 'recommend', label: '每日推荐' },
  { id: 'encyclopedia', label: '家常菜大全' },
] as const
type TabId = (typeof TABS)[number]['id']

type HomeCookingScreenProps = { profile: UserProfile; onBack: () => void; onOpenHealthyDiet: () => void }

export function HomeCookingScreen({ profile, onBack, onOpenHealthyDiet }: HomeCookingScreenProps) {
  const [tab, setTab] = useState<TabId>('recommend')
  // Kept here, as the two tabs unmount when the user switches between them.
  const [diners, setDiners] = useState(2)
  const [filter, setFilter] = useState(WHOLE_LIBRARY)
  return (
    <PageFrame
      title="美味家常"
      subtitle="DAILY DELICIOUS COOKING"
      onBack={onBack}
      actions={
        <Button kind="link" onClick={onOpenHealthyDiet}>
          健康饮食
        </Button>
      }
    >
      <Tabs label="美味家常" value={tab} tabs={TABS} onChange={setTab} />
      {tab === 'recommend' ? (
        <DailyMenu diners={diners} onChange={setDiners} bodyType={profile.bodyType} />
      ) : (
        <DishLibrary filter={filter} onFilter={setFilter} />
      )}
    </PageFrame>
  )
}
