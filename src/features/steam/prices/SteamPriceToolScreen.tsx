import { RefreshCw, Search } from 'lucide-react'
import { useEffect, useState } from 'react'
import { Button } from '@/ui/buttons'
import { Form, SelectField, Tabs } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useUnmount } from '@/ui/hooks/useUnmount'
import { PageFrame } from '@/ui/PageFrame'
import { LongRows } from '@/ui/rows'
import { SearchField } from '@/ui/SearchField'
import { EmptyState, FailedState, WaitingState } from '@/ui/states'
import { DirectionButton } from '../games/DirectionButton'
import { PriceServiceNote } from '../games/PriceServiceNote'
import { LibrarySyncPanel } from './LibrarySyncPanel'
import { createLibrarySync } from './librarySync'
import { PriceToolGameCard } from './PriceToolGameCard'
import { createPriceTool, type LibraryTab, type PriceTool, type PriceToolState, type SortKey } from './priceTool'

const SORTS: readonly { value: SortKey; label: string }[] = [
  { value: 'name', label: '名称排序' },
  { value: 'price', label: '价格排序' },
  { value: 'discount', label: '折扣排序' },
]

/** Searches games and their prices, and lists the user's library. */
export function SteamPriceToolScreen({ onBack }: { onBack: () => void }) {
  const [{ tool, sync }] = useState(() => {
    const tool = createPriceTool()
    return { tool, sync: createLibrarySync(tool) }
  })
  const [query, setQuery] = useState('')
  const state = useStored(tool.state)
  const syncState = useStored(sync.state)
  useEffect(() => void tool.open(), [tool])
  useUnmount(() => {
    tool.close()
    sync.close()
  })
  return (
    <PageFrame title="Steam 比价助手" subtitle="Steam Price Comparison" onBack={onBack}>
      <Form className="mt-4" onSubmit={() => void tool.runGameSearch(query)}>
        <div className="flex items-end gap-3">
          <div className="min-w-0 flex-1">
            <SearchField name="搜索游戏" placeholder="搜索游戏名称 (中文/英文)..." value={query} onChange={setQuery} />
          </div>
          <Button type="submit" small busy={state.searching} icon={Search}>
            搜索
          </Button>
        </div>
      </Form>
      <PriceServiceNote className="mt-3" />
      <p role="status" className="mt-3 text-small text-soft empty:hidden">
        {/* While the sync panel is open, it shows the error. */}
        {!(syncState.open && syncState.error) && state.status}
      </p>
      <LibraryTabs state={state} onChoose={(tab) => void tool.loadTabGames(tab)} />
      <div className="mt-4 flex flex-wrap items-end gap-x-2 gap-y-3 *:[.field]:flex-[1_0_auto]">
        <SelectField
          label="排序"
          value={state.sortKey}
          options={SORTS}
          onChange={(sortKey) => tool.sortBy({ sortKey })}
        />
        <DirectionButton direction={state.direction} onChange={(direction) => tool.sortBy({ direction })} />
        <Button small icon={RefreshCw} aria-expanded={syncState.open} onClick={sync.toggle}>
          同步设置
        </Button>
      </div>
      {syncState.open && <LibrarySyncPanel sync={sync} />}
      <Games tool={tool} state={state} query={query} />
    </PageFrame>
  )
}

type LibraryTabsProps = { state: PriceToolState; onChoose: (tab: LibraryTab) => void }

/** After a search, the first tab shows its results; a tap on it shows all games again. */
function LibraryTabs({ state: { tab, counts }, onChoose }: LibraryTabsProps) {
  const withCount = (label: string, count: number) => (count > 0 ? `${label} (${count})` : label)
  return (
    <div className="mt-5 break-keep">
      <Tabs
        label="游戏范围"
        value={tab === 'search' ? 'all' : tab}
        tabs={[
          { id: 'all', label: tab === 'search' ? '搜索结果' : `全部 (${counts.all})` },
          { id: 'wishlist', label: withCount('愿望单', counts.wishlist) },
          { id: 'owned', label: withCount('库存', counts.owned) },
        ]}
        onChange={onChoose}
      />
    </div>
  )
}

const EMPTY_TABS: Readonly<Record<LibraryTab, string>> = { all: '库存', wishlist: '愿望单', owned: '库存' }

type GamesProps = { tool: PriceTool; state: PriceToolState; query: string }

function Games({ tool, state, query }: GamesProps) {
  const { tab, shown, error, loading, searching, owned, wishlist } = state
  if (error) {
    return (
      <FailedState heading={error}>
        {tab !== 'search' && <Button onClick={() => void tool.loadTabGames(tab)}>点击重试</Button>}
      </FailedState>
    )
  }
  if (shown.length === 0) {
    if (loading || searching) return <WaitingState text="Loading Data..." />
    if (tab !== 'search') {
      return <EmptyState emblem="游" heading={`暂无${EMPTY_TABS[tab]}游戏`} text={`No games in ${tab}`} />
    }
    // The field is empty if the user has cleared it after the search.
    return query.trim() ? (
      <EmptyState emblem="寻" heading="未找到相关游戏" text="No games found" />
    ) : (
      <EmptyState emblem="寻" heading="搜一搜，发现惊喜" text="Search for games" />
    )
  }
  return (
    <div className="mt-4" aria-busy={loading || searching}>
      <LongRows
        items={shown}
        draw={(game) => (
          <PriceToolGameCard
            key={game.id}
            game={game}
            isOwned={owned.has(game.id) || !!game.owned}
            isWished={wishlist.has(game.id) || !!game.wishlist}
            onRendered={tool.requestMissingData}
          />
        )}
      />
    </div>
  )
}
