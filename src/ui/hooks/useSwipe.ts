import { type MouseEvent, type TouchEvent, useRef } from 'react'

export type SwipeDirection = 'up' | 'down' | 'left' | 'right'
export type SwipeInfo = { isEdge: boolean; startX: number }

type SwipeOptions = {
  minSwipeDistance?: number
  maxSwipeTime?: number
  /** Keeps the browser from scrolling by the same touch. */
  preventDefault?: boolean
  /** How far from either side a swipe counts as coming from the edge. */
  threshold?: number
  onSwipe?: (direction: SwipeDirection) => void
  onSwipeUp?: () => void
  onSwipeDown?: () => void
  onSwipeLeft?: (info: SwipeInfo) => void
  onSwipeRight?: (info: SwipeInfo) => void
}
/** Where a finger is. The mouse is none. */
type Point = { x: number; y: number; finger?: number }

/** Properties for an element that tell a quick swipe from other touches. */
export function useSwipe({
  minSwipeDistance = 30,
  maxSwipeTime = 200,
  preventDefault = false,
  threshold = 30,
  ...callbacks
}: SwipeOptions) {
  const gesture = useRef<{ start: Point; time: number; moved: boolean }>(undefined)

  const begin = (start: Point) => {
    gesture.current = { start, time: Date.now(), moved: false }
  }
  const move = () => {
    if (gesture.current) gesture.current.moved = true
  }
  /** Browsers hold moves back while they look for a scroll, so only the end's own point is the last one. */
  const finish = (end: Point) => {
    const { start, time, moved } = gesture.current ?? {}
    if (start?.finger !== end.finger) return
    gesture.current = undefined
    if (!start || !moved || Date.now() - (time ?? 0) > maxSwipeTime) return
    const [dx, dy] = [end.x - start.x, end.y - start.y]
    if (Math.abs(dx) < minSwipeDistance && Math.abs(dy) < minSwipeDistance) return
    report(getDirection(dx, dy), start.x)
  }
  const report = (direction: SwipeDirection, startX: number) => {
    const info = { isEdge: startX < threshold || startX > innerWidth - threshold, startX }
    if (direction === 'up') callbacks.onSwipeUp?.()
    if (direction === 'down') callbacks.onSwipeDown?.()
    if (direction === 'left') callbacks.onSwipeLeft?.(info)
    if (direction === 'right') callbacks.onSwipeRight?.(info)
    callbacks.onSwipe?.(direction)
  }

  /** Of several fingers, the newest one swipes. */
  const touch = ({ changedTouches }: TouchEvent, handle: (point: Point) => void) => {
    for (const finger of Array.from(changedTouches)) handle(toPoint(finger))
  }
  return {
    onTouchStart: (event: TouchEvent) => touch(event, begin),
    onTouchMove: move,
    onTouchEnd: (event: TouchEvent) => touch(event, finish),
    /** Where only up and down scrolls, also for a cancelled pointer: its finger scrolls the page, and swipes no more. */
    onTouchCancel: () => {
      gesture.current = undefined
    },
    onMouseDown: (event: MouseEvent) => begin(toPoint(event)),
    onMouseMove: move,
    onMouseUp: (event: MouseEvent) => finish(toPoint(event)),
    // React listens to touches passively, so no handler could keep the page from scrolling; the style can.
    style: preventDefault ? { touchAction: 'none' } : undefined,
  }
}

type Place = { clientX: number; clientY: number; identifier?: number }
const toPoint = ({ clientX: x, clientY: y, identifier: finger }: Place): Point => ({ x, y, finger })

const getDirection = (dx: number, dy: number): SwipeDirection => {
  if (Math.abs(dx) > Math.abs(dy)) return dx > 0 ? 'right' : 'left'
  return dy > 0 ? 'down' : 'up'
}
