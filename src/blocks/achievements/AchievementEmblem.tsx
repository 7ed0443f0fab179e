import type { CSSProperties } from 'react'
import type { Achievement } from '@/services/games/achievements'
import { getAchievementIcon } from './achievementIcons'
import { ACHIEVEMENT_RARITY_STYLES } from './achievementStats'

type AchievementEmblemProps = { achievement: Achievement; isUnlocked: boolean }

/** The achievement's icon, in the colour of its rarity once it is unlocked. */
export function AchievementEmblem({ achievement: { icon, rarity }, isUnlocked }: AchievementEmblemProps) {
  const Icon = getAchievementIcon(icon)
  const tint = { '--tint': `var(--color-${ACHIEVEMENT_RARITY_STYLES[rarity].tint})` } as CSSProperties
  return (
    <span
      className={`grid size-12 flex-none place-items-center rounded-tile border ${
        isUnlocked ? 'border-(--tint) bg-(--tint)/20 text-(--tint)' : 'border-line text-faint'
      }`}
      style={tint}
    >
      <Icon size={20} />
    </span>
  )
}
