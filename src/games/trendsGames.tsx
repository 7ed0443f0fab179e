import { type OverlayTable, upcoming } from '@/blocks/overlays/overlay'
import { boardOverlays } from './board/overlays'

/** The games that the leisure tab opens over itself. */
export const TRENDS_GAMES: OverlayTable = {
  chess: boardOverlays.chess_arena,
  sudoku: boardOverlays.sudoku,
  gomoku: upcoming('五子棋对战'),
  fishing: upcoming('钓鱼'),
  snake: upcoming('贪吃蛇'),
  game2048: upcoming('2048'),
  cyber_cricket: upcoming('赛博蛐蛐'),
  aircraft_battle: upcoming('飞机大战'),
}
