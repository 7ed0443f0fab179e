import { ChevronLeft, ChevronRight } from 'lucide-react'
import { useMemo, useState } from 'react'
import { IconButton } from '@/ui/buttons'
import { DayCell } from '@/ui/DayCell'
import { useToday } from '@/ui/hooks/useToday'
import { getDateKey, noonOf, WEEKDAYS } from '@/utils/days'
import { type AlmanacLevel, listMonthCells } from './almanac'
import { JumpDialog } from './JumpDialog'

const LEVEL_DOTS: Record<AlmanacLevel, string> = { 大吉: 'bg-jade', 吉: 'bg-ochre', 平: 'bg-ochre', 凶: '' }

type MonthCalendarProps = {
  shownMonth: Date
  selected: Date
  onSelect: (date: Date) => void
  onShowMonth: (date: Date) => void
  onJump: (date: Date) => void
}

export function MonthCalendar({ shownMonth, selected, onSelect, onShowMonth, onJump }: MonthCalendarProps) {
  const today = useToday()
  const [jumping, setJumping] = useState(false)
  const year = shownMonth.getFullYear()
  const month = shownMonth.getMonth() + 1
  const cells = useMemo(() => listMonthCells(year, month), [year, month])
  const selectedKey = getDateKey(selected)
  // Month 0 is December of the year before, and month 13 January of the next.
  const changeMonth = (step: number) => onShowMonth(noonOf({ year, month: month + step, day: 1 }))
  return (
    <section>
      <div className="flex items-center justify-between">
        <IconButton icon={ChevronLeft} label="上个月" className="-ml-3" onClick={() => changeMonth(-1)} />
        <button
          type="button"
          className="nums min-h-touch break-keep px-4 text-heading"
          onClick={() => setJumping(true)}
        >
          {year} · {month}月 <span className="text-faint text-micro">▼</span>
        </button>
        <IconButton icon={ChevronRight} label="下个月" className="at-edge" onClick={() => changeMonth(1)} />
      </div>
      <div className="grid grid-cols-7 gap-y-1.5 text-center">
        {[...WEEKDAYS].map((weekday) => (
          <span key={weekday} className="py-2 text-faint text-label">
            {weekday}
          </span>
        ))}
        {cells.map(({ date, dateKey, isInMonth, level }) => (
          <DayCell
            key={dateKey}
            day={date.getDate()}
            aria-label={`${date.getMonth() + 1}月${date.getDate()}日，${level}`}
            className={isInMonth ? '' : 'text-faint'}
            isToday={dateKey === today}
            isChosen={dateKey === selectedKey}
            mark={<i className={`size-1 rounded-full ${LEVEL_DOTS[level]}`} />}
            onClick={() => onSelect(date)}
          />
        ))}
      </div>
      {jumping && (
        <JumpDialog selected={selected} year={year} month={month} onClose={() => setJumping(false)} onJump={onJump} />
      )}
    </section>
  )
}
