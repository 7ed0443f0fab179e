import type { ComponentType, ReactNode } from 'react'
import { type GenericSchema, safeParse } from 'valibot'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import type { OpenOverlay } from '@/services/windowEvents'
import { lazyPart } from '@/ui/lazyPart'
import type { DayEvent } from '@/utils/calendar/dayEvents'

/** What the frame offers to a screen that it opens. */
export type OverlayHost<Params = unknown> = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  useAIInterpretation: boolean
  selectedAIModelId: string
  /** The back action of this row, as the phone's back key does it too. */
  onBack: () => void
  /** What the opener handed over. */
  params: Params
  /** Opens another screen on top, with parameters for it. */
  open: OpenOverlay
  /** Closes all screens and shows the home tab. */
  goHome: () => void
  /** Ends a test: changes the profile by its result, then opens the result page. */
  finishTest: (change: (profile: UserProfile) => UserProfile, resultId?: string) => void
  /** What the cards of the home tab chose just before they opened a screen. */
  regimenPlanId?: string
  dayEvent?: DayEvent
}

/** `home` closes every overlay; `pop` returns to the one below; `open` leads to that screen. */
export type BackStep = 'home' | 'pop' | { open: string }

export type OverlayRow<Params = unknown> = {
  render: (host: OverlayHost) => ReactNode
  back: BackStep | ((profile: UserProfile) => BackStep)
  /** The screen scrolls itself in an area of fixed height. */
  fullHeight: boolean
  /** What anybody may ask for by an event: the parameters when they can be used, nothing when the screen can't open. */
  readParams: (given: unknown) => { params: Params } | undefined
}
export type OverlayTable = Record<string, OverlayRow>

type RowOptions<Params> = {
  back?: OverlayRow['back']
  fullHeight?: boolean
  /** The parameters that the screen takes; without a schema it takes none. */
  params?: GenericSchema<unknown, Params>
}

/**
 * One row of an area's table: how to load the screen, and which properties it gets. A property that the screen needs
 * and the row lacks does not compile. Nothing is drawn while `props` answers null.
 */
export function overlay<Props extends object, Params = undefined>(
  load: () => Promise<ComponentType<Props>>,
  props: (host: OverlayHost<Params>) => NoInfer<Props> | null,
  { back = 'home', fullHeight = false, params }: RowOptions<Params> = {},
): OverlayRow<Params> {
  const Screen = lazyPart(load)
  return {
    render: (host) => {
      const given = props(host as OverlayHost<Params>)
      return given && <Screen {...given} />
    },
    back,
    fullHeight,
    readParams: (given) => {
      if (!params) return { params: undefined as Params }
      // Parameters that can't be read are no reason not to open a screen that needs none.
      const result = [given, {}].map((value) => safeParse(params, value)).find(({ success }) => success)
      return result && { params: result.output as Params }
    },
  }
}

/** What the screen of a test gets, to hand its result over once. */
export type QuestionnaireProps<Result> = {
  onBack: () => void
  /** The person is still here to see the result. */
  onComplete: (result: Result) => void
  /** They left while it was being worked out. */
  onLeave: (result: Result) => void
}

/** The `props` of a test whose result belongs to the profile, and shows on a page of its own to whoever stayed. */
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

/** The same screen under a second id, for who opens it from another page: back leads there. */
export const asPage = <Params,>(row: OverlayRow<Params>): OverlayRow<Params> => ({ ...row, back: 'pop' })
