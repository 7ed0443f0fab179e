import { ChevronDown, ChevronUp } from 'lucide-react'
import { type ComponentProps, useState } from 'react'
import { readLongitudeField, readTimeField } from '@/services/profile/birthInput'
import { IconButton } from '@/ui/buttons'
import { TextField } from '@/ui/fields'
import { mod, twoDigits } from '@/utils/numbers'

type CorrectedFieldProps = Omit<ComponentProps<typeof TextField>, 'value' | 'onChange' | 'onCommit'> & {
  value: number
  /** Converts any typed text to a valid number. */
  read: (text: string) => number
  /** Formats the number. */
  write?: (value: number) => string
  onChange: (value: number) => void
}

/** A number field whose value is always valid. It shows the text as typed until it loses the focus. */
export function CorrectedField({ value, read, write = String, onChange, ...field }: CorrectedFieldProps) {
  const [typed, setTyped] = useState<{ text: string; value: number }>()
  return (
    <TextField
      inputMode="decimal"
      autoComplete="off"
      {...field}
      // If the value has changed from outside, the typed text is outdated.
      value={typed?.value === value ? typed.text : write(value)}
      onChange={(text) => {
        setTyped({ text, value: read(text) })
        onChange(read(text))
      }}
      onCommit={() => setTyped(undefined)}
    />
  )
}

type NumberProps = { label: string; note?: string; value: number; onChange: (value: number) => void }

/** The hours of a day (`count` 24) or the minutes of an hour (60). */
export function TimeField({ count, ...field }: NumberProps & { count: number }) {
  const { label, value, onChange } = field
  return (
    <CorrectedField
      {...field}
      inputMode="numeric"
      read={(text) => readTimeField(text, count - 1)}
      write={twoDigits}
      end={
        <span className="flex">
          <IconButton
            icon={ChevronDown}
            size={18}
            label={`${label}减一`}
            onClick={() => onChange(mod(value - 1, count))}
          />
          <IconButton
            icon={ChevronUp}
            size={18}
            label={`${label}加一`}
            onClick={() => onChange(mod(value + 1, count))}
          />
        </span>
      }
    />
  )
}

/** `inputMode="text"`, as western longitudes are negative, and the iPhone's decimal keyboard has no minus sign. */
export const LongitudeField = (field: NumberProps) => (
  <CorrectedField {...field} inputMode="text" unit="°E" read={readLongitudeField} />
)
