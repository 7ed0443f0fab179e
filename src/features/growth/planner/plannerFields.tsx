import { Button } from '@/ui/buttons'
import { isComposing } from '@/ui/composing'
import { asOptions, FieldPair, NumberField, PickerField, SelectField, Switch, TextField } from '@/ui/fields'
import { useToday } from '@/ui/hooks/useToday'
import { parseNumber } from '@/utils/numbers'
import type { DateRange } from './terms'

type DayFieldProps = {
  label: string
  value: string
  /** In a new record, an empty date stands for today, even if midnight passes before it is saved. */
  isNew: boolean
  onChange: (dateKey: string) => void
}

export function DayField({ value, isNew, ...field }: DayFieldProps) {
  const today = useToday()
  return <PickerField type="date" value={value || (isNew ? today : '')} {...field} />
}

type DateRangeFieldsProps = {
  period: DateRange
  isNew: boolean
  edit: (change: Partial<DateRange>) => void
}

export const DateRangeFields = ({ period, isNew, edit }: DateRangeFieldsProps) => (
  <FieldPair>
    <DayField label="开始日期" value={period.startDate} isNew={isNew} onChange={(startDate) => edit({ startDate })} />
    {/* Unlike the start, an empty end never stands for today: the end may stay open. */}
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

type ListedFieldProps = {
  label: string
  /** The label while no option is selected. */
  none: string
  value: string
  options: readonly { value: string; label: string }[]
  onChange: (value: string) => void
}

/** A select whose value may no longer be an option. The value stays until the user selects another one. */
export const ListedField = ({ none, value, options, ...field }: ListedFieldProps) => (
  <SelectField
    {...field}
    value={options.some((option) => option.value === value) ? value : ''}
    options={[{ value: '', label: none }, ...options]}
  />
)

/** The types of exams or reviews, to which the user can add more. */
export type TypeList = { types: readonly string[]; add: (type: string) => void }

/** The selected type of a record, and the text in the field for a new type. */
type ChosenType = { type: string; newType: string }

/** Adds a newly typed type to the list. Returns the type to save: the new one, or else the selected one. */
export function addNewType({ type, newType }: ChosenType, list: TypeList): string {
  const typed = newType.trim()
  if (typed) list.add(typed)
  return typed || type
}

type TypeFieldProps = Pick<ListedFieldProps, 'label' | 'none'> & {
  list: TypeList
  addHint: string
  chosen: ChosenType
  edit: (change: Partial<ChosenType>) => void
}

export function TypeField({ list, addHint, chosen, edit, ...field }: TypeFieldProps) {
  const { type, newType } = chosen
  const add = () => edit({ type: addNewType(chosen, list), newType: '' })
  return (
    <div>
      <ListedField {...field} options={asOptions(list.types)} value={type} onChange={(type) => edit({ type })} />
      <TextField
        label=""
        aria-label={addHint}
        placeholder={addHint}
        value={newType}
        onChange={(newType) => edit({ newType })}
        onKeyDown={(event) => {
          if (event.key !== 'Enter' || !newType.trim() || isComposing(event)) return
          // Only adds the type; otherwise, Enter would submit the form.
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

type ScoreFieldProps = { label: string; value: string; earlier?: number; onChange: (text: string) => void }

export function ScoreField({ earlier, ...field }: ScoreFieldProps) {
  const score = readScore(field.value, earlier)
  const isTruncated = score !== (parseNumber(field.value) ?? 0)
  return (
    <NumberField
      {...field}
      inputMode="numeric"
      placeholder="0"
      unit="分"
      note={isTruncated && `只记整数：${score}分`}
    />
  )
}

/** Parses a score, dropping decimals; 0 if it is invalid. An earlier score keeps its decimals until it is edited. */
export const readScore = (text: string, earlier?: number): number =>
  earlier !== undefined && text === String(earlier) ? earlier : Math.trunc(parseNumber(text) ?? 0)

/** An empty field shows 0 as its placeholder, so a score of 0 counts as not entered. */
export const isScoreEntered = (text: string, earlier?: number) => readScore(text, earlier) !== 0
