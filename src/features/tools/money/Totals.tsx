import { Bar, Figure } from '@/ui/measures'
import { formatMoney } from './ownList'

type TotalsProps = { totals: readonly { name: string; amount: number; className?: string }[] }

/** Two sums side by side. */
export const Totals = ({ totals }: TotalsProps) => (
  <dl className="mt-section grid grid-cols-2 gap-x-6 gap-y-4 border-line border-y py-5 large-text:grid-cols-1">
    {totals.map(({ name, amount, className }) => (
      <div key={name}>
        <dt className="text-label text-soft">{name}</dt>
        <Figure as="dd" size="figure" className={`mt-2 ${className ?? ''}`}>
          {formatMoney(amount)}
        </Figure>
      </div>
    ))}
  </dl>
)

type ShareProps = { name: string; amount: number; total: number }

/** A sum as its part of the whole. */
export const Share = ({ name, amount, total }: ShareProps) => (
  <div>
    <p className="flex flex-wrap items-baseline justify-between gap-x-3">
      <span className="min-w-0 break-words">{name}</span>
      <span className="nums text-small text-soft">{formatMoney(amount)}</span>
    </p>
    <Bar label={name} percent={total > 0 ? Math.max(0, (amount / total) * 100) : 0} tint="soft" className="mt-2" />
  </div>
)
