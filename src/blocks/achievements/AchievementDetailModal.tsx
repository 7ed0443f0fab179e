import type { ReactNode } from 'react'
import { Button } from '@/ui/buttons'
import { Modal } from '@/ui/Modal'
import { Bar } from '@/ui/measures'
import { Rows } from '@/ui/rows'
import { getColour } from '@/ui/tint'
import { AchievementEmblem } from './AchievementEmblem'
import { getRewardIcon } from './achievementIcons'
import {
  ACHIEVEMENT_RARITY_STYLES,
  type AchievementEntry,
  describeAchievement,
  getProgressPercent,
} from './achievementStats'

type AchievementDetailModalProps = AchievementEntry & { isOpen: boolean; onClose: () => void }

export function AchievementDetailModal({ achievement, progress, isOpen, onClose }: AchievementDetailModalProps) {
  if (!isOpen) return null
  const { name, description } = describeAchievement({ achievement, progress })
  const { isUnlocked, unlockedAt, currentProgress, targetProgress } = progress
  const rarity = ACHIEVEMENT_RARITY_STYLES[achievement.rarity]
  return (
    <Modal title={name} closeLabel="关闭详情" onClose={onClose} footer={<Button onClick={onClose}>关闭</Button>}>
      <div className="flex items-center gap-4 pb-4">
        <AchievementEmblem achievement={achievement} isUnlocked={isUnlocked} />
        <p className="text-small text-soft">{description}</p>
      </div>
      <Rows as="dl" className="border-line border-t">
        <Fact label="状态">{isUnlocked ? '已解锁' : '未解锁'}</Fact>
        <Fact label="稀有度">
          <span style={{ color: getColour(rarity.tint) }}>{rarity.name}</span>
        </Fact>
        <Fact label="积分">+{achievement.points}</Fact>
        {!isUnlocked && (
          <Fact label="进度">
            {currentProgress}/{targetProgress}
            <Bar percent={getProgressPercent(progress)} label="进度" className="w-24" />
          </Fact>
        )}
        {unlockedAt && <Fact label="解锁时间">{unlockedAt.toLocaleDateString('zh-CN')}</Fact>}
      </Rows>
      {achievement.rewards.length > 0 && (
        <>
          <h3 className="mt-6 mb-1 text-small text-soft">奖励</h3>
          <ul>
            {achievement.rewards.map((reward) => {
              const Icon = getRewardIcon(reward.type)
              return (
                <li key={reward.description} className="flex min-h-9 items-center gap-3">
                  <Icon size={18} className="text-faint" />
                  {reward.description}
                </li>
              )
            })}
          </ul>
        </>
      )}
    </Modal>
  )
}

const Fact = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="flex min-h-12 items-center justify-between">
    <dt className="text-small text-soft">{label}</dt>
    <dd className="nums flex items-center gap-3">{children}</dd>
  </div>
)
