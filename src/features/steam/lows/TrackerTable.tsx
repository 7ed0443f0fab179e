import { ChevronDown, ChevronUp, Pencil, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { Button, IconButton } from '@/ui/buttons'
import { ChoiceLine } from '@/ui/ChoiceLine'
import { deleteRecord, offerUndo } from '@/ui/deletion'
import { Facts } from '@/ui/Facts'
import { Form, TextField } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { LongRows, Row, Rows, RowText } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { toggleListItem } from '@/utils/lists'
import { sum } from '@/utils/numbers'
import { AddLine } from './AddLine'
import { TrackedGameCard } from './TrackedGameCard'
import { TrackedGameDialog } from './TrackedGameDialog'
import {
  asPublisherOptions,
  formatAmount,
  type GamePublisher,
  getLowestPrice,
  isOwned,
  type TrackedGame,
} from './trackedGames'
import { addPublisher, deletePublisher, renamePublisher, saveGame, selectPublisher, trackedGames } from './trackerStore'

type TrackerTableProps = { publishers: readonly GamePublisher[]; current: GamePublisher | undefined }

/** The games of the selected publisher, with their prices and historical lows. */
export function TrackerTable({ publishers, current }: TrackerTableProps) {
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
      <PublisherManagement publishers={publishers} current={current} />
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

function PublisherManagement({ publishers, current }: TrackerTableProps) {
  const [isOpen, setOpen] = useState(false)
  return (
    <section className="mt-6">
      <SectionHead title="发行商管理">
        <FoldToggle isOpen={isOpen} onToggle={setOpen} />
      </SectionHead>
      <ChoiceLine
        label="发行商"
        value={current?.id}
        options={asPublisherOptions(publishers)}
        onChange={selectPublisher}
      />
      <div hidden={!isOpen} className="mt-4">
        <AddLine name="发行商名称" placeholder="输入发行商名称" add={addPublisher} />
        <PublisherRows publishers={publishers} />
      </div>
    </section>
  )
}

function PublisherRows({ publishers }: { publishers: readonly GamePublisher[] }) {
  const [edited, setEdited] = useState<GamePublisher>()
  const remove = (publisher: GamePublisher) => {
    const restore = deletePublisher(publisher)
    offerUndo(`已删除「${publisher.name}」和它的游戏`, restore)
  }
  const rename = ({ id, name }: GamePublisher) => {
    if (renamePublisher(id, name)) setEdited(undefined)
  }
  return (
    <Rows as="ul" className="mt-2">
      {publishers.map((publisher) => {
        const { id, name } = publisher
        const isEdited = id === edited?.id
        return (
          <Row as="li" key={id}>
            {isEdited ? (
              <Form className="flex-1" onSubmit={() => rename(edited)}>
                <div className="flex items-end gap-3">
                  <div className="min-w-0 flex-1">
                    <TextField
                      label=""
                      aria-label="发行商名称"
                      autoFocus
                      value={edited.name}
                      onChange={(text) => setEdited({ id, name: text })}
                    />
                  </div>
                  <Button type="submit" small>
                    保存
                  </Button>
                </div>
              </Form>
            ) : (
              <>
                <RowText written>{name}</RowText>
                <IconButton icon={Pencil} size={18} label={`修改${name}`} onClick={() => setEdited(publisher)} />
              </>
            )}
            <IconButton
              icon={Trash2}
              size={18}
              label={`删除${name}`}
              className="at-edge"
              onClick={() => remove(publisher)}
            />
          </Row>
        )
      })}
    </Rows>
  )
}

type FoldToggleProps = { isOpen: boolean; onToggle: (isOpen: boolean) => void }

const FoldToggle = ({ isOpen, onToggle }: FoldToggleProps) => (
  <Button
    kind="link"
    small
    icon={isOpen ? ChevronUp : ChevronDown}
    aria-expanded={isOpen}
    onClick={() => onToggle(!isOpen)}
  >
    {isOpen ? '收起' : '展开'}
  </Button>
)
