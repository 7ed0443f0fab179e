const DOUBLE_TAP_MS = 350
const DOUBLE_TAP_PX = 30

type Place = Pick<MouseEvent, 'clientX' | 'clientY'>
type Tap = Place & Pick<MouseEvent, 'timeStamp'>

const isNear = (first: Place, { clientX, clientY }: Place) =>
  Math.hypot(clientX - first.clientX, clientY - first.clientY) <= DOUBLE_TAP_PX

/** Whether a tap came so soon after another, and so near it, that both are one double tap. */
export const isSecondTap = (first: Tap, second: Tap) =>
  second.timeStamp - first.timeStamp <= DOUBLE_TAP_MS && isNear(first, second)

let lastTap: MouseEvent | undefined
const noteTap = (event: Event) => {
  lastTap = event as MouseEvent
}
globalThis.addEventListener?.('click', noteTap, { capture: true })

/** All that a tap sets off, in its order. */
const PARTS_OF_TAP = ['pointerdown', 'touchstart', 'pointerup', 'touchend', 'mousedown', 'mouseup', 'click'] as const

const placeOf = (event: Event): Place => (event as TouchEvent).changedTouches?.[0] ?? (event as MouseEvent)

/**
 * Called when something else comes to lie under the finger: for a moment, a second tap at the same place was meant for
 * what was there before, and must not reach what is `within` reach now.
 */
export function ignoreSecondTap(within: EventTarget = window, end = performance.now() + DOUBLE_TAP_MS) {
  const first = lastTap
  if (!first) return
  // What comes next without a tap of its own, such as Escape, has no second tap.
  lastTap = undefined
  const ignore = (event: Event) => {
    // A click by a key has no place, and is meant.
    const byKey = event.type === 'click' && (event as MouseEvent).detail === 0
    if (byKey || event.timeStamp > end) return
    // After a tap elsewhere the next one is a first tap again.
    if (!isNear(first, placeOf(event))) return stop()
    // The touch itself may still scroll.
    if (!event.type.startsWith('touch')) event.preventDefault()
    event.stopPropagation()
  }
  const stop = () => {
    for (const type of PARTS_OF_TAP) within.removeEventListener(type, ignore, { capture: true })
  }
  for (const type of PARTS_OF_TAP) within.addEventListener(type, ignore, { capture: true })
  setTimeout(stop, DOUBLE_TAP_MS)
}

/** The same where people tap on quickly, as in a test: the moment runs from their tap, however late the page turned. */
export const ignoreRestOfDoubleTap = () => lastTap && ignoreSecondTap(window, lastTap.timeStamp + DOUBLE_TAP_MS)
