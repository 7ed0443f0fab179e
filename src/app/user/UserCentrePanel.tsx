import { useEffect, useEffectEvent, useState } from 'react'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { resolveChartLongitude, withSolarTime } from '@/services/profile/birthFacts'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import type { OpenOverlay } from '@/services/windowEvents'
import { Tabs } from '@/ui/fields'
import { BadgeWall } from './badges/BadgeWall'
import { NameScoreConfigs } from './configs/NameScoreConfigs'
import { FactsGrid } from './info/FactsGrid'
import { PlaceRows } from './info/PlaceRows'
import { ProfileBannerCard } from './info/ProfileBannerCard'
import { ShortcutEditor } from './shortcuts/ShortcutEditor'

const TABS = [
  { id: 'INFO', label: '用户信息' },
  { id: 'CONFIG', label: '配置管理' },
  { id: 'QUICK_ACTIONS', label: '功能排序' },
  { id: 'BADGES', label: '我的勋章' },
] as const
type TabId = (typeof TABS)[number]['id']

type UserCentrePanelProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  onOpenOverlay: OpenOverlay
  onOpenBodyMetricsEditor?: () => void
}

/** The user's profile in four tabs: facts, name scores, shortcuts and badges. */
export function UserCentrePanel({
  profile,
  onUpdateProfile,
  onOpenOverlay,
  onOpenBodyMetricsEditor,
}: UserCentrePanelProps) {
  const [tab, setTab] = useState<TabId>('INFO')
  useSolarTimeUpdates(profile, onUpdateProfile)
  return (
    <>
      <Tabs label="用户面板" value={tab} tabs={TABS} onChange={setTab} />
      {tab === 'INFO' && (
        <>
          <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="自己的信息" />
          <ProfileBannerCard profile={profile} onUpdateProfile={onUpdateProfile} />
          <FactsGrid
            profile={profile}
            onUpdateProfile={onUpdateProfile}
            onOpenOverlay={onOpenOverlay}
            onOpenBodyMetricsEditor={onOpenBodyMetricsEditor}
          />
          <PlaceRows profile={profile} onUpdateProfile={onUpdateProfile} />
        </>
      )}
      {tab === 'CONFIG' && <NameScoreConfigs profile={profile} onUpdateProfile={onUpdateProfile} />}
      {tab === 'QUICK_ACTIONS' && <ShortcutEditor profile={profile} onUpdateProfile={onUpdateProfile} />}
      {tab === 'BADGES' && <BadgeWall profile={profile} onUpdateProfile={onUpdateProfile} />}
    </>
  )
}

/**
 * Keeps the true solar time of birth up to date in the profile, which users can download and copy as JSON. Also runs
 * when the panel opens: restoring a profile from JSON changes only the fields that it contains.
 */
function useSolarTimeUpdates(profile: UserProfile, onUpdateProfile: UpdateProfile) {
  const { birthday, birthTime } = profile
  const updateSolarTime = useEffectEvent(() => onUpdateProfile(withSolarTime))
  // biome-ignore lint/correctness/useExhaustiveDependencies: the solar time depends on these three values.
  useEffect(() => updateSolarTime(), [birthday, birthTime, resolveChartLongitude(profile)])
}
