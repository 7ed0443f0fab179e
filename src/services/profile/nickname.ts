import { DEFAULT_USER_PROFILE, type UserProfile } from './userProfile'

/** The name to show: the default one if the user has cleared the nickname. */
export const getNickname = ({ nickname }: Pick<UserProfile, 'nickname'>) =>
  nickname.trim() || DEFAULT_USER_PROFILE.nickname
