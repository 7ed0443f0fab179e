import { Timer } from 'lucide-react'
import { useMemo } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import { Button } from '@/ui/buttons'
import { useToday } from '@/ui/hooks/useToday'
import { Bar } from '@/ui/measures'
import { formatClock } from '@/utils/days'
import { countHabitsToday, countTodosDueToday } from './dueToday'
import {
  findNextLunarNewYear,
  getDayProgress,
  getWeekProgress,
  getYearProgress,
  isFestive,
  splitDuration,
  toPercent,
} from './timeProgress'
import { useNow } from './useNow'

const WEEKDAYS = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']
const MINUTE = 60_000
const COUNT_STEP = 10_000

type TimeAwareCardProps = { profile: UserProfile; onOpenPage: () => void; onOpenFocus: () => void }

/** Where the person stands in the day, the week and the year, and what still waits today. */
export function TimeAwareCard({ onOpenPage, onOpenFocus }: TimeAwareCardProps) {
  const now = useNow(MINUTE)
  const today = useToday()
  // biome-ignore lint/correctness/useExhaustiveDependencies: the search runs once a day.
  const nextNewYear = useMemo(() => findNextLunarNewYear(new Date()), [today])
  const festive = isFestive(now, nextNewYear)
  const day = getDayProgress(now)
  const minutesLeft = Math.floor(day.remaining / MINUTE)
  const week = getWeekProgress(now).pct
  const year = getYearProgress(now).pct
  const tint = festive ? 'gold' : 'faint'
  return (
    <section className={`panel relative overflow-hidden ${festive ? 'panel-festive' : ''}`}>
      <span
        className="absolute inset-y-0 right-0 bg-raised opacity-50 transition-[width] duration-value"
        style={{ width: `${(1 - day.pct) * 100}%` }}
        aria-hidden
      />
      <button
        type="button"
        aria-label="打开时间感知仪表板"
        className="relative block w-full text-left"
        onClick={onOpenPage}
      >
        <span className="flex items-baseline justify-between">
          <span className="figure nums text-display">{formatClock(now.getHours(), now.getMinutes())}</span>
          <span className="nums text-label text-faint">
            {WEEKDAYS[now.getDay()]} · {now.toLocaleDateString('zh-CN')}
          </span>
        </span>
        <StatusLine now={now} nextNewYear={nextNewYear} />
        <span className="nums mt-4 flex justify-between text-label text-soft">
          今日剩余
          <span className="text-paper">
            {minutesLeft >= 60 && `${Math.floor(minutesLeft / 60)}小时`}
            {minutesLeft % 60}分钟 ({toPercent(1 - day.pct)})
          </span>
        </span>
        <Share label="本周进度" share={week} tint={tint} />
        <Share label="年度进度" share={year} tint={tint} />
      </button>
      <Button small icon={Timer} className="relative mt-5 w-full" onClick={onOpenFocus}>
        开始专注
      </Button>
    </section>
  )
}

const Share = ({ label, share, tint }: { label: string; share: number; tint: string }) => (
  <span className="mt-2 flex items-center gap-3 text-label text-soft">
    {label}
    <Bar percent={share * 100} tint={tint} label={label} className="flex-1" />
    <span className="nums w-9 text-right text-paper">{toPercent(share)}</span>
  </span>
)

function StatusLine({ now, nextNewYear }: { now: Date; nextNewYear: Date | undefined }) {
  const counted = useNow(COUNT_STEP)
  const todos = countTodosDueToday(counted)
  const countdown = nextNewYear && describeCountdown(nextNewYear.getTime() - now.getTime())
  const parts = [
    countdown && `距农历新年 ${countdown}`,
    `待办 ${todos.todayActive}`,
    `习惯 ${countHabitsToday(counted).pending}`,
    todos.overdueActive > 0 && `逾期 ${todos.overdueActive}`,
  ]
  return <span className="nums mt-2 block truncate text-small text-soft">{parts.filter(Boolean).join(' · ')}</span>
}

function describeCountdown(ms: number): string | undefined {
  if (ms <= 0) return undefined
  const { days, hours, minutes } = splitDuration(ms)
  if (days > 0) return `${days}天${hours}时`
  return hours > 0 ? `${hours}时${minutes}分` : `${minutes}分`
}
