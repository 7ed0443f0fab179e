import type { UserProfile } from '../profile/userProfile'

/** Stands in for the memory of the chats with agents, which files its messages under the profile: it holds none yet. */
export const agentChatMemory = {
  updateProfileIndex: async (_before: UserProfile, _after: UserProfile): Promise<void> => {},
}
