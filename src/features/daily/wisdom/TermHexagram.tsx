import { HexagramFigure } from '@/ui/HexagramFigure'
import { getMonthHexagram } from '@/utils/calendar/monthHexagram'
import { getSolarTerms } from '@/utils/calendar/solarTerms'

/** The hexagram of a solar term's month, with the line that the month has brought in gold. */
export function TermHexagram({ term }: { term: string }) {
  const index = getSolarTerms(2024).findIndex(({ name }) => name === term)
  // The year's terms begin with 小寒, in the month after 子月.
  const month = (Math.floor(index / 2) + 1) % 12
  return (
    <span className="text-faint">
      <HexagramFigure lines={getMonthHexagram(month)} marked={month % 6} size={36} />
    </span>
  )
}
