/*
 * Renders a named figure with a bar below it, as a `dt` and `dd` pair that the caller must place
 * in a `dl`.
 */
import type { LucideIcon } from 'lucide-react'
import { Bar, Figure } from '@/ui/measures'
import { Spoken } from '@/ui/Spoken'
import type { Tint } from '@/ui/tint'

type CardMeasureProps = {
  icon?: LucideIcon
  name: string
  value: number
  /** The maximum, if it is displayed. */
  max?: number
  /**
   * From 0 to 100, calculated by the caller and independent of `max`. The collection leaves out
   * `max`, so it shows a bar without a total beside the figure.
   */
  percent: number
  tint: Tint
  /** Shows a dot, because the next draw reaches the maximum. */
  isDue?: boolean
}

export const CardMeasure = ({ icon: Icon, name, value, max, percent, tint, isDue }: CardMeasureProps) => (
  <div className="relative min-w-0">
    <dt className="flex items-center gap-1.5 text-faint text-label">
      {Icon && <Icon size={16} />}
      {name}
    </dt>
    <dd>
      <Figure as="p" size="figure" className="mt-1.5 mb-2">
        <Spoken text={max ? `${value}/${max}` : `${value}`}>
          {value}
          {max && <small className="text-faint text-small">/{max}</small>}
        </Spoken>
      </Figure>
      <Bar percent={percent} tint={tint} />
    </dd>
    {isDue && <i className="absolute top-1 right-0 size-1.5 animate-breathe rounded-full bg-ochre" />}
  </div>
)
