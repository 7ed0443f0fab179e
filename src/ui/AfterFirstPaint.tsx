import { type ReactNode, startTransition, useEffect, useRef, useState } from 'react'
import { afterNextPaint } from './nextPaint'

type LaterProps = {
  /** The height to hold meanwhile, in a dialog that is as high as its content. */
  room?: number
  /** What stands here meanwhile, where drawing takes so long that somebody would wonder. */
  meanwhile?: ReactNode
  children: ReactNode
}

/** What lies below the first screenful. It is drawn right after that, so that a page answers the tap at once. */
export function AfterFirstPaint({ room = 0, meanwhile, children }: LaterProps) {
  const [drawn, setDrawn] = useState(false)
  useEffect(() => afterNextPaint(() => startTransition(() => setDrawn(true))), [])
  if (drawn) return children
  return meanwhile ?? (room > 0 && <div style={{ height: room }} />)
}

/** What scrolls by itself, inside the page. */
const SCROLLERS = '.overflow-y-auto, .drawer, .modal-body'

/** A long part far down a page, drawn when the person scrolls towards it: until then it would slow every change of screens. */
export function WhenNear({ room, children }: { room: string; children: ReactNode }) {
  const [near, setNear] = useState(false)
  const place = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const element = place.current
    if (!element) return
    const observer = new IntersectionObserver(([entry]) => entry?.isIntersecting && setNear(true), {
      root: element.closest(SCROLLERS),
      rootMargin: '60% 0px',
    })
    observer.observe(element)
    return () => observer.disconnect()
  }, [])
  return near ? children : <div ref={place} style={{ height: room }} />
}
