import { Trash2 } from 'lucide-react'
import type { ReactNode } from 'react'
import { IconButton } from '@/ui/buttons'
import { WhenNear } from '@/ui/Later'
import { Row, Rows } from '@/ui/rows'

/** So many rows are drawn at once: those of earlier months wait until somebody scrolls there. */
const ROWS_AT_ONCE = 30

type Reading = { id: string }
type ReadingHistoryProps<Record extends Reading> = {
  /** The newest first. */
  records: readonly Record[]
  draw: (record: Record) => ReactNode
}

export const ReadingHistory = <Record extends Reading>({ records, draw }: ReadingHistoryProps<Record>) => (
  <>
    <Rows as="ul" className="not-first-of-type:border-line not-first-of-type:border-t">
      {records.slice(0, ROWS_AT_ONCE).map(draw)}
    </Rows>
    {records.length > ROWS_AT_ONCE && (
      <WhenNear room="100dvh">
        <ReadingHistory records={records.slice(ROWS_AT_ONCE)} draw={draw} />
      </WhenNear>
    )}
  </>
)

type ReadingRowProps = { dateKey: string; time: string; onDelete: () => void; children: ReactNode }

export const ReadingRow = ({ dateKey, time, onDelete, children }: ReadingRowProps) => (
  <Row as="li">
    <span className="nums text-label text-soft">
      {dateKey}
      <span className="block text-faint">{time}</span>
    </span>
    {children}
    <IconButton
      icon={Trash2}
      size={18}
      label={`删除 ${dateKey} ${time}`}
      title="删除"
      className="at-edge ml-auto"
      onClick={onDelete}
    />
  </Row>
)
