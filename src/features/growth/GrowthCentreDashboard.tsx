import { UpcomingNotice } from '@/blocks/overlays/UpcomingScreen'
import type { UserProfile } from '@/services/profile/userProfile'

/** The growth insights of the personal centre, which are not there yet. */
export const GrowthCentreDashboard = (_props: { profile: UserProfile }) => <UpcomingNotice title="成长中心" />
