import { type MouseEvent, type TouchEvent, useRef } from 'react'

export type SwipeDirection = 'up' | 'down' | 'left' | 'right'
export type SwipeInfo = { isEdge: boolean; startX: number }

type SwipeOptions = {
  minSwipeDistance?: number
  maxSwipeTime?: number
  /** Whether swiping must not scroll the page. */
  preventDefault?: boolean
  /** The width of the screen's left and right edges, in pixels. A swipe that starts there is an edge swipe. */
  threshold?: number
  onSwipe?: (direction: SwipeDirection) => void
  onSwipeUp?: () => void
  onSwipeDown?: () => void
  onSwipeLeft?: (info: SwipeInfo) => void
  onSwipeRight?: (info: SwipeInfo) => void
}
/** `finger` is the identifier of the touch, or `undefined` for the mouse. */
type Point = { x: number; y: number; finger?: number }

/** Returns the props that make an element detect quick swipes. */
export function useSwipe({
  minSwipeDistance = 30,
  maxSwipeTime = 200,
  preventDefault = false,
  threshold = 30,
  ...callbacks
}: SwipeOptions) {
  /** Of several fingers, only the newest can swipe: its gesture replaces that of the others. */
  const gesture = useRef<{ start: Point; time: number; moved: boolean }>(undefined)

  const begin = (start: Point) => {
    gesture.current = { start, time: Date.now(), moved: false }
  }
  const move = () => {
    if (gesture.current) gesture.current.moved = true
  }
  /** Measures up to the end event: browsers delay moves until they know whether the touch scrolls the page. */
  const finish = (end: Point) => {
    if (!gesture.current || gesture.current.start.finger !== end.finger) return
    const { start, time, moved } = gesture.current
    gesture.current = undefined
    // A tap is no swipe, even if the page moves below the finger meanwhile, as when the keyboard closes.
    if (!moved || Date.now() - time > maxSwipeTime) return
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

  const touch = ({ changedTouches }: TouchEvent, handle: (point: Point) => void) => {
    for (const finger of Array.from(changedTouches)) handle(toPoint(finger))
  }
  return {
    onTouchStart: (event: TouchEvent) => touch(event, begin),
    onTouchMove: move,
    onTouchEnd: (event: TouchEvent) => touch(event, finish),
    /** With `touch-action: pan-y`, also pass it as `onPointerCancel`, called when the browser starts to scroll. */
    onTouchCancel: () => {
      gesture.current = undefined
    },
    onMouseDown: (event: MouseEvent) => begin(toPoint(event)),
    onMouseMove: move,
    onMouseUp: (event: MouseEvent) => finish(toPoint(event)),
    // React's touch listeners are passive, so `event.preventDefault()` would not stop the page from scrolling.
    style: preventDefault ? { touchAction: 'none' } : undefined,
  }
}

type Place = { clientX: number; clientY: number; identifier?: number }
const toPoint = ({ clientX: x, clientY: y, identifier: finger }: Place): Point => ({ x, y, finger })

const getDirection = (dx: number, dy: number): SwipeDirection => {
  if (Math.abs(dx) > Math.abs(dy)) return dx > 0 ? 'right' : 'left'
  return dy > 0 ? 'down' : 'up'
}
