/** Window events by which any feature reaches the frame. */

export type OpenOverlayRequest = { id: string; params?: Record<string, unknown> }
export type BadgeActionEvent = { actionId: string }

/** Asks the frame to open a screen. */
export const openOverlay = (id: string, params?: Record<string, unknown>) =>
  dispatchEvent(new CustomEvent<OpenOverlayRequest>('solvane_open_overlay', { detail: { id, params } }))

/** Asks the frame for the page of the settings, where the AI models have their keys. */
export const openSettings = () => openOverlay('settings')

/** Reports an action that may earn a badge. */
export const reportBadgeAction = (actionId: string) =>
  dispatchEvent(new CustomEvent<BadgeActionEvent>('solvane_badge_action', { detail: { actionId } }))

/** Listens to a window event whose detail comes from anywhere. */
export function onWindowEvent(name: string, handle: (detail: unknown) => void) {
  const listener = (event: Event) => handle((event as CustomEvent).detail)
  addEventListener(name, listener)
  return () => removeEventListener(name, listener)
}
