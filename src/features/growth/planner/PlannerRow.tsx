import { Pencil, Trash2 } from 'lucide-react'
import type { ReactNode } from 'react'
import { IconButton } from '@/ui/buttons'
import { askToDelete } from '@/ui/deletion'
import { Row, RowText } from '@/ui/rows'
import { alertIfNotSaved, DATA_UNCHANGED } from '@/ui/saving'
import type { DateRange } from './terms'

type Removal = { question: string; remove: () => Promise<boolean> }

type RecordActionsProps = { name: string; onEdit: () => void; removal?: Removal }

export function RecordActions({ name, onEdit, removal }: RecordActionsProps) {
  const askToRemove = async ({ question, remove }: Removal) => {
    if (await askToDelete(question, name)) await alertIfNotSaved(remove(), DATA_UNCHANGED)
  }
  return (
    <span className="flex flex-none">
      <IconButton
        icon={Pencil}
        size={18}
        label={`编辑 ${name}`}
        className={removal ? '' : 'at-edge'}
        onClick={onEdit}
      />
      {removal && (
        <IconButton
          icon={Trash2}
          size={18}
          label={`删除 ${name}`}
          className="at-edge"
          onClick={() => askToRemove(removal)}
        />
      )}
    </span>
  )
}

/** From one day to another, neither of which is broken. */
export const DateRangeText = ({ startDate, endDate }: DateRange) => (
  <>
    <span className="whitespace-nowrap">{startDate || '未设置'}</span> —{' '}
    <span className="whitespace-nowrap">{endDate || '未设置'}</span>
  </>
)

type PlannerRowProps = RecordActionsProps & {
  /** What stands before the words. */
  sign?: ReactNode
  note: ReactNode
  /** What stands between the words and the buttons. */
  children?: ReactNode
}

/** One record of the planner, which can be changed and, where it may go, deleted. */
export const PlannerRow = ({ sign, note, children, ...actions }: PlannerRowProps) => (
  <Row as="li">
    {sign}
    <RowText note={note}>
      <span className="[overflow-wrap:anywhere]">{actions.name}</span>
    </RowText>
    <span
      className={`ml-auto flex items-center gap-3 ${children ? 'large-text:basis-full large-text:justify-end' : ''}`}
    >
      {children}
      <RecordActions {...actions} />
    </span>
  </Row>
)
