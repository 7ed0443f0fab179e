import { type OverlayTable, overlay, upcoming } from '@/blocks/overlays/overlay'

export const boardOverlays = {
  chess_arena: upcoming('AI象棋对战'),
  ai_test: upcoming('AI测试'),
  sudoku: overlay(
    async () => (await import('./sudoku/SudokuScreen')).SudokuScreen,
    ({ onBack }) => ({ onBack }),
    { fullHeight: true },
  ),
  gomoku: upcoming('五子棋对战'),
  GameDataHub: upcoming('游戏数据', { back: 'pop' }),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof boardOverlays> {}
}
