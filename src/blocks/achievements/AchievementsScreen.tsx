import { type ReactNode, useState } from 'react'
import { achievementManager, summarizeAchievements } from '@/services/games/achievementManager'
import {
  ACHIEVEMENT_CATEGORIES,
  ACHIEVEMENT_CATEGORY_INFO,
  type AchievementCategory,
} from '@/services/games/achievements'
import { DEFAULT_USER_ID } from '@/services/games/eventBus'
import { gameProgression } from '@/services/games/gameProgression'
import { scrollSmoothlyTo } from '@/ui/bringIntoView'
import { ChoiceLine } from '@/ui/ChoiceLine'
import { useStored } from '@/ui/hooks/useStored'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Rows } from '@/ui/rows'
import { AchievementCard } from './AchievementCard'
import { AchievementDetailModal } from './AchievementDetailModal'
import { AchievementStatsHeader } from './AchievementStatsHeader'
import { getAchievementIcon } from './achievementIcons'
import { type AchievementEntry, computeAchievementStats, listAchievements } from './achievementStats'

/** The user sees the new selection for a moment before the page scrolls. */
const SCROLL_DELAY_MS = 100

type AchievementsScreenProps = { userId?: string; onBack: () => void }
type Selection = AchievementCategory | 'all'

const SELECTIONS: readonly { value: Selection; label: ReactNode }[] = [
  { value: 'all', label: '全部' },
  ...ACHIEVEMENT_CATEGORIES.map((category) => ({ value: category, label: <CategoryName category={category} /> })),
]

export function AchievementsScreen({ userId = DEFAULT_USER_ID, onBack }: AchievementsScreenProps) {
  const data = useStored({
    read: () => achievementManager.getUserData(userId),
    subscribe: achievementManager.subscribe,
  })
  const { achievements } = data
  const level = useStored(gameProgression.snapshotOf(userId))
  const [selected, setSelected] = useState<Selection>('all')
  const [openId, setOpenId] = useState<string>()

  const entries = listAchievements(achievements)
  const openEntry = entries.find(({ achievement }) => achievement.id === openId)
  const selectAndScroll = (selection: Selection) => {
    setSelected(selection)
    setTimeout(() => scrollSmoothlyTo(document.getElementById(getAnchor(selection))), SCROLL_DELAY_MS)
  }
  return (
    <PageFrame
      title="你的成就"
      subtitle={`游戏等级 ${level.totalLevelName} • Lv.${level.totalLevel} • 积分 ${level.totalPoints}`}
      onBack={onBack}
    >
      <div id={getAnchor('all')} className="scroll-mt-24">
        <AchievementStatsHeader
          stats={computeAchievementStats(achievements, summarizeAchievements(data))}
          onCategoryClick={selectAndScroll}
          onTotalAchievementsClick={() => selectAndScroll('all')}
        />
      </div>
      <ChoiceLine
        label="成就分类"
        className="mt-section"
        value={selected}
        options={SELECTIONS}
        onChange={setSelected}
      />
      {ACHIEVEMENT_CATEGORIES.filter((category) => selected === 'all' || selected === category).map((category) => (
        <CategorySection
          key={category}
          category={category}
          entries={entries.filter(({ achievement }) => achievement.category === category)}
          onOpen={setOpenId}
        />
      ))}
      {openEntry && <AchievementDetailModal {...openEntry} isOpen onClose={() => setOpenId(undefined)} />}
    </PageFrame>
  )
}

const getAnchor = (selection: Selection) => `category-${selection}`

type CategorySectionProps = {
  category: AchievementCategory
  entries: AchievementEntry[]
  onOpen: (achievementId: string) => void
}

const CategorySection = ({ category, entries, onOpen }: CategorySectionProps) =>
  entries.length > 0 && (
    <section id={getAnchor(category)} className="scroll-mt-11 pt-8">
      <SectionHead title={<CategoryName category={category} />} />
      <Rows>
        {entries.map(({ achievement, progress }) => (
          <AchievementCard
            key={achievement.id}
            achievement={achievement}
            progress={progress}
            onClick={() => onOpen(achievement.id)}
          />
        ))}
      </Rows>
    </section>
  )

function CategoryName({ category }: { category: AchievementCategory }) {
  const { name, icon } = ACHIEVEMENT_CATEGORY_INFO[category]
  const Icon = getAchievementIcon(icon)
  return (
    <span className="flex items-center gap-2">
      <Icon size={16} className="text-soft" />
      {name}
    </span>
  )
}
