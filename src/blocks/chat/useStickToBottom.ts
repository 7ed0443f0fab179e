import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react'

/**
 * A talk, or any text that grows, opens at its end; the answered ref marks it, within an element with
 * `overflow-y-auto`. Each newest piece, its further words and the keyboard move it on, though no further than until the
 * head of the newest message is at the top. Once the person has scrolled, it stays where they read until the next piece.
 */
export function useStickToBottom(newest: unknown) {
  const end = useRef<HTMLDivElement>(null)
  const leftAt = useRef<number>(undefined)
  const showEnd = (isNew: boolean) => {
    const page = end.current?.closest('.overflow-y-auto')
    if (!end.current || !page) return
    const { scrollTop, clientHeight, scrollHeight } = page
    const isFirst = leftAt.current === undefined
    const hasScrolled = scrollTop !== leftAt.current && scrollTop + clientHeight < scrollHeight - 1
    if (hasScrolled && !isNew && !isFirst) return
    const { top, bottom } = page.getBoundingClientRect()
    const head = [...page.querySelectorAll('.by')].at(-1)
    const room = head && !isFirst ? Math.max(head.getBoundingClientRect().top - top, 0) : Number.POSITIVE_INFINITY
    // In whole pixels, since a fraction would move it again and again.
    const below = Math.ceil(end.current.getBoundingClientRect().bottom - bottom)
    // Only this element scrolls: it may lie within a page that is being read.
    page.scrollTop += Math.min(below, room)
    leftAt.current = page.scrollTop
  }
  useLayoutEffect(() => showEnd(false))
  // biome-ignore lint/correctness/useExhaustiveDependencies: each newest piece is shown.
  useLayoutEffect(() => showEnd(true), [newest])
  const onResize = useEffectEvent(() => showEnd(false))
  useEffect(() => {
    addEventListener('resize', onResize)
    return () => removeEventListener('resize', onResize)
  }, [])
  return end
}
