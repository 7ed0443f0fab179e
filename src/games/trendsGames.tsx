import { type OverlayTable, overlay } from '@/blocks/overlays/overlay'
import { arcadeOverlays } from './arcade/overlays'
import { boardOverlays } from './board/overlays'

/**
 * The games that the leisure tab opens on top of itself. Other screens open the first four as overlays, so these are
 * defined in the overlay tables of `arcade/` and `board/`.
 */
export const TRENDS_GAMES: OverlayTable = {
  chess: boardOverlays.chess_arena,
  sudoku: boardOverlays.sudoku,
  gomoku: boardOverlays.gomoku,
  fishing: arcadeOverlays.fishing,
  snake: overlay(
    async () => (await import('./arcade/snake/SnakeGameScreen')).SnakeGameScreen,
    ({ onBack }) => ({ onBack }),
    { fullHeight: true },
  ),
  game2048: overlay(
    async () => (await import('./arcade/game2048/Game2048Screen')).Game2048Screen,
    ({ onBack }) => ({ onBack }),
    { fullHeight: true },
  ),
  cyber_cricket: overlay(
    async () => (await import('./arcade/cricket/CyberCricketScreen')).CyberCricketScreen,
    ({ onBack }) => ({ onBack }),
    { fullHeight: true },
  ),
  aircraft_battle: overlay(
    async () => (await import('./arcade/aircraft/AircraftBattleScreen')).AircraftBattleScreen,
    ({ onBack }) => ({ onBack }),
    { fullHeight: true },
  ),
}
