import type { ComponentType, ReactNode } from 'react'
import { type GenericSchema, safeParse } from 'valibot'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import type { OpenOverlay } from '@/services/windowEvents'
import { lazyPart } from '@/ui/lazyPart'
import type { DayEvent } from '@/utils/calendar/dayEvents'

/** Data and actions that `app/` provides for the screens. */
export type OverlayHost<Params = unknown> = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  useAIInterpretation: boolean
  selectedAIModelId: string
  /** Does the same as the phone's back key: the `back` step of this row. */
  onBack: () => void
  /** The parameters with which the screen was opened. */
  params: Params
  /** Opens another screen on top, optionally with parameters. */
  open: OpenOverlay
  /** Closes all screens and shows the home tab. */
  goHome: () => void
  /** Finishes a test: saves its result in the profile, then opens the result page. */
  finishTest: (change: (profile: UserProfile) => UserProfile, resultId?: string) => void
  /** Set by the cards of the home tab when they open a screen. */
  regimenPlanId?: string
  dayEvent?: DayEvent
}

/** `home` closes all screens; `pop` returns to the one below; `open` opens the named one. */
export type BackStep = 'home' | 'pop' | { open: string }

export type OverlayRow<Params = unknown> = {
  render: (host: OverlayHost) => ReactNode
  back: BackStep | ((profile: UserProfile) => BackStep)
  /** Whether the screen has a fixed height and scrolls its own content. */
  fullHeight: boolean
  /** Validates the parameters, which come from window events. `undefined` if the screen can't open with them. */
  readParams: (value: unknown) => { params: Params } | undefined
}
export type OverlayTable = Record<string, OverlayRow>

type RowOptions<Params> = {
  back?: OverlayRow['back']
  fullHeight?: boolean
  /** The schema of the screen's parameters, if it has any. */
  params?: GenericSchema<unknown, Params>
}

/**
 * Creates a row of an area's table: how to load the screen, and which props it gets. A missing prop doesn't compile.
 * If `props` returns `null`, the page says that there is nothing to show.
 */
export function overlay<Props extends object, Params = undefined>(
  load: () => Promise<ComponentType<Props>>,
  props: (host: OverlayHost<Params>) => NoInfer<Props> | null,
  { back = 'home', fullHeight = false, params }: RowOptions<Params> = {},
): OverlayRow<Params> {
  const Screen = lazyPart(load)
  return {
    render: (host) => {
      const screenProps = props(host as OverlayHost<Params>)
      return screenProps && <Screen {...screenProps} />
    },
    back,
    fullHeight,
    readParams: (value) => {
      if (!params) return { params: undefined as Params }
      const given = safeParse(params, value)
      // If the parameters are invalid, a screen whose parameters are all optional opens without them.
      const result = given.success ? given : safeParse(params, {})
      return result.success ? { params: result.output } : undefined
    },
  }
}

/** `props` for a screen that shows the profile and can change it, and needs nothing else. */
export const profileProps = ({
  profile,
  onUpdateProfile,
  onBack,
}: Pick<OverlayHost, 'profile' | 'onUpdateProfile' | 'onBack'>) => ({ profile, onUpdateProfile, onBack })

/** Props of a psychological or health test, which calls either `onComplete` or `onLeave`, and only once. */
export type QuestionnaireProps<Result> = {
  onBack: () => void
  /** Called if the user has waited for the result. */
  onComplete: (result: Result) => void
  /** Called if the user left while the result was being prepared. */
  onLeave: (result: Result) => void
}

/** `props` for a test whose result is saved in the profile. Opens the result page, unless the user has left. */
export const resultInProfile =
  <Result,>(save: (result: Result) => (profile: UserProfile) => UserProfile, resultId: string) =>
  ({
    onBack,
    onUpdateProfile,
    finishTest,
  }: Pick<OverlayHost, 'onBack' | 'onUpdateProfile' | 'finishTest'>): QuestionnaireProps<Result> => ({
    onBack,
    onComplete: (result) => finishTest(save(result), resultId),
    onLeave: (result) => onUpdateProfile(save(result)),
  })

/** The same screen under a second id, to be opened from another page: back returns to that page. */
export const asPage = <Params,>(row: OverlayRow<Params>): OverlayRow<Params> => ({ ...row, back: 'pop' })
