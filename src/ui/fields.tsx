import { Calendar, ChevronDown, Clock } from 'lucide-react'
import { type FormHTMLAttributes, type InputHTMLAttributes, type ReactNode, useId } from 'react'

/** Form controls. A field is a line to write on, with its label above and its unit at the end. */

type FieldFrameProps = { label: ReactNode; note?: ReactNode; error?: string; children: ReactNode }

function FieldFrame({ label, note, error, children }: FieldFrameProps) {
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the control is among the children.
    <label className="field" data-error={error ? true : undefined}>
      <span>{label}</span>
      <div>{children}</div>
      {(error || note) && <em role={error ? 'alert' : undefined}>{error ?? note}</em>}
    </label>
  )
}

type InputProps = Omit<InputHTMLAttributes<HTMLInputElement>, 'onChange' | 'value'> & {
  label: ReactNode
  value: string
  onChange: (value: string) => void
  note?: ReactNode
  error?: string
  /** What stands at the end of the line: a unit, a button. */
  end?: ReactNode
}

export const TextField = ({ label, value, onChange, note, error, end, ...input }: InputProps) => (
  <FieldFrame label={label} note={note} error={error}>
    <input {...input} value={value} onChange={(event) => onChange(event.target.value)} aria-invalid={!!error} />
    {end}
  </FieldFrame>
)

/** A number as the person types it: the phone shows its number keys, and the text is read when it is used. */
export const NumberField = ({ unit, ...field }: InputProps & { unit?: string }) => (
  <TextField inputMode="decimal" autoComplete="off" {...field} end={unit && <span className="unit">{unit}</span>} />
)

/** A date or time, written by us and picked by the phone. */
export function PickerField({
  type,
  label,
  value,
  onChange,
  note,
  error,
  empty = '请选择',
  ...input
}: Omit<InputProps, 'end'> & { type: 'date' | 'time' | 'datetime-local'; empty?: string }) {
  const Icon = type === 'time' ? Clock : Calendar
  return (
    <FieldFrame label={label} note={note} error={error}>
      <span className={value ? 'value nums' : 'value text-faint'}>{value.replace('T', ' ') || empty}</span>
      <input
        {...input}
        type={type}
        className="cover"
        value={value}
        onChange={(event) => onChange(event.target.value)}
        onClick={(event) => event.currentTarget.showPicker?.()}
      />
      <Icon size={18} className="pointer-events-none text-faint" />
    </FieldFrame>
  )
}

type SelectProps<Value extends string> = {
  label: string
  value: Value
  options: readonly { value: Value; label: string }[]
  onChange: (value: Value) => void
}

export const SelectField = <Value extends string>({ label, value, options, onChange }: SelectProps<Value>) => (
  <FieldFrame label={label}>
    <select value={value} onChange={(event) => onChange(event.target.value as Value)}>
      {options.map((option) => (
        <option key={option.value} value={option.value}>
          {option.label}
        </option>
      ))}
    </select>
    <ChevronDown size={18} className="pointer-events-none text-faint" />
  </FieldFrame>
)

type TextAreaProps = Omit<React.TextareaHTMLAttributes<HTMLTextAreaElement>, 'onChange'> & {
  label: string
  value: string
  onChange: (value: string) => void
  error?: string
}

export function TextArea({ label, value, onChange, error, className = '', ...area }: TextAreaProps) {
  const errorId = useId()
  return (
    <>
      <textarea
        {...area}
        className={`area ${className}`}
        aria-label={label}
        aria-describedby={error ? errorId : undefined}
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
      {error && (
        <p id={errorId} role="alert" className="mt-2 text-label text-cinnabar">
          {error}
        </p>
      )}
    </>
  )
}

type SwitchProps = { label: string; checked: boolean; onChange: (checked: boolean) => void }

export const Switch = ({ label, checked, onChange }: SwitchProps) => (
  <button
    type="button"
    className="switch"
    role="switch"
    aria-checked={checked}
    aria-label={label}
    onClick={() => onChange(!checked)}
  />
)

type ChoiceProps<Value extends string> = {
  label: string
  value: Value | undefined
  options: readonly { value: Value; label: ReactNode }[]
  onChange: (value: Value) => void
  /** How the choices stand, such as `grid-cols-3`. */
  className?: string
}

/** One out of a few, all in sight. */
export const ChoiceGroup = <Value extends string>({
  label,
  value,
  options,
  onChange,
  className = 'grid-cols-2',
}: ChoiceProps<Value>) => (
  <div role="radiogroup" aria-label={label} className={`grid gap-2 ${className}`}>
    {options.map((option) => (
      <button
        key={option.value}
        type="button"
        role="radio"
        aria-checked={option.value === value}
        className="choice"
        onClick={() => onChange(option.value)}
      >
        {option.label}
      </button>
    ))}
  </div>
)

type TabsProps<Id extends string> = {
  label: string
  value: Id
  tabs: readonly { id: Id; label: string }[]
  onChange: (id: Id) => void
}

export const Tabs = <Id extends string>({ label, value, tabs, onChange }: TabsProps<Id>) => (
  <div className="tabs" role="tablist" aria-label={label}>
    {tabs.map((tab) => (
      <button key={tab.id} type="button" role="tab" aria-selected={tab.id === value} onClick={() => onChange(tab.id)}>
        {tab.label}
      </button>
    ))}
  </div>
)

/** Fields below each other. The form stays in the page, and does not submit while an input method is composing. */
export const Form = ({
  onSubmit,
  className = '',
  ...form
}: Omit<FormHTMLAttributes<HTMLFormElement>, 'onSubmit'> & { onSubmit: () => void }) => (
  <form
    {...form}
    className={`form ${className}`}
    onKeyDown={(event) => {
      if (event.key === 'Enter' && event.nativeEvent.isComposing) event.preventDefault()
    }}
    onSubmit={(event) => {
      event.preventDefault()
      onSubmit()
    }}
  />
)
