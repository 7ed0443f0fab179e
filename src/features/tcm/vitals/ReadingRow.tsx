import { Trash2 } from 'lucide-react'
import type { ReactNode } from 'react'
import { IconButton } from '@/ui/buttons'
import { Row } from '@/ui/rows'
import { Spoken } from '@/ui/Spoken'

type ReadingRowProps = {
  dateKey: string
  time: string
  /** The value with its unit, for screen readers. */
  value: string
  /** Everything else in the children, for screen readers. */
  details: string
  onDelete: () => void
  children: ReactNode
}

export const ReadingRow = ({ dateKey, time, value, details, onDelete, children }: ReadingRowProps) => (
  <Row as="li">
    <Spoken text={`${dateKey} ${time}，${value}，${details}`}>
      <span className="nums text-label text-soft">
        {dateKey}
        <span className="block text-faint">{time}</span>
      </span>
      {children}
    </Spoken>
    <IconButton
      icon={Trash2}
      size={18}
      label={`删除 ${dateKey} ${time}，${value}`}
      title="删除"
      className="at-edge ml-auto"
      onClick={onDelete}
    />
  </Row>
)
