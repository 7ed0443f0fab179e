import { AchievementsScreen } from '@/blocks/achievements/AchievementsScreen'

type GamesHubScreenProps = {
  onBack: () => void
  onNavigateToGame: (gameId: string) => void
  onOpenOverlay: (id: string) => void
}

/** The body of the leisure tab: until the hub of the games is there, what play has achieved. */
export const GamesHubScreen = ({ onBack }: GamesHubScreenProps) => <AchievementsScreen onBack={onBack} />
