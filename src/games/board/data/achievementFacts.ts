import { getAchievementIcon } from '@/blocks/achievements/achievementIcons'
import { computeCategoryStat } from '@/blocks/achievements/achievementStats'
import { summarizeAchievements, type UserAchievementData } from '@/services/games/achievementManager'
import { ACHIEVEMENT_CATEGORIES, ACHIEVEMENT_CATEGORY_INFO, findAchievement } from '@/services/games/achievements'

const MAX_RECENT_UNLOCKS = 6

/** Achievement statistics, computed from the user's progress. */
export function computeAchievementFacts(data: UserAchievementData) {
  const { totalAchievements, unlockedCount, totalPoints, completionRate } = summarizeAchievements(data)
  const unlocks = data.achievements
    .filter(({ isUnlocked }) => isUnlocked)
    .map(({ achievementId: id, unlockedAt }) => ({ id, unlockedAt, achievement: findAchievement(id) }))
  const unlockedIds = new Set(unlocks.map(({ id }) => id))
  const latestFirst = unlocks.toSorted(
    (first, second) => (second.unlockedAt?.getTime() ?? 0) - (first.unlockedAt?.getTime() ?? 0),
  )
  return {
    total: totalAchievements,
    unlockedCount,
    completionRate: Math.round(completionRate),
    points: totalPoints,
    recentUnlocks: latestFirst.slice(0, MAX_RECENT_UNLOCKS).map(({ id, unlockedAt, achievement }) => ({
      id,
      unlockedAt,
      name: achievement?.name ?? '未知成就',
      points: achievement?.points ?? 0,
    })),
    categoryStats: ACHIEVEMENT_CATEGORIES.map((category) => {
      const { total, unlocked, completionRate } = computeCategoryStat(category, unlockedIds)
      const { name, icon } = ACHIEVEMENT_CATEGORY_INFO[category]
      return { id: category, name, icon: getAchievementIcon(icon), total, unlocked, rate: Math.round(completionRate) }
    }),
  }
}
