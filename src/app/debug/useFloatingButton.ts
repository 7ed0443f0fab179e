import { type MouseEvent, type PointerEvent, useEffect, useRef, useState } from 'react'
import { fallback, number, object, optional } from 'valibot'
import { storedValue } from '@/platform/storedValue'
import { clamp } from '@/utils/numbers'

type Point = { x: number; y: number }

const SIZE_PX = 48
const MARGIN_PX = 8
const MIN_DRAG_PX = 6

const storedPosition = storedValue(
  'debugFloatPos',
  fallback(optional(object({ x: number(), y: number() })), undefined),
  () => undefined,
)

/** A position that was saved on a larger screen could be outside this one. */
const keepOnScreen = ({ x, y }: Point): Point => ({
  x: clamp(x, MARGIN_PX, innerWidth - SIZE_PX - MARGIN_PX),
  y: clamp(y, MARGIN_PX, innerHeight - SIZE_PX - MARGIN_PX),
})

/** Near the lower right corner, above the navigation bar, and on a low screen still below the header. */
const getDefaultPosition = (): Point => ({
  x: Math.max(16, innerWidth - 64),
  y: Math.max(120, innerHeight - 220),
})
const getInitialPosition = () => keepOnScreen(storedPosition.read() ?? getDefaultPosition())

/** Makes a button draggable, saves its position, and calls `onTap` for taps, but not after a drag. */
export function useFloatingButton(onTap: () => void) {
  const [position, setPosition] = useState(getInitialPosition)
  const drag = useRef<{ from: Point; pointer: Point; to: Point }>(undefined)
  const wasDragged = useRef(false)
  const frame = useRef(0)
  useEffect(() => () => cancelAnimationFrame(frame.current), [])

  const onPointerDown = (event: PointerEvent) => {
    event.currentTarget.setPointerCapture(event.pointerId)
    drag.current = { from: position, pointer: { x: event.clientX, y: event.clientY }, to: position }
    wasDragged.current = false
  }
  const onPointerMove = ({ clientX, clientY }: PointerEvent) => {
    const current = drag.current
    if (!current) return
    const dx = clientX - current.pointer.x
    const dy = clientY - current.pointer.y
    if (Math.abs(dx) + Math.abs(dy) > MIN_DRAG_PX) wasDragged.current = true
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
    // `detail` is 0 for clicks by keyboard, for which an earlier drag doesn't count.
    if (taps === 0 || !wasDragged.current) onTap()
  }
  return {
    // In pixels, independent of the text size, as `keepOnScreen` relies on it.
    style: { width: SIZE_PX, height: SIZE_PX, transform: `translate(${position.x}px, ${position.y}px)` },
    handlers: { onPointerDown, onPointerMove, onPointerUp: onRelease, onPointerCancel: onRelease, onClick },
  }
}
