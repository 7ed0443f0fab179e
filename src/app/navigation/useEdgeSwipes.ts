import type { TouchEvent } from 'react'
import { FOCUS_LOCK_KEY } from '@/features/tools/focus/focusLock'
import { readText } from '@/platform/keyValueStore'
import { useSwipe } from '@/ui/hooks/useSwipe'
import { getTopId, type Navigation, type NavigationAction } from './navigation'

/** How far from the right side a swipe to the left may begin. */
const RIGHT_EDGE_PX = 100

/** Quick swipes from either side go back; on a tab, one from the left edge opens the side menu. */
export function useEdgeSwipes(state: Navigation, dispatch: (action: NavigationAction) => void) {
  const covered = state.stack.length > 0
  /** A game covers the tab, to which the side menu belongs. Swipes don't close it: they steer some games. */
  const inGame = state.gameId !== undefined && !covered
  /** A running focus session can't be left by a swipe. */
  const isLocked = () => getTopId(state) === 'focus_clock' && readText(FOCUS_LOCK_KEY) === '1'
  const pop = () => {
    if (!isLocked()) dispatch({ type: 'pop' })
  }
  const swipe = useSwipe({
    onSwipeRight: ({ isEdge }) => {
      if (!isEdge || inGame) return
      if (covered) pop()
      else dispatch({ type: 'show', change: { drawerOpen: true } })
    },
    onSwipeLeft: ({ startX }) => {
      if (covered && startX > innerWidth - RIGHT_EDGE_PX) pop()
    },
  })
  return {
    onTouchStart: (event: TouchEvent) => {
      if (!handlesOwnSwipes(event.target as Element)) swipe.onTouchStart(event)
    },
    onTouchMove: swipe.onTouchMove,
    onTouchEnd: swipe.onTouchEnd,
  }
}

/** Whether the touched element needs the swipe itself, such as a slider, a dialog or a row that scrolls sideways. */
function handlesOwnSwipes(target: Element): boolean {
  if (target.closest('dialog, input[type="range"], canvas, [data-swipes]')) return true
  for (let element: Element | null = target; element && element !== document.body; element = element.parentElement) {
    if (element.scrollWidth <= element.clientWidth) continue
    if (['auto', 'scroll'].includes(getComputedStyle(element).overflowX)) return true
  }
  return false
}
