import { useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react'
import type { OverlayHost, OverlayRow } from '@/blocks/overlays/overlay'
import { useBack } from '@/ui/hooks/backStack'
import { focusSilently } from '@/ui/lostFocus'
import { Sky } from '@/ui/Sky'
import { ScreenFailure } from '@/ui/states'
import { Covered } from './Covered'
import type { OpenScreen } from './navigation'
import { OVERLAYS } from './overlayTable'
import { ScreenBoundary } from './ScreenBoundary'

/** What all open screens share: profile, settings and callbacks. Each has its own back step and parameters. */
export type SharedHost = Omit<OverlayHost, 'onBack' | 'params'>

type OverlayAreaProps = {
  stack: OpenScreen[]
  host: SharedHost
  onLeaveFor: (id: string) => void
  onHome: () => void
  /** Closes the top screen. */
  onClose: () => void
}

/** Renders all open screens. Only the last one is visible; the others are hidden, and keep their state. */
export const OverlayArea = ({ stack, host, onLeaveFor, onHome, onClose }: OverlayAreaProps) =>
  stack.map((screen, index) => {
    const row = Object.hasOwn(OVERLAYS, screen.id) ? OVERLAYS[screen.id] : undefined
    const onBack = () => {
      const back = typeof row?.back === 'function' ? row.back(host.profile) : row?.back
      if (typeof back === 'object') onLeaveFor(back.open)
      else if (back === 'home') onHome()
      else onClose()
    }
    const visible = index === stack.length - 1
    return (
      <OverlayPage key={screen.key} row={row} params={screen.params} host={{ ...host, onBack }} visible={visible} />
    )
  })

type OverlayPageProps = {
  row: OverlayRow | undefined
  /** Not validated yet. */
  params?: unknown
  host: Omit<OverlayHost, 'params'>
  visible: boolean
}

/** An open screen, with its back handling and error boundary. */
export function OverlayPage({ row, params, host, visible }: OverlayPageProps) {
  // These hooks must stay outside `Covered`, inside which effects are cleaned up whenever another screen opens on top.
  useBack(true, host.onBack)
  const layer = useScreenFocus(visible)
  // Validated once, so that `params` stays the same object at each render.
  const validated = useMemo(() => row?.readParams(params), [row, params])
  return (
    <Covered covered={!visible}>
      <div ref={layer} className={`overlay-area ${row?.fullHeight ? 'overflow-hidden' : 'overflow-y-auto pb-section'}`}>
        <Sky />
        <ScreenBoundary onBack={host.onBack}>
          {(validated && row?.render({ ...host, ...validated })) ?? (
            <ScreenFailure heading="这里暂时没有内容" onBack={host.onBack} />
          )}
        </ScreenBoundary>
      </div>
    </Covered>
  )
}

/**
 * Moves the focus to the heading of a screen that opens, so that a screen reader says where the user is, and back to
 * the element that opened it when it closes.
 */
function useScreenFocus(visible: boolean) {
  const layer = useRef<HTMLDivElement>(null)
  const [focusedBefore] = useState(() => document.activeElement as HTMLElement | null)
  const opener = useRef(focusedBefore)
  const hasAppeared = useRef(false)
  useLayoutEffect(() => {
    const element = layer.current
    // After a test, a new page for it opens below the result.
    if (!visible || !element || hasAppeared.current) return
    hasAppeared.current = true
    // The screen has focused a field of its own.
    if (element.contains(document.activeElement)) return
    // A menu or search that opened the screen has closed by now, and returned the focus to its own button.
    opener.current = document.activeElement as HTMLElement | null
    const focusHeading = () => {
      const heading = element.querySelector('h1')
      if (heading && !element.contains(document.activeElement)) focusSilently(heading)
      return Boolean(heading)
    }
    if (focusHeading()) return
    // The code of the screen is still loading.
    const observer = new MutationObserver(() => focusHeading() && observer.disconnect())
    observer.observe(element, { childList: true, subtree: true })
    return () => observer.disconnect()
  }, [visible])
  useEffect(() => () => opener.current?.focus({ preventScroll: true }), [])
  return layer
}
