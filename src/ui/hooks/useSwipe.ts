import { type MouseEvent, type TouchEvent, useRef } from 'react'

export type SwipeDirection = 'up' | 'down' | 'left' | 'right'
export type SwipeInfo = { isEdge: boolean; startX: number }

type SwipeOptions = {
  minSwipeDistance?: number
  maxSwipeTime?: number
  preventDefault?: boolean
  /** How far from either side a swipe counts as coming from the edge. */
  threshold?: number
  onSwipe?: (direction: SwipeDirection) => void
  onSwipeUp?: () => void
  onSwipeDown?: () => void
  onSwipeLeft?: (info: SwipeInfo) => void
  onSwipeRight?: (info: SwipeInfo) => void
}
type Point = { x: number; y: number }

/** Handlers that tell a quick swipe from other touches. */
export function useSwipe({
  minSwipeDistance = 30,
  maxSwipeTime = 200,
  preventDefault = false,
  threshold = 30,
  ...callbacks
}: SwipeOptions) {
  const gesture = useRef<{ start: Point; time: number; end?: Point }>(undefined)

  const begin = (start: Point) => {
    gesture.current = { start, time: Date.now() }
  }
  const move = (end: Point) => {
    if (gesture.current) gesture.current.end = end
  }
  const finish = () => {
    const { start, end, time } = gesture.current ?? {}
    gesture.current = undefined
    if (!start || !end || Date.now() - (time ?? 0) > maxSwipeTime) return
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

  const touch = (event: TouchEvent, handle: (point: Point) => void) => {
    if (preventDefault && event.cancelable) event.preventDefault()
    const { clientX: x, clientY: y } = event.touches[0] ?? event.changedTouches[0] ?? { clientX: 0, clientY: 0 }
    handle({ x, y })
  }
  const point = ({ clientX: x, clientY: y }: MouseEvent) => ({ x, y })
  return {
    onTouchStart: (event: TouchEvent) => touch(event, begin),
    onTouchMove: (event: TouchEvent) => touch(event, move),
    onTouchEnd: (event: TouchEvent) => touch(event, finish),
    onMouseDown: (event: MouseEvent) => begin(point(event)),
    onMouseMove: (event: MouseEvent) => move(point(event)),
    onMouseUp: finish,
  }
}

const getDirection = (dx: number, dy: number): SwipeDirection => {
  if (Math.abs(dx) > Math.abs(dy)) return dx > 0 ? 'right' : 'left'
  return dy > 0 ? 'down' : 'up'
}
