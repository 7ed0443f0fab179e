import { useState } from 'react'
import { NumberField } from '@/ui/fields'
import { parseNumber } from '@/utils/numbers'

type Degrees = number | undefined
type CoordinateFieldProps = { label: string; limit: number; value: Degrees; onChange: (value: Degrees) => void }

/** Degrees east or north. Unlike a `CorrectedField`, it can be empty, and ignores invalid texts. */
export function CoordinateField({ label, limit, value, onChange }: CoordinateFieldProps) {
  const [typed, setTyped] = useState<{ text: string; value: Degrees }>()
  const read = (text: string) => {
    const degrees = parseNumber(text)
    return degrees !== undefined && Math.abs(degrees) <= limit ? degrees : value
  }
  return (
    <NumberField
      label={label}
      // The iPhone's decimal keyboard has no minus sign.
      inputMode="text"
      // If the value has changed from outside, the typed text is outdated.
      value={typed && typed.value === value ? typed.text : String(value ?? '')}
      onChange={(text) => {
        const degrees = text.trim() ? read(text) : undefined
        setTyped({ text, value: degrees })
        onChange(degrees)
      }}
      onBlur={() => setTyped(undefined)}
    />
  )
}
