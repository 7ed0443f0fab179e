import { DEFAULT_USER_PROFILE, type UserProfile } from './userProfile'

/** The name to show: an empty nickname is stored as such, and shows as the default one. */
export const getNickname = ({ nickname }: Pick<UserProfile, 'nickname'>) =>
  nickname.trim() || DEFAULT_USER_PROFILE.nickname
