import { Bar } from '@/ui/measures'
import { formatMoney } from './amounts'

type ShareProps = { name: string; amount: number; total: number }

/** An amount, with a bar for its share of the total. */
export const Share = ({ name, amount, total }: ShareProps) => (
  <div>
    <p className="flex flex-wrap items-baseline justify-between gap-x-3">
      <span className="min-w-0 break-words">{name}</span>
      <span className="nums text-small text-soft">{formatMoney(amount)}</span>
    </p>
    <Bar label={name} percent={total > 0 ? Math.max(0, (amount / total) * 100) : 0} tint="soft" className="mt-2" />
  </div>
)
