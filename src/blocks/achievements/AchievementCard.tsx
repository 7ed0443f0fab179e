import { Star } from 'lucide-react'
import { Bar, Chip } from '@/ui/measures'
import { Row } from '@/ui/rows'
import { AchievementEmblem } from './AchievementEmblem'
import {
  ACHIEVEMENT_RARITY_STYLES,
  type AchievementEntry,
  describeAchievement,
  getProgressPercent,
} from './achievementStats'

const SHOWN_REWARDS = 2

export function AchievementCard({ achievement, progress, onClick }: AchievementEntry & { onClick: () => void }) {
  const { name, description } = describeAchievement({ achievement, progress })
  const { rarity, rewards, points } = achievement
  const { isUnlocked, currentProgress, targetProgress } = progress
  const furtherRewards = rewards.length - SHOWN_REWARDS
  return (
    <Row as="button" className="items-start gap-4 py-5" onClick={onClick}>
      <AchievementEmblem achievement={achievement} isUnlocked={isUnlocked} />
      <span className="grid min-w-0 flex-[1_1_10em] gap-2 text-label text-faint">
        <span className="flex flex-wrap items-baseline justify-between gap-x-3">
          <strong className={`font-medium text-body leading-snug ${isUnlocked ? 'text-paper' : 'text-soft'}`}>
            {name}
          </strong>
          <span className="nums inline-flex items-center gap-1 text-small text-soft">
            <Star size={14} />
            {points}
          </span>
        </span>
        <span className="text-small text-soft">{description}</span>
        <span className="flex flex-wrap gap-2">
          {isUnlocked ? <Chip tint="jade">已达成</Chip> : <Chip>进行中</Chip>}
          <Chip tint={ACHIEVEMENT_RARITY_STYLES[rarity].tint}>{rarity.toUpperCase()}</Chip>
        </span>
        {!isUnlocked && (
          <span className="nums flex items-center gap-3">
            进度 {currentProgress}/{targetProgress}
            <Bar percent={getProgressPercent(progress)} className="flex-1" />
          </span>
        )}
        {rewards.length > 0 && (
          <span>
            奖励:{' '}
            {rewards
              .slice(0, SHOWN_REWARDS)
              .map((reward) => reward.description)
              .join('、')}
            {furtherRewards > 0 && ` +${furtherRewards}`}
          </span>
        )}
      </span>
    </Row>
  )
}
