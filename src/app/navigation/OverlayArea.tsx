import { Activity, Suspense, useEffect, useState } from 'react'
import type { OverlayHost, OverlayRow } from '@/blocks/overlays/overlay'
import { useBack } from '@/ui/hooks/backStack'
import { ScreenFailure, WaitingState } from '@/ui/states'
import type { OpenOverlay, OverlayParams } from './navigation'
import { OVERLAYS } from './overlayTable'
import { ScreenBoundary } from './ScreenBoundary'

type OverlayAreaProps = {
  stack: OpenOverlay[]
  /** What a screen gets from the frame, apart from its own back action. */
  createHost: (params: OverlayParams) => Omit<OverlayHost, 'onBack'>
  onHome: () => void
  onPop: () => void
}

/** The open overlays. Those that another one covers stay alive and hidden, with what was typed and scrolled in them. */
export const OverlayArea = ({ stack, createHost, onHome, onPop }: OverlayAreaProps) =>
  stack.map((open, index) => {
    const row = Object.hasOwn(OVERLAYS, open.id) ? OVERLAYS[open.id] : undefined
    const host = createHost(open.params)
    const onBack = () => {
      const back = typeof row?.back === 'function' ? row.back(host.profile) : row?.back
      if (typeof back === 'object') host.open(back.open)
      else if (back === 'home') onHome()
      else onPop()
    }
    return <OverlayPage key={open.key} row={row} host={{ ...host, onBack }} visible={index === stack.length - 1} />
  })

type OverlayPageProps = { row: OverlayRow | undefined; host: OverlayHost; visible: boolean }

function OverlayPage({ row, host, visible }: OverlayPageProps) {
  useBack(true, host.onBack)
  useReturningFocus()
  return (
    <Activity mode={visible ? 'visible' : 'hidden'}>
      <div className={`overlay-area ${row?.fullHeight ? 'overflow-hidden' : 'overflow-y-auto pb-section'}`}>
        <ScreenBoundary onBack={host.onBack}>
          <Suspense fallback={<Opening />}>
            {row?.render(host) ?? <ScreenFailure heading="这里暂时没有内容" onBack={host.onBack} />}
          </Suspense>
        </ScreenBoundary>
      </div>
    </Activity>
  )
}

/** Who works with keys goes on from where they opened the screen. */
function useReturningFocus() {
  const [opener] = useState(() => document.activeElement as HTMLElement | null)
  useEffect(() => () => opener?.focus({ preventScroll: true }), [opener])
}

/** Shows only when a screen takes its time, so that the others open without a flicker. */
const Opening = () => (
  <div className="appear-late grid min-h-[60dvh] place-content-center">
    <WaitingState text="正在打开" />
  </div>
)
