import { UpcomingScreen } from '@/blocks/overlays/UpcomingScreen'

type GamesHubScreenProps = {
  onBack: () => void
  onNavigateToGame: (gameId: string) => void
  onOpenOverlay: (id: string) => void
}

/** The body of the leisure tab, which is not there yet. */
export const GamesHubScreen = (_props: GamesHubScreenProps) => <UpcomingScreen title="休闲" />
