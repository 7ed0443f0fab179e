import type { UserProfile } from '@/services/profile/userProfile'

/**
 * The card 抽个好运签 with all that opens over it, which is not there yet. It stands in a grid of `FeatureCard`s, so it is
 * one element.
 */
export const GoodLuckSign = (_props: { profile: UserProfile }) => null
