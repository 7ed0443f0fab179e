import { type OverlayTable, upcoming } from '@/blocks/overlays/overlay'

export const boardOverlays = {
  chess_arena: upcoming('AI象棋对战'),
  ai_test: upcoming('AI测试'),
  sudoku: upcoming('数独'),
  gomoku: upcoming('五子棋对战'),
  GameDataHub: upcoming('游戏数据', { back: 'pop' }),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof boardOverlays> {}
}
