import { UpcomingScreen } from '@/blocks/overlays/UpcomingScreen'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import type { OpenOverlay } from '@/services/windowEvents'

type HealingHubScreenProps = {
  profile: UserProfile
  useAIInterpretation: boolean
  onUpdateProfile: UpdateProfile
  onOpenOverlay: OpenOverlay
}

/** The body of the healing tab, which is not there yet. */
export const HealingHubScreen = (_props: HealingHubScreenProps) => <UpcomingScreen title="疗愈" />
