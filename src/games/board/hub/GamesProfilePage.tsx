import { ChevronRight } from 'lucide-react'
import { achievementManager } from '@/services/games/achievementManager'
import { DEFAULT_USER_ID } from '@/services/games/eventBus'
import { Button } from '@/ui/buttons'
import { useStored } from '@/ui/hooks/useStored'
import { Bar } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { Figures } from '../Figures'
import { useFavoriteGames, useGamesHubStats } from './gamesHubStats'

type GamesProfilePageProps = { onBack: () => void; onOpenAchievements: () => void; onOpenData: () => void }

const achievements = {
  read: () => achievementManager.getUserData(DEFAULT_USER_ID),
  subscribe: achievementManager.subscribe,
}

export function GamesProfilePage({ onBack, onOpenAchievements, onOpenData }: GamesProfilePageProps) {
  const { overview } = useGamesHubStats()
  const favorites = useFavoriteGames()
  useStored(achievements)
  const { unlockedCount, totalPoints, completionRate } = achievementManager.getUserStats(DEFAULT_USER_ID)
  const percent = Math.round(completionRate)
  return (
    <PageFrame title="个人中心" onBack={onBack}>
      <section className="pt-6">
        <SectionHead title="我的游戏档案" subtitle={DEFAULT_USER_ID} />
        <Figures
          className="grid-cols-2"
          figures={[
            ['累计对局', overview.totalPlayed],
            ['总胜率', `${overview.winRate}%`],
            ['累计时长', overview.totalTimeText],
            ['收藏游戏', favorites.length],
          ]}
        />
      </section>
      <section className="mt-section">
        <SectionHead title="我的成就进度" />
        <Figures
          figures={[
            ['已解锁', unlockedCount],
            ['成就点', totalPoints],
            ['完成率', `${percent}%`],
          ]}
        />
        <Bar percent={percent} tint="jade" label="完成率" className="mt-5" />
        <Button className="mt-5 w-full" onClick={onOpenAchievements}>
          进入成就中心
        </Button>
      </section>
      <section className="mt-section">
        <SectionHead title="我的游戏数据工具" />
        <Rows>
          <Row as="button" onClick={onOpenData}>
            <RowText note="按个人视角查看收藏、成就统计、备份与存档数据">游戏数据管理</RowText>
            <ChevronRight size={18} className="text-faint" />
          </Row>
        </Rows>
      </section>
    </PageFrame>
  )
}
