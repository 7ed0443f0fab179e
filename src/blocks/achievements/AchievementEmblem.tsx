import type { Achievement } from '@/services/games/achievements'
import { tintStyle } from '@/ui/tint'
import { getAchievementIcon } from './achievementIcons'
import { ACHIEVEMENT_RARITY_STYLES } from './achievementStats'

type AchievementEmblemProps = { achievement: Achievement; isUnlocked: boolean }

/** The achievement's icon, in the colour of its rarity once it is unlocked. */
export function AchievementEmblem({ achievement: { icon, rarity }, isUnlocked }: AchievementEmblemProps) {
  const Icon = getAchievementIcon(icon)
  return (
    <span
      className={`grid size-12 flex-none place-items-center rounded-tile border ${
        isUnlocked ? 'border-(--tint) bg-(--tint)/20 text-(--tint)' : 'border-line text-faint'
      }`}
      style={tintStyle(ACHIEVEMENT_RARITY_STYLES[rarity].tint)}
    >
      <Icon size={20} />
    </span>
  )
}
