import { Plus } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/ui/buttons'
import { deleteRecord } from '@/ui/deletion'
import { Facts } from '@/ui/Facts'
import { useStored } from '@/ui/hooks/useStored'
import { toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { LongRows } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { toggleListItem } from '@/utils/lists'
import { sum } from '@/utils/numbers'
import { TrackedGameCard } from './TrackedGameCard'
import { TrackedGameDialog } from './TrackedGameDialog'
import { formatAmount, type GamePublisher, getLowestPrice, isOwned, type TrackedGame } from './trackedGames'
import { saveGame, trackedGames } from './trackerStore'

type PublisherGamesProps = { publishers: readonly GamePublisher[]; current: GamePublisher | undefined }

/** The games of the selected publisher, with their prices and historical lows. */
export function PublisherGames({ publishers, current }: PublisherGamesProps) {
  const [openIds, setOpenIds] = useState<readonly string[]>([])
  const [edited, setEdited] = useState<TrackedGame | 'new'>()
  const games = useStored(trackedGames)
    .filter(({ publisherId }) => publisherId === current?.id)
    .sort((a, b) => b.releaseDate.localeCompare(a.releaseDate))
  const toggle = (id: string) => setOpenIds((ids) => toggleListItem(ids, id))
  const save = async (game: TrackedGame) => {
    const isSaved = await saveGame(game)
    const publisher = publishers.find(({ id }) => id === game.publisherId)
    // The list shows another publisher, so the game would seem to be lost.
    if (isSaved && publisher && publisher !== current) toast(`已保存在「${publisher.name}」下`)
    return isSaved
  }
  return (
    <>
      <section className="mt-section">
        <SectionHead
          title={
            <>
              <span className="font-normal font-sans">{current?.name ?? '未知'}</span> · 数据概览
            </>
          }
        />
        <div className="flex flex-wrap items-center justify-between gap-3">
          <p className="nums text-small text-soft">
            已入库 {games.filter(isOwned).length} / {games.length}
          </p>
          <Button kind="primary" small icon={Plus} onClick={() => setEdited('new')}>
            新增游戏
          </Button>
        </div>
        <Overview games={games} />
      </section>
      <div className="mt-8">
        {games.length === 0 ? (
          <EmptyState emblem="低" heading="暂无记录，请先添加游戏或导入 CSV 数据" />
        ) : (
          <LongRows
            items={games}
            draw={(game) => (
              <TrackedGameCard
                key={game.id}
                game={game}
                isOpen={openIds.includes(game.id)}
                onToggle={() => toggle(game.id)}
                onEdit={() => setEdited(game)}
                onDelete={() => deleteRecord(trackedGames, game, game.name)}
              />
            )}
          />
        )}
      </div>
      {edited && (
        <TrackedGameDialog
          game={edited === 'new' ? undefined : edited}
          publishers={publishers}
          onSave={save}
          onClose={() => setEdited(undefined)}
        />
      )}
    </>
  )
}

function Overview({ games }: { games: readonly TrackedGame[] }) {
  const paid = sum(games.map(({ isInLibrary, entryPrice }) => (isInLibrary ? (entryPrice ?? 0) : 0)))
  // Includes family-shared games: the user would still have to buy them.
  const missing = sum(games.filter(({ isInLibrary }) => !isInLibrary).map(getLowestPrice))
  return (
    <Facts
      className="mt-4"
      columns={2}
      facts={[
        { name: '已入库总价', value: `¥${formatAmount(paid)}` },
        { name: '未入库史低', value: `¥${formatAmount(missing)}` },
      ]}
    />
  )
}
