import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { formatPlayTime } from '@/services/games/playTime'
import { Figure } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { GameRecordsDialog } from './GameRecordsDialog'
import { RECORDED_GAMES, type RecordedGameId, useGamesHubStats } from './gamesHubStats'

type GamesStatsPageProps = { onBack: () => void; onOpenAchievements: () => void }

export function GamesStatsPage({ onBack, onOpenAchievements }: GamesStatsPageProps) {
  const { overview, perGame } = useGamesHubStats()
  const [recordsGame, setRecordsGame] = useState<RecordedGameId>()
  return (
    <PageFrame title="游戏统计" onBack={onBack}>
      <Rows>
        <Fact name="总对局数" note="累计游戏次数" value={overview.totalPlayed} />
        <Fact name="胜率" note="胜利场次占比" value={`${overview.winRate}%`} />
        <Fact name="游戏时长" note="累计游戏时间" value={overview.totalTimeText} />
        <Row as="button" onClick={onOpenAchievements}>
          <RowText note="查看已解锁成就">成就中心</RowText>
          <ChevronRight size={18} className="text-faint" />
        </Row>
      </Rows>
      <section className="mt-section">
        <SectionHead title="对战统计" />
        <Rows>
          {RECORDED_GAMES.map(({ id, title }) => (
            <Row key={id} as="button" onClick={() => setRecordsGame(id)}>
              <RowText note="对战局数 · 胜率">{title}</RowText>
              <span className="nums flex flex-wrap justify-end gap-x-3">
                <span className="text-soft">{perGame[id].total} 局</span>
                <span className="min-w-[3em] text-right">{perGame[id].winRate}%</span>
              </span>
            </Row>
          ))}
        </Rows>
      </section>
      <section className="mt-section">
        <SectionHead title="游戏时长统计" />
        <Rows>
          {RECORDED_GAMES.map(({ id, title }) => (
            <Row key={id} as="button" onClick={() => setRecordsGame(id)}>
              <RowText>{title}</RowText>
              <span className="nums">{formatPlayTime(perGame[id].timeMs)}</span>
            </Row>
          ))}
        </Rows>
      </section>
      <section className="mt-section">
        <SectionHead title="我的最爱" />
        <p className="font-display text-title">{overview.favoriteGame}</p>
        <p className="text-faint text-label">最常玩的游戏</p>
      </section>
      {recordsGame && <GameRecordsDialog game={recordsGame} onClose={() => setRecordsGame(undefined)} />}
    </PageFrame>
  )
}

type FactProps = { name: string; note: string; value: number | string }

const Fact = ({ name, note, value }: FactProps) => (
  <Row>
    <RowText note={note}>{name}</RowText>
    <Figure size="figure">{value}</Figure>
  </Row>
)
