import type { UserProfile } from './userProfile'

/** The MBTI type in capitals, whatever way it was written; empty when unknown. */
export const getMbti = ({ mbti = '' }: Partial<Pick<UserProfile, 'mbti'>>) => mbti.trim().toUpperCase()
