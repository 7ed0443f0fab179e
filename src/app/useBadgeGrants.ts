import { useEffect } from 'react'
import { readText } from '@/platform/keyValueStore'
import { AGENT_TODO_KEY, grantActionBadge, grantAgentBadges, grantFestivalBadge } from '@/services/badges/grants'
import { updateProfile } from '@/services/profile/profileStore'
import { onWindowEvent } from '@/services/windowEvents'
import { useToday } from '@/ui/hooks/useToday'
import { getDayEvents } from '@/utils/calendar/dayEvents'

const FESTIVAL_CHECK_DELAY_MS = 2000
const AGENT_CHECK_DELAY_MS = 3000

/** Grants badges for festivals, for actions that features report, and for chats (checked when the screen changes). */
export function useBadgeGrants(topOverlayId: string | undefined) {
  const today = useToday()
  // biome-ignore lint/correctness/useExhaustiveDependencies: festivals change with the day.
  useEffect(() => {
    const timer = setTimeout(
      () => updateProfile((profile) => grantFestivalBadge(profile, getDayEvents(new Date()))),
      FESTIVAL_CHECK_DELAY_MS,
    )
    return () => clearTimeout(timer)
  }, [today])

  useEffect(
    () =>
      onWindowEvent('solvane_badge_action', (detail) => updateProfile((profile) => grantActionBadge(profile, detail))),
    [],
  )

  // biome-ignore lint/correctness/useExhaustiveDependencies: each change of screen restarts the timer.
  useEffect(() => {
    const timer = setTimeout(
      () => grantBadgesForChats().catch((error) => console.warn('The badges for chats could not be checked:', error)),
      AGENT_CHECK_DELAY_MS,
    )
    return () => clearTimeout(timer)
  }, [topOverlayId])
}

async function grantBadgesForChats() {
  // Imported here to keep the chats out of the first load.
  const { agentChatStore } = await import('@/services/agents/agentChatStore')
  const stats = agentChatStore.getStats()
  updateProfile((profile) => grantAgentBadges(profile, stats, readText(AGENT_TODO_KEY)))
}
