import { Trash2 } from 'lucide-react'
import type { ReactNode } from 'react'
import { IconButton } from '@/ui/buttons'
import { Row } from '@/ui/rows'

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
