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

/** A position that was saved on a larger screen, or before the phone was turned, could be outside this one. */
const keepOnScreen = ({ x, y }: Point): Point => ({
  x: clamp(x, MARGIN_PX, innerWidth - SIZE_PX - MARGIN_PX),
  y: clamp(y, MARGIN_PX, innerHeight - SIZE_PX - MARGIN_PX),
})

const DEFAULT_RIGHT_PX = 64
const DEFAULT_BOTTOM_PX = 220
const MIN_DEFAULT_LEFT_PX = 16
const MIN_DEFAULT_TOP_PX = 120

/** Near the lower right corner, above the navigation bar, and on a low screen still below the header. */
const getDefaultPosition = (): Point => ({
  x: Math.max(MIN_DEFAULT_LEFT_PX, innerWidth - DEFAULT_RIGHT_PX),
  y: Math.max(MIN_DEFAULT_TOP_PX, innerHeight - DEFAULT_BOTTOM_PX),
})
const readPosition = () => keepOnScreen(storedPosition.read() ?? getDefaultPosition())

/** Makes a button draggable, saves its position, and calls `onTap` for taps, but not after a drag. */
export function useFloatingButton(onTap: () => void) {
  const [position, setPosition] = useState(readPosition)
  const drag = useRef<{ from: Point; pointer: Point; to: Point }>(undefined)
  const wasDragged = useRef(false)
  const frame = useRef(0)
  useEffect(() => () => cancelAnimationFrame(frame.current), [])
  useEffect(() => {
    const onResize = () => setPosition(readPosition())
    addEventListener('resize', onResize)
    return () => removeEventListener('resize', onResize)
  }, [])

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
