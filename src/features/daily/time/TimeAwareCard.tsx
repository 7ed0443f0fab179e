import { Timer } from 'lucide-react'
import { Button } from '@/ui/buttons'
import { useClock, useNow } from '@/ui/hooks/useClock'
import { Bar, Figure } from '@/ui/measures'
import { Panel } from '@/ui/Panel'
import type { Tint } from '@/ui/tint'
import { MINUTE_MS } from '@/utils/days'
import type { HomeCardProps } from '../homeCard'
import { countHabitsToday, countTodosDueToday } from './dueToday'
import { getDayProgress, getTimeUntil, getWeekProgress, getYearProgress, isFestive, toPercent } from './timeProgress'
import { describeCountdown, describeDate, describeDayLeft, formatTime } from './timeTexts'
import { useNextLunarNewYear } from './useNextLunarNewYear'
import { useWorkUpdates } from './useWorkUpdates'

type TimeAwareCardProps = HomeCardProps & { onOpenPage: () => void; onOpenFocus: () => void }

/** Progress of the day, week and year, and the numbers of open to-dos and habits. */
export function TimeAwareCard({ onOpenPage, onOpenFocus }: TimeAwareCardProps) {
  const now = useNow(MINUTE_MS)
  const nextLunarNewYear = useNextLunarNewYear()
  const festive = isFestive(now, nextLunarNewYear)
  const dayLeft = useClock(describeDayLeft)
  const week = getWeekProgress(now).pct
  const year = getYearProgress(now).pct
  const tint = festive ? 'gold' : 'faint'
  return (
    <Panel as="section" kind={festive ? 'festive' : 'filled'} className="relative isolate overflow-hidden">
      <span
        className={`absolute inset-y-0 right-0 -z-1 transition-[width] duration-value ${festive ? 'bg-cinnabar/10' : 'bg-raised/50'}`}
        style={{ width: `${(1 - getDayProgress(now).pct) * 100}%` }}
        aria-hidden
      />
      <button
        type="button"
        aria-label="打开时间感知仪表板"
        className="block w-full text-left after:absolute after:inset-0"
        onClick={onOpenPage}
      >
        <span className="flex flex-wrap items-baseline justify-between gap-x-3">
          <Figure size="display" className="nums">
            {formatTime(now)}
          </Figure>
          <span className="nums text-label text-faint">{describeDate(now)}</span>
        </span>
        <StatusLine nextLunarNewYear={nextLunarNewYear} />
        <span className="nums mt-4 flex justify-between text-label text-soft">
          今日剩余
          <span className="text-paper">{dayLeft}</span>
        </span>
        <ProgressRow label="本周进度" share={week} tint={tint} />
        <ProgressRow label="年度进度" share={year} tint={tint} />
      </button>
      <Button small icon={Timer} className="relative mt-5 w-full" onClick={onOpenFocus}>
        开始专注
      </Button>
    </Panel>
  )
}

const ProgressRow = ({ label, share, tint }: { label: string; share: number; tint: Tint }) => (
  <span className="mt-2 flex items-center gap-3 text-label text-soft">
    {label}
    <Bar percent={share * 100} tint={tint} label={label} className="flex-1" />
    <span className="nums min-w-9 text-right text-paper">{toPercent(share)}</span>
  </span>
)

function StatusLine({ nextLunarNewYear }: { nextLunarNewYear: Date | undefined }) {
  const countdown = useClock((now) => describeCountdown(getTimeUntil(nextLunarNewYear, now)))
  useWorkUpdates()
  const todos = countTodosDueToday()
  const parts = [
    countdown && `距农历新年 ${countdown}`,
    `待办 ${todos.todayActive}`,
    `习惯 ${countHabitsToday().pending}`,
    todos.overdueActive > 0 && `逾期 ${todos.overdueActive}`,
  ]
  return <span className="nums mt-2 block text-small text-soft">{parts.filter(Boolean).join(' · ')}</span>
}
