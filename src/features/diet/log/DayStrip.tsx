import { DayCell } from '@/ui/DayCell'
import { getDateKeyRange, noonOf, parseDateKey } from '@/utils/days'

const SHOWN_DAYS = 14
const ENGLISH_WEEKDAYS = ['SUN', 'MON', 'TUE', 'WED', 'THU', 'FRI', 'SAT']

type DayStripProps = { today: string; selected: string; onSelect: (dateKey: string) => void }

/** The last two weeks, today first. */
export const DayStrip = ({ today, selected, onSelect }: DayStripProps) => (
  <div
    role="group"
    aria-label="最近两周"
    className="-mx-gutter mt-3 flex gap-1.5 overflow-x-auto px-gutter [scrollbar-width:none]"
  >
    {getDateKeyRange(today, SHOWN_DAYS)
      .reverse()
      .map((dateKey) => {
        const day = parseDateKey(dateKey)!
        return (
          <DayCell
            key={dateKey}
            name={ENGLISH_WEEKDAYS[noonOf(day).getDay()]}
            day={day.day}
            title={dateKey}
            className="min-w-touch flex-none"
            isToday={dateKey === today}
            isChosen={dateKey === selected}
            onClick={() => onSelect(dateKey)}
          />
        )
      })}
  </div>
)
