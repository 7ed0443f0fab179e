import { prefersReducedMotion } from './reducedMotion'

/** As the `ref` of something that appears: the page scrolls as far as it takes to see it. */
export const bringIntoView = (element: HTMLElement | null) => element?.scrollIntoView({ block: 'nearest' })

/** Leads the eye to a place of the page, without the way there for who wants no motion. */
export const scrollTo = (element: Element | null) =>
  element?.scrollIntoView({ behavior: prefersReducedMotion() ? 'instant' : 'smooth' })
