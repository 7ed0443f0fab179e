import type { CSSProperties } from 'react'
import { ChoiceGroup } from '@/ui/fields'

type DifficultyBarProps<Id extends string> = {
  value: Id
  /** The easiest first. The selected one has its `color`, or the accent colour. */
  difficulties: Readonly<Record<Id, { label: string; color?: string }>>
  onChange: (difficulty: Id) => void
}

export function DifficultyBar<Id extends string>({ value, difficulties, onChange }: DifficultyBarProps<Id>) {
  const options = (Object.keys(difficulties) as Id[]).map((id) => ({ value: id, label: difficulties[id].label }))
  const { color } = difficulties[value]
  return (
    <div style={color ? ({ '--accent': color } as CSSProperties) : undefined}>
      <ChoiceGroup label="难度" className="grid-cols-3" value={value} options={options} onChange={onChange} />
    </div>
  )
}
