import type { UserAchievementStats } from '@/services/games/achievementManager'
import {
  ACHIEVEMENT_CATEGORIES,
  ACHIEVEMENTS,
  type Achievement,
  type AchievementCategory,
  type AchievementProgress,
  type AchievementRarity,
} from '@/services/games/achievements'
import type { Tint } from '@/ui/tint'

/** The rarities with their colours. The rarest comes first, as `listAchievements` sorts by this order. */
export const ACHIEVEMENT_RARITY_STYLES: Record<AchievementRarity, { name: string; tint: Tint }> = {
  legendary: { name: '传说', tint: 'gold' },
  epic: { name: '史诗', tint: 'accent-healing' },
  rare: { name: '稀有', tint: 'azure' },
  common: { name: '普通', tint: 'soft' },
}
const MAX_HIGHLIGHTS = 3
const RARITIES = Object.keys(ACHIEVEMENT_RARITY_STYLES)

export type AchievementCategoryStat = {
  total: number
  unlocked: number
  /** Percent. */
  completionRate: number
  totalPoints: number
}
export type AchievementScreenStats = {
  totalAchievements: number
  unlockedAchievements: number
  totalPoints: number
  completionRate: number
  categoryStats: Record<AchievementCategory, AchievementCategoryStat>
  /** The last three that are unlocked, in stored order ("最近解锁"). */
  recentUnlocks: AchievementProgress[]
  /** The three that are nearest to their targets ("即将解锁"). */
  nextUnlocks: AchievementProgress[]
}

/** The share of the target that is reached, in percent. */
export const getProgressPercent = ({ currentProgress, targetProgress }: AchievementProgress) =>
  Math.min(100, (currentProgress / targetProgress) * 100)

export function computeAchievementStats(
  progress: AchievementProgress[],
  { totalAchievements, totalPoints, completionRate }: UserAchievementStats,
): AchievementScreenStats {
  const unlocked = progress.filter(({ isUnlocked }) => isUnlocked)
  const started = progress.filter(({ isUnlocked, currentProgress }) => !isUnlocked && currentProgress > 0)
  const unlockedIds = new Set(unlocked.map(({ achievementId }) => achievementId))
  const categoryStats = ACHIEVEMENT_CATEGORIES.map((category) => [category, computeCategoryStat(category, unlockedIds)])
  return {
    totalAchievements,
    unlockedAchievements: unlocked.length,
    totalPoints,
    completionRate,
    categoryStats: Object.fromEntries(categoryStats),
    recentUnlocks: unlocked.slice(-MAX_HIGHLIGHTS),
    nextUnlocks: started.sort((a, b) => getProgressPercent(b) - getProgressPercent(a)).slice(0, MAX_HIGHLIGHTS),
  }
}

export function computeCategoryStat(
  category: AchievementCategory,
  unlockedIds: ReadonlySet<string>,
): AchievementCategoryStat {
  const all = ACHIEVEMENTS.filter((achievement) => achievement.category === category)
  const unlocked = all.filter(({ id }) => unlockedIds.has(id))
  return {
    total: all.length,
    unlocked: unlocked.length,
    completionRate: all.length > 0 ? (unlocked.length / all.length) * 100 : 0,
    totalPoints: unlocked.reduce((sum, { points }) => sum + points, 0),
  }
}

export type AchievementEntry = { achievement: Achievement; progress: AchievementProgress }

/** The achievements for which the user has a progress record: unlocked ones first, then by rarity. */
export function listAchievements(progress: AchievementProgress[]): AchievementEntry[] {
  const records = new Map(progress.map((record) => [record.achievementId, record]))
  const entries = ACHIEVEMENTS.flatMap((achievement) => {
    const record = records.get(achievement.id)
    return record ? [{ achievement, progress: record }] : []
  })
  return entries.sort(
    (a, b) =>
      Number(b.progress.isUnlocked) - Number(a.progress.isUnlocked) ||
      RARITIES.indexOf(a.achievement.rarity) - RARITIES.indexOf(b.achievement.rarity) ||
      a.achievement.sortOrder - b.achievement.sortOrder,
  )
}

/** A hidden achievement shows neither name nor task before it is unlocked. */
export function describeAchievement({ achievement, progress }: AchievementEntry) {
  if (achievement.isHidden && !progress.isUnlocked) return { name: '???', description: '解锁后可见' }
  return { name: achievement.name, description: achievement.description }
}
