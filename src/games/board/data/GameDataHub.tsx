import { useState } from 'react'
import { DEFAULT_USER_ID } from '@/services/games/eventBus'
import { gameProgression } from '@/services/games/gameProgression'
import { favoriteGames } from '@/services/games/gameRecords'
import { Facts } from '@/ui/Facts'
import { Tabs } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { Bar, Figure } from '@/ui/measures'
import { PageFooter, PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { formatRecordDate } from '../dates'
import { useAchievements } from '../hub/gamesHubStats'
import { computeAchievementFacts } from './achievementFacts'
import { formatStorageSize, listGameStorageEntries } from './gameStorage'

const TABS = [
  { id: 'saved', label: '我的收藏' },
  { id: 'achievements', label: '成就统计' },
  { id: 'backup', label: '数据备份' },
] as const
type TabId = (typeof TABS)[number]['id']

/** A read-only view of the game data on this device. */
export function GameDataHub({ onClose }: { onClose: () => void }) {
  const [tab, setTab] = useState<TabId>('saved')
  return (
    <PageFrame title="游戏数据管理" subtitle="Game Data Hub" onBack={onClose}>
      <Tabs label="游戏数据" value={tab} tabs={TABS} onChange={setTab} />
      {tab === 'saved' && <FavoriteGames />}
      {tab === 'achievements' && <AchievementFacts />}
      {tab === 'backup' && <StoredData />}
      <PageFooter lines={['Game Data Management System']} />
    </PageFrame>
  )
}

function FavoriteGames() {
  const games = useStored(favoriteGames)
  return (
    <section className="mt-section">
      <SectionHead title="游戏收藏夹" />
      {games.length === 0 && (
        <EmptyState fills emblem="藏" heading="暂无收藏游戏" text="点游戏右上角的星，它就会收在这里。" />
      )}
      <Rows as="ul">
        {games.map(({ id, title, description, addedAt }) => (
          <Row key={id} as="li">
            <RowText note={description}>{title}</RowText>
            <RecordDate time={addedAt} />
          </Row>
        ))}
      </Rows>
    </section>
  )
}

const MAX_RECENT_GAMES = 8

function AchievementFacts() {
  const facts = computeAchievementFacts(useAchievements())
  const level = useStored(gameProgression.snapshotOf(DEFAULT_USER_ID))
  const games = level.recentRecords.slice(0, MAX_RECENT_GAMES)
  return (
    <>
      <section className="mt-section">
        <SectionHead title="总体成就" />
        <Figure as="p" size="display">
          {facts.completionRate}%
        </Figure>
        <Bar percent={facts.completionRate} tint="jade" label="总体成就" className="my-6" />
        <Facts
          facts={[
            { name: '总成就', value: facts.total },
            { name: '已解锁', value: facts.unlockedCount },
            { name: '成就点数', value: facts.points },
          ]}
        />
      </section>
      <section className="mt-section">
        <SectionHead title="游戏积分等级" />
        <Figure as="p" size="figure">
          Lv.{level.totalLevel}
        </Figure>
        <p className="mt-1 text-small text-soft">
          {level.totalLevelName} · 总积分 {level.totalPoints}
        </p>
        <Bar percent={Math.round(level.totalLevelProgress * 100)} label="等级进度" className="mt-4" />
      </section>
      <section className="mt-section">
        <SectionHead title="最近对战记录" />
        {games.length === 0 && <p className="text-small text-soft">暂无记录</p>}
        <Rows as="ul">
          {games.map(({ id, gameId, createdAt, result, score, points, durationSec }) => (
            <Row key={id} as="li">
              <RowText note={`结果 ${result} · 分数 ${score} · 积分 +${points} · 时长 ${durationSec}s`}>
                {gameId}
              </RowText>
              <RecordDate time={createdAt} />
            </Row>
          ))}
        </Rows>
      </section>
      <section className="mt-section">
        <SectionHead title="分类完成情况" />
        <ul>
          {facts.categoryStats.map(({ id, name, icon: Icon, unlocked, total, rate }) => (
            <li key={id} className="flex min-h-touch flex-wrap items-center gap-3 text-small">
              <Icon size={18} className="text-soft" />
              {name}
              <Bar percent={rate} tint="jade" label={name} className="min-w-16 flex-1" />
              <span className="nums min-w-7 text-right text-faint">
                {unlocked}/{total}
              </span>
            </li>
          ))}
        </ul>
      </section>
      <section className="mt-section">
        <SectionHead title="最近解锁" />
        {facts.recentUnlocks.length === 0 && <p className="text-small text-soft">暂无解锁记录</p>}
        <Rows as="ul">
          {facts.recentUnlocks.map(({ id, name, unlockedAt, points }) => (
            <Row key={id} as="li">
              <RowText note={`成就点数 ${points}`}>{name}</RowText>
              <RecordDate time={unlockedAt} />
            </Row>
          ))}
        </Rows>
      </section>
    </>
  )
}

function StoredData() {
  const { entries, totalSize } = listGameStorageEntries()
  return (
    <section className="mt-section">
      <SectionHead title="备份概览">
        <span className="nums text-label text-soft">总大小 {formatStorageSize(totalSize)}</span>
      </SectionHead>
      <Rows as="ul">
        {entries.map(({ key, label, size, summary, updatedAt }) => (
          <Row key={key} as="li">
            <RowText
              note={
                <>
                  {summary}
                  <br />
                  更新：{formatRecordDate(updatedAt)}
                </>
              }
            >
              {label}
            </RowText>
            <span className="nums text-small text-soft">{formatStorageSize(size)}</span>
          </Row>
        ))}
      </Rows>
    </section>
  )
}

const RecordDate = ({ time }: { time: number | Date | undefined }) => (
  <span className="nums text-faint text-label">{formatRecordDate(time)}</span>
)
