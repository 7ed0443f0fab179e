import { getSolarTerms } from '@/utils/calendar/solarTerms'

/**
 * The hexagram of a solar term's month. From 冬至 on a whole line grows from below each month until all six are whole,
 * from 夏至 on a broken one does.
 */
function getLines(term: string): { whole: boolean; newest: boolean }[] {
  const index = getSolarTerms(2024).findIndex(({ name }) => name === term)
  // The year's terms begin with 小寒, in the month whose hexagram has two whole lines.
  const month = (Math.floor(index / 2) + 2) % 12
  const growing = month >= 1 && month <= 6
  const grown = growing ? month : (month + 6) % 12
  return Array.from({ length: 6 }, (_, line) => ({
    whole: line < grown === growing,
    newest: line === grown - 1,
  }))
}

export const TermHexagram = ({ term }: { term: string }) => (
  <svg width="36" height="40" viewBox="0 0 36 40" className="text-faint" aria-hidden>
    {getLines(term).map(({ whole, newest }, line) => {
      const y = 39 - line * 7.6
      return (
        <path
          key={line}
          d={whole ? `M0 ${y}H36` : `M0 ${y}H15M21 ${y}H36`}
          stroke={newest ? 'var(--color-gold)' : 'currentColor'}
          strokeWidth="1.8"
        />
      )
    })}
  </svg>
)
