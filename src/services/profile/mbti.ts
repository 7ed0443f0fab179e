import type { UserProfile } from './userProfile'

/** The MBTI type in capitals; an empty string if it is unknown. */
export const getMbti = ({ mbti = '' }: Partial<Pick<UserProfile, 'mbti'>>) => mbti.trim().toUpperCase()
