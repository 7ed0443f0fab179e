/*
 * Chooses between the result page and the test by whether the given profile has a `bodyType`, so
 * passing in an updated profile swaps one for the other; only the result page takes `onRetest`.
 */
import type { UserProfile } from '@/services/profile/userProfile'
import { ConstitutionResultScreen } from './ConstitutionResultScreen'
import { ConstitutionTestScreen } from './ConstitutionTestScreen'

type ConstitutionScreenProps = { profile: UserProfile; onBack: () => void; onRetest: () => void }

/** Shows the user's constitution, or the test if it is unknown. */
export const ConstitutionScreen = ({ profile, onBack, onRetest }: ConstitutionScreenProps) =>
  profile.bodyType ? (
    <ConstitutionResultScreen profile={profile} onBack={onBack} onRetest={onRetest} />
  ) : (
    <ConstitutionTestScreen onBack={onBack} />
  )
