import { Suspense } from 'react'
import type { OverlayHost } from '@/blocks/overlays/overlay'
import { TRENDS_GAMES } from '@/games/trendsGames'
import { useBack } from '@/ui/hooks/backStack'
import { ScreenBoundary } from './ScreenBoundary'

type GameLayerProps = { id: string; host: Omit<OverlayHost, 'onBack'>; onBack: () => void }

/** A game that the leisure tab opened covers the whole screen; back returns to the tab. */
export function GameLayer({ id, host, onBack }: GameLayerProps) {
  useBack(true, onBack)
  return (
    <div className="overlay-area overflow-y-auto">
      <ScreenBoundary onBack={onBack}>
        <Suspense>{TRENDS_GAMES[id]?.render({ ...host, onBack })}</Suspense>
      </ScreenBoundary>
    </div>
  )
}
