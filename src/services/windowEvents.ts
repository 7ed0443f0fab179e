/** Window events by which any feature reaches the frame. */

/**
 * The screens that can be opened, each with the parameters that its opener hands over. Every area adds its own table
 * here, so that a misspelt id or a missing parameter does not compile.
 */
// biome-ignore lint/suspicious/noEmptyInterface: the areas fill it.
export interface OverlayRegistry {}

export type OverlayId = keyof OverlayRegistry & string
type ParamsOf<Id extends OverlayId> = OverlayRegistry[Id] extends { readParams: (given: unknown) => infer Read }
  ? NonNullable<Read>['params' & keyof NonNullable<Read>]
  : never
type GivenParams<Params> = undefined extends Params ? [] : object extends Params ? [params?: Params] : [params: Params]

/** Opens a screen by its id, with the parameters that it takes. */
export type OpenOverlay = <Id extends OverlayId>(id: Id, ...params: GivenParams<ParamsOf<Id>>) => void

export type BadgeActionEvent = { actionId: string }

/** Asks the frame to open a screen. */
export const openOverlay: OpenOverlay = (id, ...[params]) => requestOverlay(id, params)

/** Asks the frame for the page of the settings, where the AI models have their keys. */
export const openSettings = () => requestOverlay('settings')

const requestOverlay = (id: string, params?: unknown) =>
  dispatchEvent(new CustomEvent('solvane_open_overlay', { detail: { id, params } }))

/** Reports an action that may earn a badge. */
export const reportBadgeAction = (actionId: string) =>
  dispatchEvent(new CustomEvent<BadgeActionEvent>('solvane_badge_action', { detail: { actionId } }))

/** Listens to a window event whose detail comes from anywhere. */
export function onWindowEvent(name: string, handle: (detail: unknown) => void) {
  const listener = (event: Event) => handle((event as CustomEvent).detail)
  addEventListener(name, listener)
  return () => removeEventListener(name, listener)
}
