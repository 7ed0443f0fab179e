import { User } from 'lucide-react'
import { useState } from 'react'
import { toggleFavoriteGame } from '@/services/games/gameRecords'
import type { OpenOverlay } from '@/services/windowEvents'
import { Button } from '@/ui/buttons'
import { Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { GameCard } from './hub/GameCard'
import { useFavoriteGames, useGamesHubStats } from './hub/gamesHubStats'
import { FEATURED_COUNT, HUB_GAMES, HUB_TOOLS } from './hub/hubEntries'

type GamesHubScreenProps = {
  onNavigateToGame: (gameId: string) => void
  onOpenOverlay: OpenOverlay
}

/** No border above the first row, as its heading has a line; the right-hand stars align with the page edge. */
const CARDS =
  'facts-grid [&>:nth-child(-n+2)]:border-t-0 [&>:nth-child(even)>.icon-btn]:-mr-3 large-text:[&>:nth-child(2)]:border-t'

/** The leisure tab. Its other pages and the games open as overlays, so it keeps its scroll position. */
export function GamesHubScreen({ onNavigateToGame, onOpenOverlay }: GamesHubScreenProps) {
  const { overview } = useGamesHubStats()
  const favorites = new Set(useFavoriteGames().map(({ id }) => id))
  const [expanded, setExpanded] = useState(false)
  const openAchievements = () => onOpenOverlay('games_achievements')
  return (
    <>
      <Banner onOpenProfile={() => onOpenOverlay('games_profile')} />
      <main className="px-gutter pb-section">
        <section className="flex flex-wrap items-center justify-end pt-5">
          <div className="flex-1">
            <h2 className="whitespace-nowrap font-display font-semibold text-heading tracking-wider">游戏成就</h2>
            <Button kind="link" className="whitespace-nowrap" onClick={() => onOpenOverlay('games_stats')}>
              详细统计 →
            </Button>
          </div>
          <Total label="总局数" value={overview.totalPlayed} onClick={openAchievements} />
          <i className="h-16 w-px bg-line large-text:hidden" />
          <Total label="胜率" value={`${overview.winRate}%`} onClick={openAchievements} />
        </section>
        <section className="mt-8">
          <SectionHead title="精选游戏" />
          <div className={CARDS}>
            {HUB_GAMES.slice(0, expanded ? undefined : FEATURED_COUNT).map(({ id, ...game }) => (
              <GameCard
                key={id}
                {...game}
                onClick={() => onNavigateToGame(id)}
                isFavorite={favorites.has(id)}
                onToggleFavorite={() =>
                  void toggleFavoriteGame({ id, title: game.title, description: game.description })
                }
              />
            ))}
          </div>
          <Button className="mt-2 w-full" aria-expanded={expanded} onClick={() => setExpanded(!expanded)}>
            {expanded ? '收起精选游戏' : `展开全部游戏 (${HUB_GAMES.length})`}
          </Button>
        </section>
        <section className="mt-section">
          <SectionHead title="游戏工具" />
          <div className={CARDS}>
            {HUB_TOOLS.map(({ id, ...tool }) => (
              <GameCard key={id} {...tool} onClick={() => onOpenOverlay(id)} />
            ))}
          </div>
        </section>
        <Panel kind="line" as="section" className="mt-4">
          <h2 className="font-display font-semibold text-heading">游戏小贴士</h2>
          <p className="mt-1 text-small text-soft">适度游戏益脑，沉迷游戏伤身。合理安排时间，享受智慧乐趣。</p>
        </Panel>
      </main>
    </>
  )
}

const Banner = ({ onOpenProfile }: { onOpenProfile: () => void }) => (
  <header className="relative overflow-hidden border-line border-b px-gutter pt-7 pb-6">
    <img
      src={`${import.meta.env.BASE_URL}bg-preview.png`}
      alt="休闲娱乐"
      className="absolute top-0 right-0 h-[184px] max-w-none"
    />
    <h1 className="relative font-display font-semibold text-[2rem] leading-tight tracking-wider">休闲娱乐</h1>
    <p className="relative mt-1 text-small text-soft">放松身心 · 智慧挑战</p>
    <div className="relative mt-5 flex flex-wrap items-center justify-between gap-3">
      <p className="flex items-center gap-2 text-label text-soft">
        <i className="size-1.5 animate-breathe rounded-full bg-jade" />
        畅享游戏时光
      </p>
      <Button small icon={User} className="bg-ground" onClick={onOpenProfile}>
        个人中心
      </Button>
    </div>
  </header>
)

type TotalProps = { label: string; value: number | string; onClick: () => void }

const Total = ({ label, value, onClick }: TotalProps) => (
  <button type="button" className="px-5 text-center last:pr-0" onClick={onClick}>
    <Figure size="display" className="block">
      {value}
    </Figure>
    <span className="mt-2 block text-label text-soft">{label}</span>
  </button>
)
