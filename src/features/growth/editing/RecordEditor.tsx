import { type ReactNode, useState } from 'react'
import { EditorSheet } from '@/ui/EditorSheet'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'

type RecordEditorProps<Fields extends object> = {
  titles: readonly [create: string, update: string]
  subtitle?: string
  saveLabel: string
  /**
   * The name under which the draft is stored, as phones end applications in the background. It contains the id of the
   * record; for a new one, which has none, the id of its profile.
   */
  draftName: string
  /** The initial fields of a new record. */
  empty: Fields
  /** The record to edit; `undefined` for a new one. */
  record?: Partial<Fields>
  /** Returns what the user has to correct before the record can be saved. */
  findProblem?: (fields: Fields) => string | undefined
  /** Resolves to a falsy value if the record could not be saved. */
  save: (fields: Fields) => Promise<unknown>
  onClose: () => void
  children: (fields: Fields, edit: (change: Partial<Fields>) => void) => ReactNode
}

const pickFields = <Fields extends object>(record: Partial<Fields>, empty: Fields): Fields =>
  Object.fromEntries(
    Object.entries(empty).map(([name, defaultValue]) => [name, record[name as keyof Fields] ?? defaultValue]),
  ) as Fields

/** The form for all kinds of family records. The draft survives a restart, but not closing the form. */
export function RecordEditor<Fields extends object>({
  titles: [create, update],
  subtitle,
  saveLabel,
  draftName,
  empty,
  record,
  findProblem,
  save,
  onClose,
  children,
}: RecordEditorProps<Fields>) {
  const [storedDraft] = useState(() => createDraft(record ? pickFields(record, empty) : empty, draftName))
  const { draft, edit, clear } = useDraft(storedDraft)
  const close = () => {
    clear()
    onClose()
  }
  const checkAndSave = async () => {
    const problem = findProblem?.(draft)
    if (problem !== undefined) return problem
    return Boolean(await save(draft))
  }
  return (
    <EditorSheet
      title={record ? update : create}
      saveLabel={saveLabel}
      save={checkAndSave}
      changed={JSON.stringify(draft) !== JSON.stringify(storedDraft.empty)}
      onClose={close}
    >
      {subtitle && <p className="-mt-2 text-faint text-label">{subtitle}</p>}
      {children(draft, edit)}
    </EditorSheet>
  )
}
