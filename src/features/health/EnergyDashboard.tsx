import { UpcomingNotice } from '@/blocks/overlays/UpcomingScreen'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'

type EnergyDashboardProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  isBodyMetricsModalOpen?: boolean
  onBodyMetricsModalOpenChange?: (open: boolean) => void
  onOpenOverlay: (id: string, params?: Record<string, unknown>) => void
}

/** The dashboard of the personal centre, which is not there yet. */
export const EnergyDashboard = (_props: EnergyDashboardProps) => <UpcomingNotice title="仪表中心" />
