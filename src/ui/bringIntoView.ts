import { prefersReducedMotion } from './reducedMotion'

const broughtIntoView = new WeakSet<HTMLElement>()

/**
 * Pass it as the `ref` of a new element: scrolls the page just far enough to show it. React sets the ref again when the
 * user returns to a covered screen, which must stay where it was.
 */
export function bringIntoView(element: HTMLElement | null) {
  if (!element || broughtIntoView.has(element)) return
  broughtIntoView.add(element)
  scrollToNearest(element)
}

/** Scrolls the page just far enough to show an element. */
export const scrollToNearest = (element: HTMLElement | null) => element?.scrollIntoView({ block: 'nearest' })

/** Scrolls smoothly to an element, or jumps there if the user prefers reduced motion. */
export const scrollTo = (element: Element | null) =>
  element?.scrollIntoView({ behavior: prefersReducedMotion() ? 'instant' : 'smooth' })
