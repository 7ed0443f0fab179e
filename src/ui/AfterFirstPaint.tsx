import { type ReactNode, startTransition, useEffect, useRef, useState } from 'react'
import { afterNextPaint } from './nextPaint'

type AfterFirstPaintProps = {
  /** Height of the placeholder in pixels, so that a dialog sized by its content doesn't jump. */
  room?: number
  /** Shown in place of the empty placeholder, such as a spinner if the children take long to render. */
  meanwhile?: ReactNode
  children: ReactNode
}

/** Renders its children after the first paint. For content below the first screenful, so that a page opens at once. */
export function AfterFirstPaint({ room = 0, meanwhile, children }: AfterFirstPaintProps) {
  const [isPainted, setIsPainted] = useState(false)
  useEffect(() => afterNextPaint(() => startTransition(() => setIsPainted(true))), [])
  if (isPainted) return children
  return meanwhile ?? (room > 0 && <div style={{ height: room }} />)
}

/** Elements inside the page that scroll on their own. An observer's margin applies only to its root. */
const SCROLLERS = '.overflow-y-auto, .drawer, .modal-body'

/**
 * Renders its children once the user scrolls near them. For long parts, which would slow down screen changes. `room` is
 * the CSS height of the placeholder.
 */
export function WhenNear({ room, children }: { room: string; children: ReactNode }) {
  const [isNear, setIsNear] = useState(false)
  const placeholder = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const element = placeholder.current
    if (!element) return
    // A busy browser reports several positions at once, the oldest first.
    const onReport = (positions: IntersectionObserverEntry[]) => {
      if (positions.some(({ isIntersecting }) => isIntersecting)) setIsNear(true)
    }
    const observer = new IntersectionObserver(onReport, { root: element.closest(SCROLLERS), rootMargin: '60% 0px' })
    observer.observe(element)
    return () => observer.disconnect()
  }, [])
  return isNear ? children : <div ref={placeholder} style={{ height: room }} />
}
