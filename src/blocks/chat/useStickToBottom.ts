import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react'
import { useOnChange } from '@/ui/hooks/useOnChange'

/**
 * Scrolls a chat, or any growing text, to its end. Pass the returned ref to its last element; the element that scrolls
 * needs the class `overflow-y-auto`. At first it shows the very end, where the user left off. Then it follows new
 * messages, growing text and the keyboard, but keeps the start of the newest message visible, which the user has yet to
 * read. If the user scrolls, it stops until the next change of `newest`.
 */
export function useStickToBottom(newest: unknown) {
  const end = useRef<HTMLDivElement>(null)
  const lastScrollTop = useRef<number>(undefined)
  const showEnd = (isNew: boolean) => {
    const scroller = end.current?.closest('.overflow-y-auto')
    if (!end.current || !scroller) return
    const { scrollTop, clientHeight, scrollHeight } = scroller
    const isFirst = lastScrollTop.current === undefined
    const hasScrolled = scrollTop !== lastScrollTop.current && scrollTop + clientHeight < scrollHeight - 1
    if (hasScrolled && !isNew && !isFirst) return
    const { top, bottom } = scroller.getBoundingClientRect()
    // The messages of a `MessageList` have a heading with this class.
    const newestHeading = [...scroller.querySelectorAll('.by')].at(-1)
    // The distance to the start of the newest message, which stays visible.
    const toNewest =
      newestHeading && !isFirst
        ? Math.max(newestHeading.getBoundingClientRect().top - top, 0)
        : Number.POSITIVE_INFINITY
    // Rounded up, as a remaining fraction of a pixel would scroll again on each render.
    const toEnd = Math.ceil(end.current.getBoundingClientRect().bottom - bottom)
    // `scrollIntoView` would also scroll the page around this element.
    scroller.scrollTop += Math.min(toEnd, toNewest)
    lastScrollTop.current = scroller.scrollTop
  }
  useLayoutEffect(() => showEnd(false))
  useOnChange(newest, () => showEnd(true))
  const onResize = useEffectEvent(() => showEnd(false))
  useEffect(() => {
    addEventListener('resize', onResize)
    return () => removeEventListener('resize', onResize)
  }, [])
  return end
}
