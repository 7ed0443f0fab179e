import { type XiangqiMatchRecord, xiangqiMatches } from '@/services/games/gameRecords'
import { Button } from '@/ui/buttons'
import { useStored } from '@/ui/hooks/useStored'
import { Modal } from '@/ui/Modal'
import { confirmDialog } from '@/ui/notices'
import { Row, Rows } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { formatMatchDuration } from './matches'
import { DIFFICULTY_NAMES } from './wording'

async function clearHistory() {
  const isSure = await confirmDialog({
    title: '确定要清除所有战绩吗？',
    cancel: '保留',
    confirm: '清除',
    danger: true,
  })
  if (isSure) void xiangqiMatches.write([])
}

/** The last games, newest first. */
export function HistoryModal({ onClose }: { onClose: () => void }) {
  const matches = useStored(xiangqiMatches)
  const clear = matches.length > 0 && (
    <Button kind="danger" onClick={clearHistory}>
      清除历史记录
    </Button>
  )
  return (
    <Modal title="战绩记录" onClose={onClose} footer={clear}>
      <p className="text-small text-soft">最近 {matches.length} 场对局记录</p>
      {matches.length === 0 && <EmptyState emblem="弈" heading="暂无对局记录" />}
      <Rows as="ul">
        {matches.map((match) => (
          <MatchRow key={match.id} match={match} />
        ))}
      </Rows>
    </Modal>
  )
}

function MatchRow({ match }: { match: XiangqiMatchRecord }) {
  const { difficulty = '', userColor, winner, stats } = match
  const hasWon = !!winner && winner === userColor
  const date = match.createdAt || match.date
  return (
    <Row as="li">
      <i className={`size-1.5 rounded-full ${hasWon ? 'bg-jade' : 'bg-cinnabar'}`} />
      <span className="min-w-0 flex-1">
        <span className="block">
          {hasWon ? '胜' : '负'} · {DIFFICULTY_NAMES[difficulty] ?? DIFFICULTY_NAMES.easy}
        </span>
        {date && <span className="nums block text-faint text-label">{new Date(date).toLocaleDateString('zh-CN')}</span>}
      </span>
      <dl className="grid grid-cols-3 gap-4 text-center text-small">
        <Tile name="用时">{formatMatchDuration(stats?.durationMs || match.duration || 0)}</Tile>
        <Tile name="步数">{stats?.moves || match.moves || 0}</Tile>
        <Tile name="角色">{userColor === 'b' ? '执黑' : '执红'}</Tile>
      </dl>
    </Row>
  )
}

const Tile = ({ name, children }: { name: string; children: React.ReactNode }) => (
  <div>
    <dt className="text-faint text-label">{name}</dt>
    <dd className="nums">{children}</dd>
  </div>
)
