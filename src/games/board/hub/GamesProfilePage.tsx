import { ChevronRight } from 'lucide-react'
import { summarizeAchievements } from '@/services/games/achievementManager'
import { DEFAULT_USER_ID } from '@/services/games/eventBus'
import { Button } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { Bar } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { useAchievements, useFavoriteGames, useGamesHubStats } from './gamesHubStats'

type GamesProfilePageProps = { onBack: () => void; onOpenAchievements: () => void; onOpenData: () => void }

export function GamesProfilePage({ onBack, onOpenAchievements, onOpenData }: GamesProfilePageProps) {
  const { overview } = useGamesHubStats()
  const favorites = useFavoriteGames()
  const { unlockedCount, totalPoints, completionRate } = summarizeAchievements(useAchievements())
  const percent = Math.round(completionRate)
  return (
    <PageFrame title="个人中心" onBack={onBack}>
      <section className="pt-6">
        <SectionHead title="我的游戏档案" subtitle={DEFAULT_USER_ID} />
        <Facts
          columns={2}
          facts={[
            { name: '累计对局', value: overview.totalPlayed },
            { name: '总胜率', value: `${overview.winRate}%` },
            { name: '累计时长', value: overview.totalTimeText },
            { name: '收藏游戏', value: favorites.length },
          ]}
        />
      </section>
      <section className="mt-section">
        <SectionHead title="我的成就进度" />
        <Facts
          facts={[
            { name: '已解锁', value: unlockedCount },
            { name: '成就点', value: totalPoints },
            { name: '完成率', value: `${percent}%` },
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
