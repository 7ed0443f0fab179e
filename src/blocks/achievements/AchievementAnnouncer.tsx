import { useEffect, useState } from 'react'
import type { AchievementUnlockedData } from '@/services/games/achievements'
import { DEFAULT_USER_ID, gameEventBus } from '@/services/games/eventBus'
import { lazyPart } from '@/ui/lazyPart'

const AchievementUnlockedPopup = lazyPart(
  async () => (await import('./AchievementUnlockedPopup')).AchievementUnlockedPopup,
  { opensAutomatically: true },
)

type Announcer = { userId: string }
const announcers: Announcer[] = []

/**
 * Shows a popup for each achievement that the user unlocks. The root and the achievements screen each render an
 * announcer; of several for the same user, only the newest shows the popup.
 */
export function AchievementAnnouncer({ userId = DEFAULT_USER_ID }: Partial<Announcer>) {
  const [unlocked, setUnlocked] = useState<AchievementUnlockedData>()
  useEffect(() => {
    const announcer = { userId }
    announcers.push(announcer)
    const unsubscribe = gameEventBus.on('achievement:unlocked', (event) => {
      if (announcers.findLast((other) => other.userId === event.userId) === announcer) setUnlocked(event.data)
    })
    return () => {
      announcers.splice(announcers.indexOf(announcer), 1)
      unsubscribe()
    }
  }, [userId])

  return unlocked && <AchievementUnlockedPopup data={unlocked} onClose={() => setUnlocked(undefined)} />
}
