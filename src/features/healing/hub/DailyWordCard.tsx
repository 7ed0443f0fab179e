import type { UserProfile } from '@/services/profile/userProfile'

/** The healing word for this season and hour, which is not there yet. */
export const DailyWordCard = (_props: { profile: UserProfile }) => null
