import { type ReactNode, useState } from 'react'
import { EditorSheet } from '@/ui/EditorSheet'
import { keptDraft, useDraft } from '@/ui/hooks/keptDraft'

type RecordEditorProps<Fields extends object> = {
  /** The titles for a new record and for one that is changed. */
  titles: readonly [create: string, update: string]
  subtitle?: string
  saveLabel: string
  /** Where the entries wait, should the phone end the application. */
  draftName: string
  /** What a new record begins with. */
  empty: Fields
  /** The one that is changed. */
  record?: Partial<Fields>
  findProblem?: (fields: Fields) => string | undefined
  /** Answers nothing when the record was not kept. */
  keep: (fields: Fields) => Promise<unknown>
  onClose: () => void
  children: (fields: Fields, edit: (change: Partial<Fields>) => void) => ReactNode
}

const pickFields = <Fields extends object>(record: Partial<Fields>, empty: Fields): Fields =>
  Object.fromEntries(
    Object.entries(empty).map(([name, usual]) => [name, record[name as keyof Fields] ?? usual]),
  ) as Fields

/** The sheet for each kind of record of the family. What was entered outlives a restart, and ends with closing. */
export function RecordEditor<Fields extends object>({
  titles: [create, update],
  subtitle,
  saveLabel,
  draftName,
  empty,
  record,
  findProblem,
  keep,
  onClose,
  children,
}: RecordEditorProps<Fields>) {
  const [place] = useState(() => keptDraft(record ? pickFields(record, empty) : empty, draftName))
  const { draft, edit, clear } = useDraft(place)
  const close = () => {
    clear()
    onClose()
  }
  return (
    <EditorSheet
      title={record ? update : create}
      saveLabel={saveLabel}
      save={async () => findProblem?.(draft) ?? !!(await keep(draft))}
      changed={JSON.stringify(draft) !== JSON.stringify(place.empty)}
      onClose={close}
    >
      {subtitle && <p className="-mt-2 text-faint text-label">{subtitle}</p>}
      {children(draft, edit)}
    </EditorSheet>
  )
}
