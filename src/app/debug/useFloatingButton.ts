import { type MouseEvent, type PointerEvent, useEffect, useRef, useState } from 'react'
import { fallback, number, object, optional } from 'valibot'
import { storedValue } from '@/platform/storedValue'
import { clamp } from '@/utils/numbers'

type Point = { x: number; y: number }

const SIZE = 48
const MARGIN = 8
const DRAG_PX = 6

const storedPosition = storedValue(
  'debugFloatPos',
  fallback(optional(object({ x: number(), y: number() })), undefined),
  () => undefined,
)

/** A place left on a larger screen must not put the button out of reach. */
const keepOnScreen = ({ x, y }: Point): Point => ({
  x: clamp(x, MARGIN, innerWidth - SIZE - MARGIN),
  y: clamp(y, MARGIN, innerHeight - SIZE - MARGIN),
})

const findFirstPosition = () =>
  keepOnScreen(storedPosition.read() ?? { x: Math.max(16, innerWidth - 64), y: Math.max(120, innerHeight - 220) })

/** Lets a button be dragged over the screen, remembers where it was left, and tells a tap from a drag. */
export function useFloatingButton(onTap: () => void) {
  const [position, setPosition] = useState(findFirstPosition)
  const drag = useRef<{ from: Point; pointer: Point; to: Point }>(undefined)
  const dragged = useRef(false)
  const frame = useRef(0)
  useEffect(() => () => cancelAnimationFrame(frame.current), [])

  const onPointerDown = (event: PointerEvent) => {
    event.currentTarget.setPointerCapture(event.pointerId)
    drag.current = { from: position, pointer: { x: event.clientX, y: event.clientY }, to: position }
    dragged.current = false
  }
  const onPointerMove = ({ clientX, clientY }: PointerEvent) => {
    const current = drag.current
    if (!current) return
    const [dx, dy] = [clientX - current.pointer.x, clientY - current.pointer.y]
    if (Math.abs(dx) + Math.abs(dy) > DRAG_PX) dragged.current = true
    current.to = keepOnScreen({ x: current.from.x + dx, y: current.from.y + dy })
    frame.current ||= requestAnimationFrame(() => {
      frame.current = 0
      setPosition(current.to)
    })
  }
  const onRelease = () => {
    if (drag.current) void storedPosition.write(drag.current.to)
    drag.current = undefined
  }
  const onClick = ({ detail: taps }: MouseEvent) => {
    // A key press clicks without a tap, and so without a drag before it.
    if (taps === 0 || !dragged.current) onTap()
  }
  return {
    // Its size does not follow the text, since it has to fit its place.
    style: { width: SIZE, height: SIZE, transform: `translate(${position.x}px, ${position.y}px)` },
    handlers: { onPointerDown, onPointerMove, onPointerUp: onRelease, onPointerCancel: onRelease, onClick },
  }
}
