import type { UserProfile } from '@/services/profile/userProfile'
import { hasChakraStatus } from '@/services/wellness/chakras'

/** Shown above the sample scores until the user has taken a test. */
export const SampleScoresNotice = ({ profile }: { profile: UserProfile }) =>
  hasChakraStatus(profile) ? null : (
    <p className="border-line border-b py-3 text-small text-soft">示例数据，测评后显示你的状态</p>
  )
