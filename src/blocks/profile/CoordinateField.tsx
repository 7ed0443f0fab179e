import { useState } from 'react'
import { NumberField } from '@/ui/fields'
import { readNumber } from '@/utils/numbers'

type CoordinateFieldProps = { label: string; limit: number; value: number; onChange: (value: number) => void }

/** Degrees east or north as the person types them. A text that is no coordinate leaves the last one in place. */
export function CoordinateField({ label, limit, value, onChange }: CoordinateFieldProps) {
  const [text, setText] = useState(String(value))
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
        const degrees = read(typed)
        if (degrees !== undefined) onChange(degrees)
      }}
      onBlur={() => setText(String(value))}
    />
  )
}
