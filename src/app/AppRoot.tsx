import { useLayoutEffect, useReducer, useState } from 'react'
import type { NavigateAction } from '@/features/agents/search/searchIndex'
import { storedProfile, updateProfile } from '@/services/profile/profileStore'
import { storedSettings } from '@/services/settings'
import { useStored } from '@/ui/hooks/useStored'
import { lazyPart } from '@/ui/lazyPart'
import { Notices } from '@/ui/notices'
import { Sky } from '@/ui/Sky'
import { ignoreSecondTap } from '@/ui/secondTap'
import { DebugConsole } from './debug/DebugConsole'
import { Covered } from './navigation/Covered'
import { findFeatureAction, findSearchedPlace } from './navigation/features'
import { getTopId, type LayerChange, navigate, START } from './navigation/navigation'
import type { SharedHost } from './navigation/OverlayArea'
import { useEdgeSwipes } from './navigation/useEdgeSwipes'
import { AppHeader } from './shell/AppHeader'
import { BottomNav, TABS } from './shell/BottomNav'
import { LoadingScreen } from './shell/LoadingScreen'
import { TabBody } from './tabs/TabBody'
import { useBadgeGrants } from './useBadgeGrants'
import { useAgeUpdates, useOpenOverlayRequests, useStartUp, useUpdateCheck, useWeightUpdates } from './useStartUp'

const OverlayArea = lazyPart(async () => (await import('./navigation/OverlayArea')).OverlayArea)
const GameLayer = lazyPart(async () => (await import('./navigation/GameLayer')).GameLayer)
const SideDrawerMenu = lazyPart(async () => (await import('./menu/SideDrawerMenu')).SideDrawerMenu)
const UpdateDialog = lazyPart(async () => (await import('./update/UpdateDialog')).UpdateDialog, {
  opensAutomatically: true,
})
const GlobalSearchOverlay = lazyPart(
  async () => (await import('@/features/agents/search/GlobalSearchOverlay')).GlobalSearchOverlay,
)
const AchievementAnnouncer = lazyPart(
  async () => (await import('@/blocks/achievements/AchievementAnnouncer')).AchievementAnnouncer,
  { opensAutomatically: true },
)

/** The root component: holds the navigation state, and renders the selected tab with all layers above it. */
export function AppRoot() {
  const [loaded, setLoaded] = useState(false)
  const [state, dispatch] = useReducer(navigate, START)
  const profile = useStored(storedProfile)
  const settings = useStored(storedSettings)
  const swipes = useEdgeSwipes(state, dispatch)
  useStartUp()
  useAgeUpdates()
  useWeightUpdates()
  const { update, closeUpdate } = useUpdateCheck(settings.autoUpdateEnabled)
  useOpenOverlayRequests(dispatch)
  useBadgeGrants(getTopId(state))
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when another screen appears under the finger.
  useLayoutEffect(() => ignoreSecondTap(), [state.tab, state.stack.length, state.openings, state.gameId])
  if (!loaded) return <LoadingScreen onLoadComplete={() => setLoaded(true)} />

  const navigateToFeature = (id: string) => {
    const action = findFeatureAction(id)
    if (action) dispatch(action)
  }
  const openSearched = ({ id, params }: NavigateAction) => {
    const action = findSearchedPlace(id)
    dispatch(action.type === 'push' ? { ...action, params } : action)
  }
  const changeLayers = (change: LayerChange) => dispatch({ type: 'show', change })

  const host: SharedHost = {
    profile,
    onUpdateProfile: updateProfile,
    useAIInterpretation: settings.useAIInterpretation,
    selectedAIModelId: settings.selectedAIModelId,
    regimenPlanId: state.regimenPlanId,
    dayEvent: state.dayEvent,
    // A rest parameter, as in `OpenOverlay`: only some screens take parameters.
    open: (id, ...[params]) => dispatch({ type: 'push', id, params }),
    goHome: () => dispatch({ type: 'home' }),
    finishTest: (change, resultId) => {
      updateProfile(change)
      dispatch({ type: 'finishTest', resultId })
    },
  }

  const covered = state.stack.length > 0
  const activeTab = TABS.find(({ tab }) => tab === state.tab)
  return (
    <div className="page h-dvh overflow-hidden" data-tab={activeTab?.accent} {...swipes}>
      <Sky />
      <Covered covered={covered || state.gameId !== undefined}>
        <div className="flex h-full flex-col">
          {!activeTab?.hasOwnHeader && (
            <AppHeader
              profile={profile}
              searchOpen={state.searchOpen}
              onMenuOpen={() => changeLayers({ drawerOpen: true })}
              onSearchOpen={() => changeLayers({ drawerOpen: false, searchOpen: true })}
            />
          )}
          <div key={state.tab} className="above-nav min-h-0 flex-1 overflow-y-auto">
            <TabBody
              state={state}
              dispatch={dispatch}
              profile={profile}
              onUpdateProfile={updateProfile}
              settings={settings}
              navigateToFeature={navigateToFeature}
              onOpenOverlay={host.open}
            />
          </div>
          <BottomNav activeTab={state.tab} setActiveTab={(tab) => dispatch({ type: 'tab', tab })} />
        </div>
      </Covered>
      {state.gameId && (
        <GameLayer
          id={state.gameId}
          host={host}
          visible={!covered}
          onClose={() => changeLayers({ gameId: undefined })}
        />
      )}
      {covered && (
        <OverlayArea
          stack={state.stack}
          host={host}
          onLeaveFor={(id) => dispatch({ type: 'leaveFor', id })}
          onHome={() => dispatch({ type: 'home' })}
          onClose={() => dispatch({ type: 'pop' })}
        />
      )}
      {/* Rendered only while open: a component whose code is still loading covers the page with a spinner. */}
      {state.drawerOpen && (
        <SideDrawerMenu
          isOpen
          onClose={() => changeLayers({ drawerOpen: false })}
          onNavigate={navigateToFeature}
          profile={profile}
          onUpdateProfile={updateProfile}
        />
      )}
      {state.searchOpen && (
        <GlobalSearchOverlay
          open
          profile={profile}
          onClose={() => changeLayers({ searchOpen: false })}
          onNavigate={openSearched}
        />
      )}
      <DebugConsole enabled={settings.debugEnabled} />
      {update && <UpdateDialog info={update} onClose={closeUpdate} />}
      <AchievementAnnouncer />
      <Notices />
    </div>
  )
}
