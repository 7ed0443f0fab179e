import { getDateKeyRange, noonOf, parseDateKey } from '@/utils/days'

const SHOWN_DAYS = 14
const WEEKDAYS = ['SUN', 'MON', 'TUE', 'WED', 'THU', 'FRI', 'SAT']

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
          <button
            key={dateKey}
            type="button"
            className="choice min-w-12 flex-none flex-col gap-1 px-2 py-2 text-micro"
            title={dateKey}
            aria-pressed={dateKey === selected}
            aria-current={dateKey === today ? 'date' : undefined}
            onClick={() => onSelect(dateKey)}
          >
            {WEEKDAYS[noonOf(day).getDay()]}
            <span className={`figure text-heading ${dateKey === today ? 'text-gold' : 'text-paper'}`}>{day.day}</span>
            <i className={`size-1 rounded-full ${dateKey === today ? 'bg-gold' : ''}`} />
          </button>
        )
      })}
  </div>
)
