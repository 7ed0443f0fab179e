/** As the `ref` of something that appears: the page scrolls as far as it takes to see it. */
export const bringIntoView = (element: HTMLElement | null) => element?.scrollIntoView({ block: 'nearest' })
