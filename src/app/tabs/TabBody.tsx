import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { type Settings, writeSetting } from '@/services/settings'
import type { OpenOverlay } from '@/services/windowEvents'
import { lazyPart } from '@/ui/lazyPart'
import { HomeTab } from '../home/HomeTab'
import type { Navigation, NavigationAction } from '../navigation/navigation'
import { ScreenBoundary } from '../navigation/ScreenBoundary'
import type { SettingSetters } from '../user/settings/SystemSettingsPanel'

const HealthDashboardScreen = lazyPart(
  async () => (await import('@/features/health/dashboard/HealthDashboardScreen')).HealthDashboardScreen,
)
const GamesHubScreen = lazyPart(async () => (await import('@/games/board/GamesHubScreen')).GamesHubScreen)
const HealingHubScreen = lazyPart(async () => (await import('@/features/healing/HealingHubScreen')).HealingHubScreen)

const PersonalCentreScreen = lazyPart(async () => (await import('../user/PersonalCentreScreen')).PersonalCentreScreen)

const createSetter =
  <Name extends keyof Settings>(name: Name) =>
  (value: Settings[Name]) =>
    void writeSetting(name, value)

const SETTERS: SettingSetters = {
  setUseAIInterpretation: createSetter('useAIInterpretation'),
  setSelectedAIModelId: createSetter('selectedAIModelId'),
  setDebugEnabled: createSetter('debugEnabled'),
  setHomeTimeAwareEnabled: createSetter('homeTimeAwareEnabled'),
  setHomeBiorhythmEnabled: createSetter('homeBiorhythmEnabled'),
  setAutoUpdateEnabled: createSetter('autoUpdateEnabled'),
}

type TabBodyProps = {
  state: Navigation
  dispatch: (action: NavigationAction) => void
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  settings: Settings
  navigateToFeature: (id: string) => void
  onOpenOverlay: OpenOverlay
}

export const TabBody = (props: TabBodyProps) => (
  <ScreenBoundary backLabel="回到首页" onBack={() => props.dispatch({ type: 'home' })}>
    <ActiveTab {...props} />
  </ScreenBoundary>
)

function ActiveTab({
  state,
  dispatch,
  profile,
  onUpdateProfile,
  settings,
  navigateToFeature,
  onOpenOverlay: open,
}: TabBodyProps) {
  switch (state.tab) {
    case 'HOME':
      return (
        <HomeTab
          profile={profile}
          onUpdateProfile={onUpdateProfile}
          settings={settings}
          navigateToFeature={navigateToFeature}
          onOpenOverlay={open}
          onOpenRegimen={(regimenPlanId) => dispatch({ type: 'openFromHome', id: 'daily_regimen', regimenPlanId })}
          onOpenEvent={(dayEvent) => dispatch({ type: 'openFromHome', id: 'event_detail', dayEvent })}
        />
      )
    case 'HEALTH':
      return <HealthDashboardScreen profile={profile} onUpdateProfile={onUpdateProfile} onOpenOverlay={open} />
    // The games (休闲).
    case 'TRENDS':
      return (
        <GamesHubScreen
          onNavigateToGame={(gameId) => dispatch({ type: 'show', change: { gameId } })}
          onOpenOverlay={open}
        />
      )
    case 'HEALING':
      return <HealingHubScreen profile={profile} onOpenOverlay={open} />
    case 'MORE':
      return (
        <PersonalCentreScreen
          // Reads `initialCategory` only when it mounts, so each request mounts it again.
          key={state.userPage.count}
          {...settings}
          {...SETTERS}
          profile={profile}
          onUpdateProfile={onUpdateProfile}
          initialCategory={state.userPage.value}
          onOpenOverlay={open}
        />
      )
  }
}
