import {
  ACHIEVEMENT_CATEGORIES,
  ACHIEVEMENT_CATEGORY_INFO,
  type AchievementCategory,
} from '@/services/games/achievements'
import { Bar, Figure } from '@/ui/measures'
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
    <dl className="grid grid-cols-3 divide-x divide-line py-8 text-center">
      <Summary label="已解锁" value={stats.unlockedAchievements} />
      <Summary label="成就点数" value={stats.totalPoints} />
      <Summary label="收集率" value={`${Math.round(stats.completionRate)}%`} />
    </dl>
    <div className="grid grid-cols-3 border-line border-y py-2 text-center large-text:grid-cols-1">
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
            <Bar percent={completionRate} tint="jade" label="进度" className="flex-1" />
            <span className="nums min-w-7 text-right text-faint">
              {unlocked}/{total}
            </span>
          </button>
        )
      })}
    </section>
  </>
)

const Summary = ({ label, value }: { label: string; value: number | string }) => (
  <div className="flex flex-col-reverse gap-2">
    <dt className="text-label text-soft">{label}</dt>
    <Figure as="dd" size="display">
      {value}
    </Figure>
  </div>
)

const Count = ({ label, value }: { label: string; value: number }) => (
  <span className="flex min-h-touch items-center justify-center gap-2 text-label text-soft">
    {label}
    <span className="nums text-body text-paper">{value}</span>
  </span>
)
