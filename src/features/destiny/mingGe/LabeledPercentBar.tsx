import { Bar } from '@/ui/measures'
import type { Tint } from '@/ui/tint'
import { clamp } from '@/utils/numbers'

type LabeledPercentBarProps = { label: string; value: number; color: Tint }

export function LabeledPercentBar({ label, value, color }: LabeledPercentBarProps) {
  const percent = clamp(value, 0, 100)
  return (
    <li className="flex min-h-8 items-center gap-3 text-small">
      <span className="min-w-[2.5em]">{label}</span>
      <Bar percent={percent} tint={color} label={label} className="flex-1" />
      <span className="nums min-w-[3em] text-right text-soft">{percent}%</span>
    </li>
  )
}
