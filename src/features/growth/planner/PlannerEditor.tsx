import { type ReactNode, useState } from 'react'
import { Button } from '@/ui/buttons'
import { isComposing } from '@/ui/composing'
import { EditorSheet } from '@/ui/EditorSheet'
import { NumberField, PickerField, SelectField, Switch, TextField } from '@/ui/fields'
import { keptDraft, useDraft } from '@/ui/hooks/keptDraft'
import { useToday } from '@/ui/hooks/useToday'
import { readNumber } from '@/utils/numbers'
import type { Days } from './terms'

type PlannerEditorProps<Fields extends object> = {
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

/** The sheet for each kind of record of the planner. */
export function PlannerEditor<Fields extends object>({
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
}: PlannerEditorProps<Fields>) {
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

type DayFieldProps = {
  label: string
  value: string
  /** In a new record an empty day is today, also when midnight passes before it is saved. */
  isNew: boolean
  onChange: (dateKey: string) => void
}

export function DayField({ value, isNew, ...field }: DayFieldProps) {
  const today = useToday()
  return <PickerField type="date" value={value || (isNew ? today : '')} {...field} />
}

export const FieldPair = ({ children }: { children: ReactNode }) => (
  <div className="grid grid-cols-2 gap-5 large-text:grid-cols-1">{children}</div>
)

type PeriodFieldsProps = {
  period: Days
  isNew: boolean
  edit: (change: Partial<Days>) => void
}

export const PeriodFields = ({ period, isNew, edit }: PeriodFieldsProps) => (
  <FieldPair>
    <DayField label="开始日期" value={period.startDate} isNew={isNew} onChange={(startDate) => edit({ startDate })} />
    <DayField label="结束日期" value={period.endDate} isNew={false} onChange={(endDate) => edit({ endDate })} />
  </FieldPair>
)

type SwitchLineProps = { label: string; note: string; checked: boolean; onChange: (checked: boolean) => void }

export const SwitchLine = ({ label, note, checked, onChange }: SwitchLineProps) => (
  <div className="flex items-center justify-between gap-4">
    <span>
      {label}
      <span className="block text-label text-soft">{note}</span>
    </span>
    <Switch label={label} checked={checked} onChange={onChange} />
  </div>
)

export const asOptions = <Value extends string>(values: readonly Value[]) =>
  values.map((value) => ({ value, label: value }))

type ListedFieldProps = {
  label: string
  /** What is shown while nothing of the list is chosen. */
  none: string
  value: string
  options: readonly { value: string; label: string }[]
  onChange: (value: string) => void
}

/** A choice whose value may have left the list: it stays until another one is chosen. */
export const ListedField = ({ none, value, options, ...field }: ListedFieldProps) => (
  <SelectField
    {...field}
    value={options.some((option) => option.value === value) ? value : ''}
    options={[{ value: '', label: none }, ...options]}
  />
)

/** Kinds of exams or reviews, to which a person adds their own. */
export type TypeList = { types: readonly string[]; add: (type: string) => void }

type TypeFieldProps = Omit<ListedFieldProps, 'options'> & { list: TypeList; addHint: string }

export function TypeField({ list, addHint, ...field }: TypeFieldProps) {
  const [typed, setTyped] = useState('')
  const type = typed.trim()
  const add = () => {
    if (!type) return
    list.add(type)
    field.onChange(type)
    setTyped('')
  }
  return (
    <div>
      <ListedField {...field} options={asOptions(list.types)} />
      <TextField
        label=""
        aria-label={addHint}
        placeholder={addHint}
        value={typed}
        onChange={setTyped}
        onKeyDown={(event) => {
          if (event.key !== 'Enter' || !type || isComposing(event)) return
          // It adds the type, and does not save the record yet.
          event.preventDefault()
          add()
        }}
        end={
          <Button kind="link" className="justify-end" onClick={add}>
            添加
          </Button>
        }
      />
    </div>
  )
}

type ScoreFieldProps = { label: string; value: string; onChange: (text: string) => void }

export const ScoreField = (field: ScoreFieldProps) => (
  <NumberField {...field} inputMode="numeric" placeholder="0" unit="分" />
)

/** The whole part of what was typed, 0 for no number. The decimals of an earlier score stay while nobody changes it. */
export const readScore = (text: string, earlier?: number): number =>
  text === String(earlier) ? earlier! : Math.trunc(readNumber(text) ?? 0)
