const DOUBLE_TAP_MS = 350
const DOUBLE_TAP_PX = 30

type Tap = Pick<MouseEvent, 'timeStamp' | 'clientX' | 'clientY'>

/** Whether a tap came so soon after another, and so near it, that both are one double tap. */
export const isSecondTap = (first: Tap, { timeStamp, clientX, clientY }: Tap) =>
  timeStamp - first.timeStamp <= DOUBLE_TAP_MS &&
  Math.hypot(clientX - first.clientX, clientY - first.clientY) <= DOUBLE_TAP_PX

let lastTap: MouseEvent | undefined
const noteTap = (event: Event) => {
  lastTap = event as MouseEvent
}
globalThis.addEventListener?.('click', noteTap, { capture: true })

/**
 * Called when something else comes to lie under the finger: the second tap of a double tap was meant for what was
 * there before, and must not press what is `within` reach now.
 */
export function ignoreSecondTap(within: EventTarget = window) {
  const first = lastTap
  if (!first) return
  // What comes next without a tap of its own, such as Escape, has no second tap.
  lastTap = undefined
  const ignore = (event: Event) => {
    const tap = event as MouseEvent
    if (tap.detail === 0 || !isSecondTap(first, tap)) return
    event.preventDefault()
    event.stopPropagation()
  }
  within.addEventListener('click', ignore, { capture: true })
  setTimeout(() => within.removeEventListener('click', ignore, { capture: true }), DOUBLE_TAP_MS)
}
