import { MAX_PAGE_WIDTH } from './textSize'

const canScroll = (element: Element) =>
  element.scrollHeight > element.clientHeight && /auto|scroll/.test(getComputedStyle(element).overflowY)

/** On wide screens, the mouse wheel also scrolls the page from beside it. Runs once at startup. */
export function scrollFromMargins() {
  const scroll = ({ clientX, clientY, deltaY, ctrlKey }: WheelEvent) => {
    const centre = innerWidth / 2
    // With Ctrl, the browser zooms.
    if (ctrlKey || Math.abs(clientX - centre) < MAX_PAGE_WIDTH / 2) return
    let element = document.elementFromPoint(centre, clientY)
    // The page behind an open dialog stays in place.
    while (element && !canScroll(element)) element = element.matches('dialog') ? null : element.parentElement
    element?.scrollBy(0, deltaY)
  }
  addEventListener('wheel', scroll, { passive: true })
}
