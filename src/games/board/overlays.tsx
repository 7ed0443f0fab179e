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
  sudoku: overlay(
    async () => (await import('./sudoku/SudokuScreen')).SudokuScreen,
    ({ onBack }) => ({ onBack }),
    { fullHeight: true },
  ),
  gomoku: overlay(
    async () => (await import('./gomoku/GomokuScreen')).GomokuScreen,
    ({ onBack }) => ({ onBack }),
    {
      fullHeight: true,
    },
  ),
  GameDataHub: upcoming('游戏数据', { back: 'pop' }),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof boardOverlays> {}
}
