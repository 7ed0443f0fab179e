import type { UserProfile } from '@/services/profile/userProfile'

export type HomeCardProps = { profile: UserProfile }
