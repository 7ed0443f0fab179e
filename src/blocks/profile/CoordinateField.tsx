import { useState } from 'react'
import { NumberField } from '@/ui/fields'
import { readNumber } from '@/utils/numbers'

type Degrees = number | undefined
type CoordinateFieldProps = { label: string; limit: number; value: Degrees; onChange: (value: Degrees) => void }

const write = (value: Degrees) => (value === undefined ? '' : String(value))

/**
 * Degrees east or north as the person types them. A text that is no coordinate leaves the last one in place, and an
 * emptied field gets back what it had when it was entered.
 */
export function CoordinateField({ label, limit, value, onChange }: CoordinateFieldProps) {
  const [text, setText] = useState(write(value))
  const [entered, setEntered] = useState(value)
  const read = (typed: string) => {
    const degrees = readNumber(typed)
    return degrees !== undefined && Math.abs(degrees) <= limit ? degrees : undefined
  }
  return (
    <NumberField
      label={label}
      // The decimal keys of an iPhone have no minus sign.
      inputMode="text"
      value={text}
      onChange={(typed) => {
        setText(typed)
        const degrees = typed.trim() ? read(typed) : entered
        if (degrees !== undefined || !typed.trim()) onChange(degrees)
      }}
      onFocus={() => setEntered(value)}
      onBlur={() => setText(write(value))}
    />
  )
}
