import { useState } from 'react'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { Tabs } from '@/ui/fields'
import { PageFooter, PageFrame } from '@/ui/PageFrame'
import { WithBirth } from '../WithBirth'
import { BirthChart } from './BirthChart'
import { YearlyChart } from './YearlyChart'

const TABS = [
  { id: 'birth', label: '生辰' },
  { id: 'flow', label: '流盘' },
] as const

const FOOTERS = {
  birth: '命盘数据基于用户提供生辰推演',
  flow: '流盘数据基于当前时空节点结合命局排演',
}

type BaziChartScreenProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

export function BaziChartScreen({ profile, onUpdateProfile, onBack }: BaziChartScreenProps) {
  const [tab, setTab] = useState<keyof typeof FOOTERS>('birth')
  return (
    <PageFrame title="八字命盘" subtitle="子平真诠 · 乾坤蓝图" onBack={onBack} fill>
      <WithBirth profile={profile} onUpdateProfile={onUpdateProfile} subject="八字命盘">
        {({ details }) => (
          <>
            <Tabs label="八字命盘" value={tab} tabs={TABS} onChange={setTab} />
            {tab === 'birth' ? <BirthChart profile={profile} pillars={details} /> : <YearlyChart profile={profile} />}
            <PageFooter lines={[FOOTERS[tab]]} />
          </>
        )}
      </WithBirth>
    </PageFrame>
  )
}
