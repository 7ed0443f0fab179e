import { UpcomingScreen } from '@/blocks/overlays/UpcomingScreen'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'

type HealthDashboardScreenProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  onOpenOverlay: (id: string) => void
}

/** The body of the health tab, which is not there yet. */
export const HealthDashboardScreen = (_props: HealthDashboardScreenProps) => <UpcomingScreen title="健康" />
