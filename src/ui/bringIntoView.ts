import { onNewElement } from './onNewElement'
import { prefersReducedMotion } from './reducedMotion'

export const scrollToNearest = (element: HTMLElement | null) => element?.scrollIntoView({ block: 'nearest' })

/** Pass it as the `ref` of a new element: scrolls the page just far enough to show it. */
export const bringIntoView = onNewElement(scrollToNearest)

/** Scrolls smoothly to an element, or jumps there if the user prefers reduced motion. */
export const scrollSmoothlyTo = (element: Element | null) =>
  element?.scrollIntoView({ behavior: prefersReducedMotion() ? 'instant' : 'smooth' })
