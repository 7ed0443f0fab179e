const DOUBLE_TAP_MS = 350
const DOUBLE_TAP_PX = 30

type Place = Pick<MouseEvent, 'clientX' | 'clientY'>
type Tap = Place & Pick<MouseEvent, 'timeStamp'>

const isNear = (first: Place, { clientX, clientY }: Place) =>
  Math.hypot(clientX - first.clientX, clientY - first.clientY) <= DOUBLE_TAP_PX

/** Whether two taps are close enough in time and position to be a double tap. */
export const isSecondTap = (first: Tap, second: Tap) =>
  second.timeStamp - first.timeStamp <= DOUBLE_TAP_MS && isNear(first, second)

let lastTap: MouseEvent | undefined
const noteTap = (event: Event) => {
  lastTap = event as MouseEvent
}
// In the capture phase, so before the click handlers that call `ignoreSecondTap`.
globalThis.addEventListener?.('click', noteTap, { capture: true })

/** The events of one tap, in their order. */
const TAP_EVENTS = ['pointerdown', 'touchstart', 'pointerup', 'touchend', 'mousedown', 'mouseup', 'click'] as const

const getPlace = (event: Event): Place => (event as TouchEvent).changedTouches?.[0] ?? (event as MouseEvent)

/**
 * Call this when a tap changes what is under the finger: until `end`, a second tap at the same position was meant for
 * the previous content, and is not passed on to anything inside `within`.
 */
export function ignoreSecondTap(within: EventTarget = window, end = performance.now() + DOUBLE_TAP_MS) {
  const first = lastTap
  if (!first) return
  // Used once: the next call may have another cause, such as Escape, and then there is no second tap to ignore.
  lastTap = undefined
  const ignore = (event: Event) => {
    // A click by the keyboard has no position, and is always intended.
    const isByKeyboard = event.type === 'click' && (event as MouseEvent).detail === 0
    if (isByKeyboard || event.timeStamp > end) return
    if (!isNear(first, getPlace(event))) {
      // A tap elsewhere ends the double tap.
      stop()
      return
    }
    // Touches may still scroll.
    if (!event.type.startsWith('touch')) event.preventDefault()
    event.stopPropagation()
  }
  const stop = () => {
    for (const type of TAP_EVENTS) within.removeEventListener(type, ignore, { capture: true })
  }
  for (const type of TAP_EVENTS) within.addEventListener(type, ignore, { capture: true })
  setTimeout(stop, DOUBLE_TAP_MS)
}

/** For pages that users tap through quickly, such as tests: the time counts from the first tap, not from this call. */
export function ignoreRestOfDoubleTap() {
  if (lastTap) ignoreSecondTap(window, lastTap.timeStamp + DOUBLE_TAP_MS)
}
