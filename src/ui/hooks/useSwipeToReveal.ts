import { useSwipe } from './useSwipe'

/**
 * Returns the props for a list row whose buttons appear when it is swiped to the left, and disappear when it is swiped
 * to the right. The row also needs the class `touch-pan-y`.
 */
export function useSwipeToReveal(onReveal: (isRevealed: boolean) => void, onSwipe?: () => void) {
  const swipe = useSwipe({
    minSwipeDistance: 50,
    // However slow the swipe is.
    maxSwipeTime: Number.POSITIVE_INFINITY,
    onSwipe,
    onSwipeLeft: () => onReveal(true),
    onSwipeRight: () => onReveal(false),
  })
  return {
    ...swipe,
    // When a touch starts to scroll the page, browsers cancel only the pointer.
    onPointerCancel: swipe.onTouchCancel,
    // Otherwise a swipe near the edge of the screen would also go back.
    'data-swipes': true,
  }
}
