import { Facts } from '@/ui/Facts'
import { ChoiceGroup } from '@/ui/fields'
import { useToday } from '@/ui/hooks/useToday'
import { Spoken } from '@/ui/Spoken'
import { noonOf, WEEKDAYS } from '@/utils/days'
import { sum, twoDigits } from '@/utils/numbers'
import { MonthBar, type useShownMonth } from '../MonthBar'
import { countDaysInMonth, parseMonthKey } from '../months'
import { getDaysDone } from './habitDays'
import type { Habit } from './habitStore'

type HabitStatsProps = {
  habits: readonly Habit[]
  /** The selected habit; empty for all. */
  habitId: string
  onChoose: (habitId: string) => void
  month: ReturnType<typeof useShownMonth>
}

export function HabitStats({ habits, habitId, onChoose, month: { shown, step } }: HabitStatsProps) {
  const habit = habits.find(({ id }) => id === habitId)
  const daysDone = (habit ? [habit] : habits).map((each) => getDaysDone(each, shown))
  // With several habits, a day counts once for each that was done.
  const total = sum(daysDone.map((days) => days.length))
  return (
    <>
      <section className="pt-4">
        <MonthBar monthKey={shown} onStep={step} />
      </section>
      <ChoiceGroup
        label="统计范围"
        className="mt-3 grid-cols-3 *:px-2 large-text:grid-cols-1"
        value={habit ? habitId : ''}
        options={[
          { value: '', label: '所有统计' },
          ...habits.map(({ id, name }) => ({ value: id, label: <span className="min-w-0 truncate">{name}</span> })),
        ]}
        onChange={onChoose}
      />
      <Facts
        className="my-6 border-line border-y py-5"
        facts={[
          { name: '打卡天数', value: total, unit: 'DAYS' },
          { name: '月完成率', value: habit ? Math.round((total / countDaysInMonth(shown)) * 100) : '---', unit: '%' },
        ]}
      />
      <Month monthKey={shown} done={new Set(daysDone.flat())} />
    </>
  )
}

type MonthProps = { monthKey: string; done: ReadonlySet<number> }

function Month({ monthKey, done }: MonthProps) {
  const today = useToday()
  const days = Array.from({ length: countDaysInMonth(monthKey) }, (_, index) => index + 1)
  const doneDays = days.filter((day) => done.has(day)).map((day) => `${day}日`)
  return (
    <Spoken text={doneDays.length > 0 ? `已完成：${doneDays.join('、')}` : '未打卡'}>
      <div className="grid grid-cols-7 gap-y-1 text-center">
        {[...WEEKDAYS].map((weekday) => (
          <span key={weekday} className="py-2 text-faint text-label">
            {weekday}
          </span>
        ))}
        {/* Only the 1st needs a column; the other days follow it. */}
        {days.map((day) => (
          <Day
            key={day}
            day={day}
            column={day === 1 ? noonOf(parseMonthKey(monthKey)).getDay() + 1 : undefined}
            isToday={today === `${monthKey}-${twoDigits(day)}`}
            isDone={done.has(day)}
          />
        ))}
      </div>
      <p className="mt-4 flex flex-wrap gap-5 text-label text-soft">
        <span className="flex items-center gap-2">
          <i className="size-3 rounded-full bg-jade" />
          已完成
        </span>
        <span className="flex items-center gap-2">
          <i className="size-3 rounded-full border border-line-strong" />
          未打卡
        </span>
      </p>
    </Spoken>
  )
}

type DayProps = { day: number; column: number | undefined; isToday: boolean; isDone: boolean }

const Day = ({ day, column, isToday, isDone }: DayProps) => {
  const textColor = isToday ? 'text-gold' : 'text-soft'
  return (
    <span
      style={{ gridColumnStart: column }}
      className={`nums mx-auto grid aspect-square w-full max-w-10 place-items-center rounded-full text-small ${
        isDone ? 'bg-jade text-on-paper' : textColor
      }`}
    >
      {day}
    </span>
  )
}
