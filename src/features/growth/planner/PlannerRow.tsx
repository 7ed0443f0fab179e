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

/** Such as "2025-09-01 — 2026-01-20"; wraps only between the dates. */
export const DateRangeText = ({ startDate, endDate }: DateRange) => (
  <>
    <span className="whitespace-nowrap">{startDate || '未设置'}</span> —{' '}
    <span className="whitespace-nowrap">{endDate || '未设置'}</span>
  </>
)

type PlannerRowProps = RecordActionsProps & {
  /** Shown before the text. */
  sign?: ReactNode
  note: ReactNode
  /** Shown between the text and the buttons. */
  children?: ReactNode
}

/** A record of the planner, with a button to edit it and, if `removal` is given, one to delete it. */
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
