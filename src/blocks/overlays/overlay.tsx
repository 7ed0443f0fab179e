import type { ComponentType, ReactNode } from 'react'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { lazyPart } from '@/ui/lazyPart'
import type { DayEvent } from '@/utils/calendar/dayEvents'
import { UpcomingScreen } from './UpcomingScreen'

/** What the frame offers to a screen that it opens. */
export type OverlayHost = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  useAIInterpretation: boolean
  selectedAIModelId: string
  /** The back action of this row, as the phone's back key does it too. */
  onBack: () => void
  /** What the opener handed over; a screen gets it once. */
  params: Record<string, unknown>
  /** Opens another screen on top, with parameters for it. */
  open: (id: string, params?: Record<string, unknown>) => void
  /** Ends a test: changes the profile by its result, then opens the result page. */
  finishTest: (change: (profile: UserProfile) => UserProfile, resultId?: string) => void
  /** What the cards of the home tab chose just before they opened a screen. */
  regimenPlanId?: string
  dayEvent?: DayEvent
}

/** `home` closes every overlay; `pop` returns to the one below; an id opens that screen. */
export type BackStep = 'home' | 'pop' | { open: string }

export type OverlayRow = {
  render: (host: OverlayHost) => ReactNode
  back: BackStep | ((profile: UserProfile) => BackStep)
  /** The screen scrolls itself in an area of fixed height. */
  fullHeight: boolean
}
export type OverlayTable = Record<string, OverlayRow>

type RowOptions = { back?: OverlayRow['back']; fullHeight?: boolean }

/**
 * One row of an area's table: how to load the screen, and which properties it gets. A property that the screen needs
 * and the row lacks does not compile. Nothing is drawn while `props` answers null.
 */
export function overlay<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  props: (host: OverlayHost) => Props | null,
  { back = 'home', fullHeight = false }: RowOptions = {},
): OverlayRow {
  const Screen = lazyPart(load)
  const render = (host: OverlayHost) => {
    const given = props(host)
    return given && <Screen {...given} />
  }
  return { render, back, fullHeight }
}

/** A feature that has a place in the menus and no screen yet. */
export const upcoming = (title: string, { back = 'home', fullHeight = false }: RowOptions = {}): OverlayRow => ({
  render: ({ onBack }) => <UpcomingScreen title={title} onBack={onBack} />,
  back,
  fullHeight,
})
