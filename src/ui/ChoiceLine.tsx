import type { ReactNode } from 'react'

type ChoiceLineProps<Value extends string> = {
  label: string
  value: Value | undefined
  options: readonly { value: Value; label: ReactNode }[]
  onChange: (value: Value) => void
  className?: string
}

/** Selects one of many options, in a row that scrolls sideways. */
export const ChoiceLine = <Value extends string>({
  label,
  value,
  options,
  onChange,
  className = '',
}: ChoiceLineProps<Value>) => (
  <div
    role="group"
    aria-label={label}
    className={`-mx-gutter flex gap-2 overflow-x-auto px-gutter [scrollbar-width:none] ${className}`}
  >
    {options.map((option) => (
      <button
        key={option.value}
        type="button"
        className="choice flex-none"
        aria-pressed={option.value === value}
        onClick={() => onChange(option.value)}
      >
        {option.label}
      </button>
    ))}
  </div>
)
