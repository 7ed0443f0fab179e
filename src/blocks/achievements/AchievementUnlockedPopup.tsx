import { Star } from 'lucide-react'
import { useEffect, useEffectEvent, useId } from 'react'
import type { AchievementUnlockedData } from '@/services/games/achievements'
import { Button } from '@/ui/buttons'
import { ModalLayer } from '@/ui/Modal'
import { Chip } from '@/ui/measures'
import { getAchievementIcon } from './achievementIcons'

const SHOWN_MS = 3000

type AchievementUnlockedPopupProps = { data: AchievementUnlockedData; onClose: () => void }

/** Announces an unlocked achievement, and closes automatically. */
export function AchievementUnlockedPopup({ data, onClose }: AchievementUnlockedPopupProps) {
  const heading = useId()
  const name = useId()
  const close = useEffectEvent(onClose)
  // biome-ignore lint/correctness/useExhaustiveDependencies: restarts the timer for another achievement.
  useEffect(() => {
    const timer = setTimeout(() => close(), SHOWN_MS)
    return () => clearTimeout(timer)
  }, [data])

  const Icon = getAchievementIcon(data.icon)
  return (
    <ModalLayer labelledBy={`${heading} ${name}`} onDismiss={onClose}>
      {/* Fills the layer, so that a tap meant for the game below doesn't close the popup. */}
      <div className="grid size-full place-items-center px-gutter">
        <div className="dialog flex w-full max-w-80 flex-col items-center text-center transition duration-move ease-out-soft starting:translate-y-4 starting:scale-95 starting:opacity-0">
          <span className="tile tile-fate">
            <span className="size-16">
              <Icon size={28} />
            </span>
          </span>
          <h2 id={heading} className="mt-5 font-display font-semibold text-title">
            成就解锁！
          </h2>
          <p id={name} className="mt-2 text-heading">
            {data.achievementName}
          </p>
          <p className="nums mt-2 flex items-center gap-1.5 text-small text-soft">
            <Star size={16} className="text-gold" />+{data.points} 成就点数
          </p>
          {data.rewards.length > 0 && (
            <div className="mt-5 text-label text-faint">
              获得奖励:
              <div className="mt-2 flex flex-wrap justify-center gap-2">
                {data.rewards.map(({ description }) => (
                  <Chip key={description}>{description}</Chip>
                ))}
              </div>
            </div>
          )}
          <Button kind="primary" className="mt-6 w-full" onClick={onClose}>
            太棒了！
          </Button>
        </div>
      </div>
    </ModalLayer>
  )
}
