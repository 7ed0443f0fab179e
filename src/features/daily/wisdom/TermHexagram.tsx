import { HexagramFigure } from '@/ui/HexagramFigure'
import { getMonthHexagram } from '@/utils/calendar/monthHexagram'
import { getSolarTerms } from '@/utils/calendar/solarTerms'

/**
 * The hexagram of a solar term's month. One line changes each month, from the lowest up; the one of this month is gold.
 */
export function TermHexagram({ term }: { term: string }) {
  // The order of the terms is the same in every year.
  const index = getSolarTerms(2024).findIndex(({ name }) => name === term)
  // The list begins with 小寒, which belongs to month 1; month 0 is 子月.
  const month = (Math.floor(index / 2) + 1) % 12
  return (
    <span className="text-faint">
      <HexagramFigure lines={getMonthHexagram(month)} marked={month % 6} size={36} />
    </span>
  )
}
