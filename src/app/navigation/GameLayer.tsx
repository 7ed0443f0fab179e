import { TRENDS_GAMES } from '@/games/trendsGames'
import { useBack } from '@/ui/hooks/backStack'
import { Sky } from '@/ui/Sky'
import type { FrameHost } from './OverlayArea'
import { ScreenBoundary } from './ScreenBoundary'

type GameLayerProps = { id: string; host: FrameHost; onBack: () => void }

/** A game that the leisure tab opened covers the whole screen; back returns to the tab. */
export function GameLayer({ id, host, onBack }: GameLayerProps) {
  useBack(true, onBack)
  return (
    <div className="overlay-area overflow-y-auto">
      <Sky />
      <ScreenBoundary onBack={onBack}>
        {TRENDS_GAMES[id]?.render({ ...host, onBack, params: undefined })}
      </ScreenBoundary>
    </div>
  )
}
