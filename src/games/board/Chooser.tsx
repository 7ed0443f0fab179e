import { ChevronDown } from 'lucide-react'

type ChooserProps<Value extends string> = {
  label: string
  value: Value
  options: readonly { value: Value; label: string }[]
  onChange: (value: Value) => void
}

/** A dropdown for rows in which a `SelectField` has no room: the options themselves name the setting. */
export const Chooser = <Value extends string>({ label, value, options, onChange }: ChooserProps<Value>) => (
  <span className="relative flex">
    <select
      aria-label={label}
      className="choice w-full appearance-none pr-6 pl-2.5"
      value={value}
      onChange={(event) => onChange(event.target.value as Value)}
    >
      {options.map((option) => (
        <option key={option.value} value={option.value}>
          {option.label}
        </option>
      ))}
    </select>
    <ChevronDown size={16} className="pointer-events-none absolute inset-y-0 right-1.5 my-auto text-faint" />
  </span>
)
