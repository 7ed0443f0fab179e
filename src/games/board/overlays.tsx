import { type OverlayTable, overlay } from '@/blocks/overlays/overlay'

export const boardOverlays = {
  chess_arena: overlay(
    async () => (await import('./ChessArenaScreen')).ChessArenaScreen,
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
    { fullHeight: true },
  ),
  games_stats: overlay(
    async () => (await import('./hub/GamesStatsPage')).GamesStatsPage,
    ({ onBack, open }) => ({ onBack, onOpenAchievements: () => open('games_achievements') }),
    { back: 'pop' },
  ),
  games_profile: overlay(
    async () => (await import('./hub/GamesProfilePage')).GamesProfilePage,
    ({ onBack, open }) => ({
      onBack,
      onOpenAchievements: () => open('games_achievements'),
      onOpenData: () => open('GameDataHub'),
    }),
    { back: 'pop' },
  ),
  games_achievements: overlay(
    async () => (await import('@/blocks/achievements/AchievementsScreen')).AchievementsScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  GameDataHub: overlay(
    async () => (await import('./data/GameDataHub')).GameDataHub,
    ({ onBack }) => ({ onClose: onBack }),
    { back: 'pop' },
  ),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof boardOverlays> {}
}
