import { useEffect, useState } from 'react'
import type { AchievementUnlockedData } from '@/services/games/achievements'
import { DEFAULT_USER_ID, gameEventBus } from '@/services/games/eventBus'
import { lazyPart } from '@/ui/lazyPart'

const AchievementUnlockedPopup = lazyPart(
  async () => (await import('./AchievementUnlockedPopup')).AchievementUnlockedPopup,
  { unasked: true },
)

type Announcer = { userId: string }
const announcers: Announcer[] = []

/**
 * Shows each achievement that the user unlocks. The root has one, and so has the achievements screen: while several are
 * open, only the newest speaks, so that no popup covers its own copy.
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
