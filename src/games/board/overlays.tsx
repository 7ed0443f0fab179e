import { type OverlayTable, overlay, upcoming } from '@/blocks/overlays/overlay'

export const boardOverlays = {
  chess_arena: overlay(
    () => import('./chess/ChessArenaScreen').then((m) => m.ChessArenaScreen),
    ({ onBack }) => ({ onBack }),
  ),
  ai_test: overlay(
    async () => (await import('./aiTest/AITestScreen')).AITestScreen,
    ({ onBack }) => ({ onBack }),
  ),
  sudoku: upcoming('数独'),
  gomoku: upcoming('五子棋对战'),
  GameDataHub: upcoming('游戏数据', { back: 'pop' }),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof boardOverlays> {}
}
