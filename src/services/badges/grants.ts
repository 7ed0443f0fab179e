/** Functions that grant badges. Each returns the same profile object if no badge is new. */

import type { DayEvent } from '@/utils/calendar/dayEvents'
import type { AgentChatStats } from '../agents/agentChatStore'
import type { UserProfile } from '../profile/userProfile'
import { AGENT_BADGES, type Badge, CULTURE_BADGES, FESTIVAL_BADGES } from './badges'

/** Set to "true" once the to-do list has received a task that an agent suggested. */
export const AGENT_TODO_KEY = 'solvane_agent_todo_unlocked_v1'

/** Grants the badges for today's festivals; `events` are those of today. */
export function grantFestivalBadge(profile: UserProfile, events: readonly DayEvent[]): UserProfile {
  const festivals = events.filter(({ isFestival }) => isFestival).map(({ name }) => name)
  const earned = FESTIVAL_BADGES.filter(({ condition }) => festivals.includes(condition.festivalName))
  return grant(profile, earned, '[Badge] Unlocked: ', 'name')
}

/** Grants the badge for an action, such as visiting a screen. `detail` is untrusted data of a window event. */
export function grantActionBadge(profile: UserProfile, detail: unknown): UserProfile {
  const { actionId } = (detail ?? {}) as { actionId?: unknown }
  const earned = CULTURE_BADGES.filter(({ condition }) => condition.actionId === actionId)
  return grant(profile, earned, '[Badge] Unlocked by action: ', 'name')
}

/**
 * Grants the badges for chats with agents. `todoFlag` is the text stored under `AGENT_TODO_KEY`. Only the five agents
 * with the most replies count.
 */
export function grantAgentBadges(
  profile: UserProfile,
  { topAgents }: Pick<AgentChatStats, 'topAgents'>,
  todoFlag: string | undefined,
) {
  // The only badge with another condition is the one for a suggested to-do.
  const isEarned = ({ condition }: Badge) =>
    condition.type === 'agent_chat_count'
      ? topAgents.some(({ agentId, count }) => agentId === condition.agentId && count >= condition.count)
      : todoFlag === 'true'
  return grant(profile, AGENT_BADGES.filter(isEarned), '[Badge] Unlocked agent badges: ', 'id')
}

function grant(profile: UserProfile, earned: Badge[], announcement: string, label: 'id' | 'name'): UserProfile {
  const owned = profile.ownedBadges ?? []
  const gained = earned.filter(({ id }) => !owned.includes(id))
  if (gained.length === 0) return profile
  console.log(announcement + gained.map((badge) => badge[label]).join(', '))
  return { ...profile, ownedBadges: [...owned, ...gained.map(({ id }) => id)] }
}
