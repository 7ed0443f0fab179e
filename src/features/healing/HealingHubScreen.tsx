import { UpcomingScreen } from '@/blocks/overlays/UpcomingScreen'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'

type HealingHubScreenProps = {
  profile: UserProfile
  useAIInterpretation: boolean
  onUpdateProfile: UpdateProfile
  onOpenChakraTest: () => void
  onOpenChakraDetail: () => void
  onOpenChakraGuidance: () => void
  initialSubView?: string
  onFullscreenModeChange: (fullscreen: boolean) => void
}

/** The body of the healing tab, which is not there yet. */
export const HealingHubScreen = (_props: HealingHubScreenProps) => <UpcomingScreen title="疗愈" />
