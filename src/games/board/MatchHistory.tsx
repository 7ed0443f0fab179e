import { Button } from '@/ui/buttons'
import { Modal } from '@/ui/Modal'
import { confirmDialog } from '@/ui/notices'
import { Row, Rows, RowText } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { formatRecordDate } from './dates'

type MatchRowProps = {
  outcome: 'win' | 'loss' | 'draw'
  difficulty: string
  date?: number | string
  /** Short facts by their labels, such as 步数. */
  facts: Readonly<Record<string, string | number>>
}
type MatchHistoryProps = {
  title: string
  summary: string
  /** Newest first. */
  matches: readonly (MatchRowProps & { id: string })[]
  onClear: () => void
  onClose: () => void
}

/** The recent games against the computer, with their results. */
export function MatchHistory({ title, summary, matches, onClear, onClose }: MatchHistoryProps) {
  const clear = async () => {
    // Not `askToDelete`: its button says 删除, not 清除 like the question.
    const isSure = await confirmDialog({
      title: '确定要清除所有战绩吗？',
      cancel: '保留',
      confirm: '清除',
      danger: true,
    })
    if (isSure) onClear()
  }
  const footer = matches.length > 0 && (
    <Button kind="danger" onClick={clear}>
      清除历史记录
    </Button>
  )
  return (
    <Modal title={title} onClose={onClose} footer={footer}>
      <p className="text-small text-soft">{summary}</p>
      {matches.length === 0 && <EmptyState emblem="弈" heading="暂无对局记录" />}
      <Rows as="ul">
        {matches.map(({ id, ...match }) => (
          <MatchRow key={id} {...match} />
        ))}
      </Rows>
    </Modal>
  )
}

const OUTCOMES = {
  win: { name: '胜', mark: 'bg-jade' },
  loss: { name: '负', mark: 'bg-cinnabar' },
  draw: { name: '平', mark: 'bg-faint' },
}

const MatchRow = ({ outcome, difficulty, date, facts }: MatchRowProps) => (
  <Row as="li">
    <i className={`size-1.5 rounded-full ${OUTCOMES[outcome].mark}`} />
    <RowText note={date ? formatRecordDate(date) : undefined}>
      {OUTCOMES[outcome].name} · {difficulty}
    </RowText>
    <dl className="grid grid-cols-3 gap-4 text-center text-small">
      {Object.entries(facts).map(([name, value]) => (
        <div key={name}>
          <dt className="text-faint text-label">{name}</dt>
          <dd className="nums">{value}</dd>
        </div>
      ))}
    </dl>
  </Row>
)
