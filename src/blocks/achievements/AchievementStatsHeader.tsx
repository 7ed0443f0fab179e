import {
  ACHIEVEMENT_CATEGORIES,
  ACHIEVEMENT_CATEGORY_INFO,
  type AchievementCategory,
} from '@/services/games/achievements'
import { Facts } from '@/ui/Facts'
import { Bar } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { getAchievementIcon } from './achievementIcons'
import type { AchievementScreenStats } from './achievementStats'

type AchievementStatsHeaderProps = {
  stats: AchievementScreenStats
  onCategoryClick: (category: AchievementCategory) => void
  onTotalAchievementsClick: () => void
}

export const AchievementStatsHeader = ({
  stats,
  onCategoryClick,
  onTotalAchievementsClick,
}: AchievementStatsHeaderProps) => (
  <>
    <Facts
      className="py-8"
      facts={[
        { name: '已解锁', value: stats.unlockedAchievements, leads: true },
        { name: '成就点数', value: stats.totalPoints },
        { name: '收集率', value: `${Math.round(stats.completionRate)}%` },
      ]}
    />
    <div className="grid grid-cols-3 gap-x-4 border-line border-y py-2 large-text:grid-cols-1">
      <button type="button" className="min-h-touch" onClick={onTotalAchievementsClick}>
        <Count label="总成就数" value={stats.totalAchievements} />
      </button>
      <Count label="最近解锁" value={stats.recentUnlocks.length} />
      <Count label="即将解锁" value={stats.nextUnlocks.length} />
    </div>
    <section className="mt-section">
      <SectionHead title="分类进度" />
      {ACHIEVEMENT_CATEGORIES.map((category) => {
        const { name, icon } = ACHIEVEMENT_CATEGORY_INFO[category]
        const { unlocked, total, completionRate } = stats.categoryStats[category]
        const Icon = getAchievementIcon(icon)
        return (
          <button
            key={category}
            type="button"
            className="flex min-h-touch w-full items-center gap-3 text-small"
            onClick={() => onCategoryClick(category)}
          >
            <Icon size={18} className="text-soft" />
            {name}
            <Bar percent={completionRate} tint="jade" className="flex-1" />
            <span className="nums min-w-7 text-right text-faint">
              {unlocked}/{total}
            </span>
          </button>
        )
      })}
    </section>
  </>
)

const Count = ({ label, value }: { label: string; value: number }) => (
  <span className="flex min-h-touch items-center gap-2 text-label text-soft">
    {label}
    <span className="nums text-body text-paper">{value}</span>
  </span>
)
