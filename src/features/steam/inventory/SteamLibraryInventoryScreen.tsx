import { CloudDownload, FileUp, RefreshCw, Search, Tags } from 'lucide-react'
import { useEffect, useMemo, useState } from 'react'
import { classifyLibrary, libraryWork, syncOfficialMetadata } from '@/services/steam/libraryMetadata'
import { STEAM_REGIONS } from '@/services/steam/regions'
import { canReadSteamStore, hasPriceService } from '@/services/steam/steamApiClient'
import { Button, IconButton } from '@/ui/buttons'
import { ChoiceLine } from '@/ui/ChoiceLine'
import { asOptions, ChoiceGroup, Form, SelectField, Tabs } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useUnmount } from '@/ui/hooks/useUnmount'
import { PageFrame } from '@/ui/PageFrame'
import { PageMenu } from '@/ui/PageMenu'
import { LongRows } from '@/ui/rows'
import { SearchField } from '@/ui/SearchField'
import { EmptyState, FailedState, WaitingLine, WaitingState } from '@/ui/states'
import { toggleListItem } from '@/utils/lists'
import { DirectionButton } from '../games/DirectionButton'
import { PriceServiceNote } from '../games/PriceServiceNote'
import { CHINA, type Region } from '../games/regionPrice'
import {
  ALL_CATEGORIES,
  type Arrangement,
  arrangeGames,
  type GroupKey,
  groupGames,
  listCategories,
  type SortKey,
} from './arrangement'
import { GameDetails } from './GameDetails'
import { InventoryGameCard } from './InventoryGameCard'
import { InventoryGroupSection } from './InventoryGroupSection'
import { createInventory, type Inventory, type InventoryState } from './inventory'
import { LibraryCsvDialog } from './LibraryCsvDialog'

type View = 'list' | 'group'

const VIEWS: readonly { value: View; label: string }[] = [
  { value: 'list', label: '列表' },
  { value: 'group', label: '分组' },
]
const GROUPINGS: readonly { value: GroupKey; label: string }[] = [
  { value: 'category', label: '分类' },
  { value: 'provider', label: '供应商' },
]
const SORTS: readonly { value: SortKey; label: string }[] = [
  { value: 'discount', label: '折扣' },
  { value: 'price', label: '价格' },
  { value: 'name', label: '名称' },
]
const REGIONS: readonly { value: Region; label: string }[] = [
  { value: 'CN', label: CHINA },
  ...STEAM_REGIONS.map(({ code, name }) => ({ value: code, label: name })),
]

/** The user's Steam library, sorted or grouped, with the prices of any region. */
export function SteamLibraryInventoryScreen({ onBack }: { onBack: () => void }) {
  const [inventory] = useState(createInventory)
  const state = useStored(inventory.state)
  const [query, setQuery] = useState('')
  const [view, setView] = useState<View>('list')
  const [grouping, setGrouping] = useState<GroupKey>('category')
  const [arrangement, setArrangement] = useState<Arrangement>({
    category: ALL_CATEGORIES,
    sortKey: 'discount',
    direction: 'desc',
    region: 'CN',
  })
  const [csv, setCsv] = useState({ open: false, message: '' })
  const [hasTappedSync, setHasTappedSync] = useState(false)
  useEffect(() => inventory.open(), [inventory])
  useUnmount(inventory.dropPendingRequests)

  const arrange = (change: Partial<Arrangement>) => setArrangement((current) => ({ ...current, ...change }))
  const { category, sortKey, direction, region } = arrangement
  const changeQuery = (text: string) => {
    setQuery(text)
    // Shows the tab again: with an empty field, search results would look like all games of the tab.
    const isTabShown = !state.foundBy && state.loading !== 'search' && !state.failed
    if (!text && !isTabShown) void inventory.searchLibrary('')
  }
  const sync = () => {
    setHasTappedSync(true)
    void syncOfficialMetadata()
  }
  return (
    <PageFrame
      title="Steam 游戏库存"
      subtitle="Library Inventory"
      onBack={onBack}
      actions={
        <>
          <IconButton
            icon={RefreshCw}
            label="刷新库存"
            title="刷新库存"
            className={state.loading ? '*:animate-spin-slow' : ''}
            onClick={() => void inventory.reload()}
          />
          <PageMenu
            entries={[
              { icon: FileUp, label: '导入 CSV', run: () => setCsv((current) => ({ ...current, open: true })) },
              { icon: CloudDownload, label: '同步元数据', run: sync },
              { icon: Tags, label: '智能分类', run: () => void classifyLibrary() },
            ]}
          />
        </>
      }
    >
      <Form className="mt-4" onSubmit={() => void inventory.searchLibrary(query)}>
        <div className="flex items-end gap-3">
          <div className="min-w-0 flex-1">
            <SearchField name="搜索库存" placeholder="搜索..." value={query} onChange={changeQuery} />
          </div>
          <Button type="submit" small busy={state.loading === 'search'} icon={Search}>
            搜索
          </Button>
        </div>
      </Form>
      <PriceServiceNote className="mt-3" />
      <WorkStatus hasTappedSync={hasTappedSync} />
      <div className="mt-5 break-keep">
        <Tabs
          label="游戏范围"
          value={state.tab}
          tabs={[
            { id: 'all', label: `全部 ${state.counts.all}` },
            { id: 'owned', label: `已拥有 ${state.counts.owned}` },
            { id: 'wishlist', label: `愿望单 ${state.counts.wishlist}` },
          ]}
          onChange={(tab) => void inventory.chooseTab(tab)}
        />
      </div>
      <div className="mt-4 flex flex-wrap items-end gap-x-3 gap-y-3 *:[.field]:flex-[1_0_auto]">
        <SelectField label="排序" value={sortKey} options={SORTS} onChange={(value) => arrange({ sortKey: value })} />
        <DirectionButton direction={direction} className="-mx-3" onChange={(value) => arrange({ direction: value })} />
        <SelectField label="区域" value={region} options={REGIONS} onChange={(value) => arrange({ region: value })} />
        <SelectField label="视图" value={view} options={VIEWS} onChange={setView} />
      </div>
      {/* The category can only be chosen in the list, but also filters the groups. */}
      {view === 'list' ? (
        <ChoiceLine
          label="游戏分类"
          className="mt-5"
          value={category}
          options={asOptions(listCategories(state.games))}
          onChange={(value) => arrange({ category: value })}
        />
      ) : (
        <ChoiceGroup
          label="分组方式"
          className="mt-5 grid-cols-2"
          value={grouping}
          options={GROUPINGS}
          onChange={setGrouping}
        />
      )}
      <Games
        inventory={inventory}
        state={state}
        query={query}
        arrangement={arrangement}
        grouping={view === 'group' ? grouping : undefined}
      />
      {csv.open && (
        <LibraryCsvDialog
          message={csv.message}
          onMessage={(message) => setCsv((current) => ({ ...current, message }))}
          onImported={() => void inventory.reload()}
          onClose={() => setCsv((current) => ({ ...current, open: false }))}
        />
      )}
    </PageFrame>
  )
}

/** The progress of a sync or classification of the library, and why a sync is impossible on this device. */
function WorkStatus({ hasTappedSync }: { hasTappedSync: boolean }) {
  const { running, status } = useStored(libraryWork)
  return (
    <>
      {running && <WaitingLine className="mt-3" text={status} />}
      {!running && status && (
        <p role="status" className="mt-3 text-small text-soft">
          {status}
        </p>
      )}
      {/* Without a price service, `PriceServiceNote` already says this. */}
      {hasTappedSync && !canReadSteamStore() && hasPriceService() && (
        <p className="mt-3 text-faint text-label">
          同步元数据只能在手机应用中进行，并需在「代理设置」中启用代理、选择「跟随系统」。
        </p>
      )}
    </>
  )
}

type GamesProps = {
  inventory: Inventory
  state: InventoryState
  query: string
  arrangement: Arrangement
  grouping: GroupKey | undefined
}

function Games({ inventory, state, query, arrangement, grouping }: GamesProps) {
  const { games, foundBy, owned, wishlist, loading, failed, settledIds } = state
  const [openId, setOpenId] = useState<number>()
  const [folded, setFolded] = useState<readonly string[]>([])
  // Search results may match by their English names, so they are not filtered again by the same text.
  const text = query.trim() === foundBy ? '' : query
  const shown = useMemo(() => arrangeGames(games, text, arrangement), [games, text, arrangement])
  const opened = games.find(({ id }) => id === openId)

  if (shown.length === 0 && !opened) {
    if (loading) return <WaitingState text={loading === 'tab' ? '正在载入库数据...' : '加载中...'} />
    if (failed) {
      return (
        <FailedState heading="库存读取失败">
          <Button onClick={() => void inventory.reload()}>重新读取</Button>
        </FailedState>
      )
    }
    return owned.size + wishlist.size === 0 ? (
      <EmptyState emblem="库" heading="暂无同步数据" text="请先在「Steam比价工具」中同步游戏库，再回来查看库存展示。" />
    ) : (
      <EmptyState emblem="寻" heading="没有匹配的游戏" text="尝试更换筛选或搜索关键词。" />
    )
  }
  const { region } = arrangement
  const shared = { region, onOpen: setOpenId, onRendered: inventory.requestMissingData }
  return (
    <div className="mt-4" aria-busy={!!loading}>
      {grouping ? (
        [...groupGames(shown, grouping)].map(([name, group], index) => {
          const key = `${grouping} ${name}`
          return (
            <InventoryGroupSection
              key={key}
              name={name}
              games={group}
              isFirst={index === 0}
              isOpen={!folded.includes(key)}
              onToggle={() => setFolded((keys) => toggleListItem(keys, key))}
              owned={owned}
              wishlist={wishlist}
              {...shared}
            />
          )
        })
      ) : (
        <LongRows
          items={shown}
          draw={(game) => (
            <InventoryGameCard
              key={game.id}
              game={game}
              isOwned={owned.has(game.id)}
              isWished={wishlist.has(game.id)}
              {...shared}
            />
          )}
        />
      )}
      {opened && (
        <GameDetails
          game={opened}
          isAwaited={!!opened.isStub && !settledIds.has(opened.id)}
          onClose={() => setOpenId(undefined)}
        />
      )}
    </div>
  )
}
