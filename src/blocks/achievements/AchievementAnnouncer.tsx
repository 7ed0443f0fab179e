import { useEffect, useState } from 'react'
import type { AchievementUnlockedData } from '@/services/games/achievements'
import { DEFAULT_USER_ID, gameEventBus } from '@/services/games/eventBus'
import { lazyPart } from '@/ui/lazyPart'

const AchievementUnlockedPopup = lazyPart(
  async () => (await import('./AchievementUnlockedPopup')).AchievementUnlockedPopup,
  { opensAutomatically: true },
)

/** Shows a popup above any screen when the user unlocks an achievement; of several at once, only for the last. */
export function AchievementAnnouncer() {
  const [unlocked, setUnlocked] = useState<AchievementUnlockedData>()
  useEffect(
    () =>
      gameEventBus.on('achievement:unlocked', ({ userId, data }) => {
        if (userId === DEFAULT_USER_ID) setUnlocked(data)
      }),
    [],
  )

  return unlocked && <AchievementUnlockedPopup data={unlocked} onClose={() => setUnlocked(undefined)} />
}
