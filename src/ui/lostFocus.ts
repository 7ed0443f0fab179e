import { afterNextPaint } from './nextPaint'

/**
 * Where a screen reader was in one screen or dialog: the index of the focused element in its parent, then that of each
 * ancestor. Indices, as a deleted row may be gone together with its list.
 */
type Place = { area: Element; steps: { parent: Element; index: number }[] }

const AREAS = 'dialog, .overlay-area, .above-nav, .toasts'
const CONTROLS = 'button, a[href], summary'
const MAX_PLACES = 8

/** One place for each screen or dialog, the newest last. */
let places: Place[] = []
/** The focused element, even after it was removed or disabled. */
let focused: Element | undefined

function findPlace(element: Element): Place {
  const area = element.closest(AREAS) ?? document.body
  const steps: Place['steps'] = []
  for (let child = element; child !== area && child.parentElement; child = child.parentElement) {
    const parent = child.parentElement
    steps.push({ parent, index: [...parent.children].indexOf(child) })
  }
  return { area, steps }
}

const isShown = (element: Element) =>
  element.isConnected && element.getClientRects().length > 0 && !element.closest('[aria-hidden="true"], [inert]')

const hasOwnText = ({ childNodes }: Element) =>
  [...childNodes].some((node) => node.nodeType === Node.TEXT_NODE && node.textContent?.trim())

/** Nothing in the message field of a chat (`.compose`), whose line has another colour while it has the focus. */
const EXCLUDED = ':disabled, .compose *'

/** Never a text field, as it would open the keyboard. */
const isReadable = (element: Element) =>
  !element.matches(EXCLUDED) && (element.matches(CONTROLS) || hasOwnText(element)) && isShown(element)

/** Returns what is now at a place, such as the next row after a deletion; after the last row, the heading above. */
function findReadable({ area, steps }: Place): Element | undefined {
  // An empty list is skipped, as the page then says that there are no records.
  const step = steps.find(({ parent }) => isShown(parent) && parent.textContent?.trim())
  if (!step || !isShown(area)) return undefined
  const { parent, index } = step
  for (const sibling of [...parent.children].slice(index)) {
    const found = [sibling, ...sibling.querySelectorAll('*')].find(isReadable)
    if (found) return found
  }
  const isAbove = (heading: Element) =>
    (parent.contains(heading) || heading.compareDocumentPosition(parent) === Node.DOCUMENT_POSITION_FOLLOWING) &&
    isShown(heading)
  return [...area.querySelectorAll('h1, h2, h3')].filter(isAbove).at(-1)
}

/** Whether an element can't keep the focus: it was removed or disabled. */
const hasLostFocus = (element: Element) => !element.isConnected || element.matches(':disabled')

function restoreFocus() {
  const { activeElement } = document
  // On a busy phone, the browser needs a while to take the focus from a disabled button.
  const isFree = activeElement === document.body || activeElement === focused
  // Otherwise something else has the focus by now, such as a new screen, or the user has tapped beside all elements.
  if (!isFree || !focused || !hasLostFocus(focused)) return
  for (const place of [...places].reverse()) {
    const element = findReadable(place) as HTMLElement | undefined
    if (element) return focusSilently(element)
  }
}

/** Focuses any element, without a focus ring: only screen readers notice. */
export function focusSilently(element: HTMLElement) {
  const isControl = element.tabIndex >= 0
  if (!isControl) element.tabIndex = -1
  element.dataset.silentFocus = ''
  element.focus({ preventScroll: true })
  const end = () => {
    delete element.dataset.silentFocus
    if (!isControl) element.removeAttribute('tabindex')
  }
  element.addEventListener('blur', end, { once: true })
}

/**
 * If the focused element is disabled or disappears, such as a deleted row, moves the focus to what is now in its place:
 * a screen reader would otherwise go on at the top of the page. Runs once at startup.
 */
export function startRestoringFocus() {
  document.addEventListener('focusin', ({ target }) => {
    focused = target as Element
    const place = findPlace(focused)
    places = [...places.filter(({ area }) => area !== place.area && area.isConnected), place].slice(-MAX_PLACES)
  })
  document.addEventListener('focusout', ({ target }) => {
    // Some browsers also send this before they remove the element.
    queueMicrotask(() => {
      if (focused === target && focused && !hasLostFocus(focused)) focused = undefined
    })
  })
  let isWaiting = false
  new MutationObserver(() => {
    if (isWaiting || !focused || !hasLostFocus(focused)) return
    isWaiting = true
    // Leaves time for a dialog, a toast or a new screen to take the focus.
    afterNextPaint(() => {
      isWaiting = false
      restoreFocus()
    })
  }).observe(document.body, { childList: true, subtree: true, attributeFilter: ['disabled'] })
}
