import type { UserProfile } from '@/services/profile/userProfile'

/** The home tab passes the profile to its cards. */
export type HomeCardProps = { profile: UserProfile }
