import { TRENDS_GAMES } from '@/games/trendsGames'
import { OverlayPage, type SharedHost } from './OverlayArea'

type GameLayerProps = { id: string; host: SharedHost; visible: boolean; onClose: () => void }

/** A game that was opened on the leisure tab. It covers the whole screen, and back returns to the tab. */
export const GameLayer = ({ id, host, visible, onClose }: GameLayerProps) => (
  <OverlayPage row={TRENDS_GAMES[id]} host={{ ...host, onBack: onClose }} visible={visible} />
)
