/** Form controls. A field is an underlined input with its label above, and a unit or button at its end. */

import { Calendar, ChevronDown, Clock } from 'lucide-react'
import {
  type CSSProperties,
  createContext,
  type FormHTMLAttributes,
  type InputHTMLAttributes,
  type ReactNode,
  type RefObject,
  type SubmitEvent,
  type TextareaHTMLAttributes,
  useContext,
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { clamp } from '@/utils/numbers'
import { isComposing } from './composing'
import { afterNextPaint } from './nextPaint'
import { announce } from './notices'
import { onNewElement } from './onNewElement'

/** Ids of the required fields that were empty when the form was last submitted. */
const EmptyFields = createContext<readonly string[]>([])

/** Returns the id of a field, and the error message if it was submitted empty and still is. */
function useEmptyFieldError(
  value: string,
  name: ReactNode,
  verb: '填写' | '选择',
  isLocked = false,
): [id: string, missing: string | undefined] {
  const id = useId()
  const isStillEmpty = useContext(EmptyFields).includes(id) && !value.trim() && !isLocked
  const fieldName = typeof name === 'string' ? `「${name}」` : '这一项'
  return [id, isStillEmpty ? `请${verb}${fieldName}` : undefined]
}

/** Focuses a new field. If its dialog is closed, `showModal` does so: it looks for `autofocus`, which React omits. */
const focusField = onNewElement((field) => {
  if (field.closest('dialog:not([open])')) field.setAttribute('autofocus', '')
  else field.focus()
})

/**
 * Calls `onCommit` once per edit: on blur, on Enter, on unmount, and when the application is hidden, as the phone may
 * then end it.
 */
function useCommit(value: string, onCommit: ((value: string) => void) | undefined) {
  const isEditing = useRef(false)
  const startEdit = () => {
    isEditing.current = true
  }
  const commit = () => {
    if (isEditing.current) onCommit?.(value)
    isEditing.current = false
  }
  const commitAutomatically = useEffectEvent(commit)
  const hasListener = onCommit !== undefined
  useEffect(() => {
    if (!hasListener) return
    const onHiding = () => document.hidden && commitAutomatically()
    // In the capture phase, so before the store handles the same event and saves everything.
    document.addEventListener('visibilitychange', onHiding, { capture: true })
    return () => {
      document.removeEventListener('visibilitychange', onHiding, { capture: true })
      commitAutomatically()
    }
  }, [hasListener])
  return { startEdit, commit }
}

type FieldFrameProps = { id: string; label: ReactNode; note?: ReactNode; error?: string; children: ReactNode }

function FieldFrame({ id, label, note, error, children }: FieldFrameProps) {
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the control is among the children.
    <label className="field" data-error={error ? true : undefined}>
      <span id={`${id}-label`}>{label}</span>
      <div>{children}</div>
      {(error || note) && (
        <em id={`${id}-note`} role={error ? 'alert' : undefined}>
          {error || note}
        </em>
      )}
    </label>
  )
}

/** Without this, screen readers would take all texts in the `label` for the name, also those of buttons and notes. */
const nameField = (id: string, ownName?: string) => ({
  'aria-labelledby': ownName ? undefined : `${id}-label ${id}-unit`,
  'aria-describedby': `${id}-note`,
})

type InputProps = Omit<InputHTMLAttributes<HTMLInputElement>, 'id' | 'onChange' | 'value'> & {
  label: ReactNode
  value: string
  onChange: (value: string) => void
  note?: ReactNode
  /** Replaces the note. */
  error?: string
  unit?: string
  /** Shown at the end of the line, such as a button. */
  end?: ReactNode
  /** Called when the user has finished editing, even if the text is unchanged. */
  onCommit?: (value: string) => void
}

export function TextField(props: InputProps) {
  const { label, value, onChange, onCommit, note, error, unit, end, autoFocus, ...input } = props
  const [id, missing] = useEmptyFieldError(value, input['aria-label'] ?? label, '填写', input.disabled)
  const { startEdit, commit } = useCommit(value, onCommit)
  return (
    <FieldFrame id={id} label={label} note={note} error={error || missing}>
      <input
        {...nameField(id, input['aria-label'])}
        {...input}
        id={id}
        ref={autoFocus ? focusField : undefined}
        value={value}
        onChange={(event) => {
          startEdit()
          onChange(event.target.value)
        }}
        onFocus={(event) => {
          startEdit()
          input.onFocus?.(event)
        }}
        onBlur={(event) => {
          commit()
          input.onBlur?.(event)
        }}
        onKeyDown={(event) => {
          if (event.key === 'Enter' && !isComposing(event)) commit()
          input.onKeyDown?.(event)
        }}
        aria-invalid={!!(error || missing)}
      />
      {unit && (
        <span id={`${id}-unit`} className="unit">
          {unit}
        </span>
      )}
      {end}
    </FieldFrame>
  )
}

/** Phones show a numeric keyboard. The value is the text as typed, to be parsed when it is used. */
export const NumberField = (field: Omit<InputProps, 'end'>) => (
  <TextField inputMode="decimal" autoComplete="off" {...field} />
)

/**
 * Otherwise computers accept years with six digits: a typed month would become part of the year, and `Date` can't parse
 * the result.
 */
const LAST_MOMENT = { date: '9999-12-31', 'datetime-local': '9999-12-31T23:59', time: undefined }

/** If only 26 is typed, browsers report the year 0026. */
export const isYearShort = (date: string) => date !== '' && date < '1000'

/** A date or time, shown in the same format on all phones. A tap opens the phone's own picker. */
export function PickerField({
  type,
  label,
  value: saved,
  onChange,
  note,
  error,
  empty = '请选择',
  ...input
}: Omit<InputProps, 'end' | 'autoFocus' | 'onCommit'> & { type: 'date' | 'time' | 'datetime-local'; empty?: string }) {
  /** While a typed date lacks a part, browsers report no value. The earlier one stays until it is complete. */
  const [isPartial, setIsPartial] = useState(false)
  const value = isPartial ? '' : saved
  const [id, missing] = useEmptyFieldError(value, input['aria-label'] ?? label, '选择', input.disabled)
  const hasShortYear = type !== 'time' && isYearShort(value)
  const Icon = type === 'time' ? Clock : Calendar
  return (
    <FieldFrame id={id} label={label} note={note} error={error || missing}>
      <input
        {...nameField(id, input['aria-label'])}
        {...input}
        id={id}
        ref={(field) => field?.setCustomValidity(hasShortYear ? '年份要写成四位数字' : '')}
        type={type}
        max={input.max ?? LAST_MOMENT[type]}
        className="cover"
        value={value}
        onChange={({ target }) => {
          setIsPartial(target.validity.badInput)
          if (!target.validity.badInput) onChange(target.value)
        }}
        onKeyUp={({ currentTarget }) => {
          // Browsers report that the first part was deleted, but not the last one.
          if (!isPartial || currentTarget.validity.badInput) return
          setIsPartial(false)
          onChange('')
        }}
        onBlur={({ currentTarget, relatedTarget }) => {
          // The form then asks for the missing part.
          if (currentTarget.validity.badInput && relatedTarget?.matches('[type=submit]')) return
          setIsPartial(false)
          // If a part was missing, browsers don't report that the picker has deleted the rest.
          if (isPartial && !currentTarget.validity.badInput) onChange('')
        }}
        onClick={({ nativeEvent, currentTarget }) => {
          // With a mouse, a click prepares for typing, and only the icon opens the picker.
          if ((nativeEvent as PointerEvent).pointerType !== 'mouse') currentTarget.showPicker?.()
        }}
      />
      <span className={value ? 'value nums' : 'value text-faint'} aria-hidden>
        {value.replace('T', ' ') || empty}
      </span>
      <Icon size={18} className="pointer-events-none text-faint" />
    </FieldFrame>
  )
}

type SelectProps<Value extends string> = {
  label: ReactNode
  required?: boolean
  value: Value
  options: readonly { value: Value; label: string }[]
  onChange: (value: Value) => void
}

export function SelectField<Value extends string>({ label, required, value, options, onChange }: SelectProps<Value>) {
  const [id, missing] = useEmptyFieldError(value, label, '选择')
  return (
    <FieldFrame id={id} label={label} error={missing}>
      {/* A `select` would cut off a long label instead of wrapping it. */}
      <span className="value" aria-hidden>
        {options.find((option) => option.value === value)?.label}
      </span>
      <select
        {...nameField(id)}
        id={id}
        className="cover"
        required={required}
        value={value}
        onChange={(event) => onChange(event.target.value as Value)}
      >
        {options.map((option) => (
          <option key={option.value} value={option.value}>
            {option.label}
          </option>
        ))}
      </select>
      <ChevronDown size={18} className="pointer-events-none text-faint" />
    </FieldFrame>
  )
}

/** Arranges short fields in two columns. */
export const FieldPair = ({ children }: { children: ReactNode }) => (
  <div className="grid grid-cols-2 gap-5 large-text:grid-cols-1">{children}</div>
)

/** Options whose labels are their values. */
export const asOptions = <Value extends string>(values: readonly Value[]) =>
  values.map((value) => ({ value, label: value }))

type LabelProps = {
  label: string
  /** Shows the label above the control; by default only screen readers read it. */
  showLabel?: boolean
  /** Shown at the end of the label's line, such as a button. */
  end?: ReactNode
}

function Labelled({ label, showLabel, end, children }: LabelProps & { children: ReactNode }) {
  if (!showLabel) return children
  return (
    <div>
      <div className="mb-3 flex flex-wrap items-center justify-between gap-x-3 text-small text-soft">
        <span aria-hidden>{label}</span>
        {/* Negative margins keep a button from making the line higher, unless large text wraps it below the label. */}
        {end && <div className="-my-3 flex flex-wrap gap-x-3 large-text:my-0">{end}</div>}
      </div>
      {children}
    </div>
  )
}

type SliderProps = {
  label: string
  value: number
  range: readonly [low: number, high: number]
  step?: number
  onChange: (value: number) => void
}

/** A slider without a visible label, such as beside a field with the same value. */
export function Slider({ label, value, range: [low, high], step, onChange }: SliderProps) {
  const shown = clamp(value, low, high)
  return (
    <input
      type="range"
      className="slider block"
      aria-label={label}
      min={low}
      max={high}
      step={step}
      value={shown}
      style={{ '--at': `${((shown - low) / (high - low)) * 100}%` } as CSSProperties}
      onChange={(event) => onChange(Number(event.target.value))}
    />
  )
}

type SliderFieldProps = SliderProps & {
  /** Shown in place of the value, such as "80%". */
  words?: ReactNode
  note?: ReactNode
}

export const SliderField = ({ words, note, ...slider }: SliderFieldProps) => (
  <div>
    <p className="flex flex-wrap items-baseline justify-between gap-x-3 text-small text-soft">
      {slider.label}
      <span className="nums text-faint">{words ?? slider.value}</span>
    </p>
    <Slider {...slider} />
    {note && <p className="text-faint text-label">{note}</p>}
  </div>
)

/**
 * Lets a field with the class `field-sizing-content` grow with its text in browsers without `field-sizing`. It never
 * shrinks, as the page around it could then scroll. Not a layout effect: a dialog opens in its own, which runs later.
 */
function useGrowing(area: RefObject<HTMLTextAreaElement | null>) {
  useEffect(() => {
    const field = area.current!
    if (!field.classList.contains('field-sizing-content') || CSS.supports('field-sizing: content')) return
    const { scrollHeight, clientHeight, offsetHeight } = field
    if (scrollHeight > clientHeight) field.style.height = `${scrollHeight + offsetHeight - clientHeight}px`
  })
}

type TextAreaProps = LabelProps &
  Omit<TextareaHTMLAttributes<HTMLTextAreaElement>, 'id' | 'onChange'> & {
    value: string
    onChange: (value: string) => void
    error?: string
  }

export function TextArea({
  label,
  showLabel,
  end,
  value,
  onChange,
  error: ownError,
  autoFocus,
  className = '',
  ...area
}: TextAreaProps) {
  const [id, missing] = useEmptyFieldError(value, label, '填写', area.disabled)
  const error = ownError || missing
  const errorId = useId()
  const field = useRef<HTMLTextAreaElement>(null)
  useGrowing(field)
  // Not by `ref`, which `useGrowing` needs. Layout effects also run before a dialog around the field opens.
  useLayoutEffect(() => {
    if (autoFocus) focusField(field.current)
  }, [autoFocus])
  return (
    <Labelled label={label} showLabel={showLabel} end={end}>
      <textarea
        {...area}
        id={id}
        ref={field}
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
    </Labelled>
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

type ChoiceProps<Value extends string> = LabelProps & {
  value: Value | undefined
  options: readonly { value: Value; label: ReactNode }[]
  onChange: (value: Value) => void
  /** Layout of the options, such as `grid-cols-3`. */
  className?: string
}

/** Selects one of a few options, which are all visible. */
export const ChoiceGroup = <Value extends string>({
  label,
  showLabel,
  end,
  value,
  options,
  onChange,
  className = 'grid-cols-2',
}: ChoiceProps<Value>) => (
  <Labelled label={label} showLabel={showLabel} end={end}>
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
  </Labelled>
)

type TabsProps<Id extends string> = {
  label: string
  value: Id
  tabs: readonly { id: Id; label: ReactNode }[]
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

type Field = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement
type FormProps = Omit<FormHTMLAttributes<HTMLFormElement>, 'onSubmit'> & { onSubmit: () => void }

/** `willValidate` is `false` for disabled and read-only fields, which the user can't fill in. */
const isMissing = (element: Element) => {
  const { required, willValidate, value } = element as Field
  return required && willValidate && !value.trim()
}

/** Reads out the messages that are still the same after another attempt: screen readers notice only changes. */
function readRepeatedErrors(form: HTMLFormElement) {
  const before = [...form.querySelectorAll('[role="alert"]')].map((alert) => ({ alert, text: alert.textContent ?? '' }))
  afterNextPaint(() => {
    for (const { alert, text } of before) if (alert.isConnected && alert.textContent === text) announce(text)
  })
}

/**
 * Fields below each other. Enter doesn't submit while an input method is composing. A required field that is empty or
 * blank shows our own message; the browser does all other validation.
 */
export function Form({ onSubmit, className = '', children, ...form }: FormProps) {
  const [emptyFields, setEmptyFields] = useState<readonly string[]>([])
  const submit = (event: SubmitEvent<HTMLFormElement>) => {
    event.preventDefault()
    readRepeatedErrors(event.currentTarget)
    const empty = [...event.currentTarget.elements].filter(isMissing) as Field[]
    setEmptyFields(empty.map(({ id }) => id))
    if (empty[0]) empty[0].focus()
    else if (event.currentTarget.reportValidity()) onSubmit()
  }
  return (
    <form
      {...form}
      noValidate
      className={`form ${className}`}
      onKeyDown={(event) => {
        if (event.key === 'Enter' && isComposing(event)) event.preventDefault()
      }}
      onSubmit={submit}
    >
      <EmptyFields value={emptyFields}>{children}</EmptyFields>
    </form>
  )
}
