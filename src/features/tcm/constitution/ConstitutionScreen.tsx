import type { UserProfile } from '@/services/profile/userProfile'
import { ConstitutionResultScreen } from './ConstitutionResultScreen'
import { ConstitutionTestScreen } from './ConstitutionTestScreen'

type ConstitutionScreenProps = { profile: UserProfile; onBack: () => void; onRetest: () => void }

/** The person's constitution, or in its place the test that finds it out. */
export const ConstitutionScreen = ({ profile, onBack, onRetest }: ConstitutionScreenProps) =>
  profile.bodyType ? (
    <ConstitutionResultScreen profile={profile} onBack={onBack} onRetest={onRetest} />
  ) : (
    <ConstitutionTestScreen onBack={onBack} />
  )
