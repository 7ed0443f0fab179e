/** Window events through which all folders can reach `app/`, which they must not import. */

/**
 * All screens by id, with their parameters. Each area adds its table in `overlays.tsx` (declaration merging), so that a
 * wrong id or a missing parameter doesn't compile.
 */
// biome-ignore lint/suspicious/noEmptyInterface: the areas extend it.
export interface OverlayRegistry {}

export type OverlayId = keyof OverlayRegistry & string
/**
 * `readParams` of a screen returns `{ params }`, or `undefined` if they are invalid. The compiler doesn't know that the
 * inferred `Result` has `params`, hence `& keyof`.
 */
type ParamsOf<Id extends OverlayId> = OverlayRegistry[Id] extends { readParams: (params: unknown) => infer Result }
  ? NonNullable<Result>['params' & keyof NonNullable<Result>]
  : never
/** The second argument of `openOverlay`: none, optional or required, depending on the screen's parameters. */
type ParamArguments<Params> = undefined extends Params
  ? []
  : object extends Params
    ? [params?: Params]
    : [params: Params]

export type OpenOverlay = <Id extends OverlayId>(id: Id, ...params: ParamArguments<ParamsOf<Id>>) => void

export type BadgeActionEvent = { actionId: string }

export const openOverlay: OpenOverlay = (id, ...params) => requestOverlay(id, params[0])

/** Opens the settings page, where users also enter their API keys. */
export const openSettings = () => requestOverlay('settings')

function requestOverlay(id: string, params?: unknown) {
  dispatchEvent(new CustomEvent('solvane_open_overlay', { detail: { id, params } }))
}

/** Reports an action that may earn a badge. */
export function reportBadgeAction(actionId: string) {
  dispatchEvent(new CustomEvent<BadgeActionEvent>('solvane_badge_action', { detail: { actionId } }))
}

/** Listens to a custom event until the returned function is called. Validate `detail`: any script can send events. */
export function onWindowEvent(name: string, handle: (detail: unknown) => void) {
  const listener = (event: Event) => handle((event as CustomEvent).detail)
  addEventListener(name, listener)
  return () => removeEventListener(name, listener)
}
