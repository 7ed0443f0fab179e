import { Timer } from 'lucide-react'
import type { ReactNode } from 'react'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { focusTaskStore } from '@/features/tools/focus/focusTaskStore'
import { habitStore } from '@/features/tools/habits/habitStore'
import type { TodoItem } from '@/features/tools/todo/todos'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Button } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { useClock, useNow } from '@/ui/hooks/useClock'
import { useStored } from '@/ui/hooks/useStored'
import { Bar, Chip, Figure } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Row, Rows, RowText } from '@/ui/rows'
import { getLunarMonthDay } from '@/utils/calendar/dayEvents'
import { MINUTE_MS } from '@/utils/days'
import { countHabitsToday } from './dueToday'
import { getLifeProgress } from './lifeProgress'
import { getDayProgress, getWeekProgress, getYearProgress, isFestive, toPercent } from './timeProgress'
import { describeDate, describeDuration, formatTimeWithSeconds, greet } from './timeTexts'
import { listTags, loadTodoBuckets, suggestFocusMinutes } from './todaysWork'
import { useNextLunarNewYear } from './useNextLunarNewYear'
import { useWorkUpdates } from './useWorkUpdates'

/** Winter (from December), spring, summer, autumn. */
const SEASON_TINTS = ['azure', 'jade', 'earth', 'ochre'] as const

type TimeAwarePageProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  onBack: () => void
  onOpenFocus: () => void
  onOpenTasks: () => void
  onOpenHabit: () => void
  onOpenGoals: () => void
}

export function TimeAwarePage({
  profile,
  onUpdateProfile,
  onBack,
  onOpenFocus,
  onOpenTasks,
  onOpenHabit,
  onOpenGoals,
}: TimeAwarePageProps) {
  return (
    <PageFrame
      title="时间感知"
      subtitle="Time Dashboard"
      onBack={onBack}
      actions={
        <Button kind="link" icon={Timer} onClick={onOpenFocus}>
          专注
        </Button>
      }
    >
      <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="人生进度" />
      <Now />
      <DayAndWeek />
      <Years profile={profile} />
      <Section title="目标" action="进入" onAction={onOpenGoals}>
        <p className="text-small text-soft">为本周/本月/本年设置目标，随时更新进度并跟踪完成情况。</p>
      </Section>
      <AfterFirstPaint>
        <TodaysWork onOpenFocus={onOpenFocus} onOpenTasks={onOpenTasks} onOpenHabit={onOpenHabit} />
        <FocusSuggestion onOpenFocus={onOpenFocus} />
      </AfterFirstPaint>
    </PageFrame>
  )
}

type SectionProps = { title: string; action?: string; onAction?: () => void; children: ReactNode }

const Section = ({ title, action, onAction, children }: SectionProps) => (
  <section className="mt-section">
    <SectionHead title={title}>
      {action && (
        <Button kind="link" onClick={onAction}>
          {action}
        </Button>
      )}
    </SectionHead>
    {children}
  </section>
)

function Now() {
  const now = useNow(MINUTE_MS)
  const nextLunarNewYear = useNextLunarNewYear()
  const lunar = getLunarMonthDay(now)
  const festive = isFestive(now, nextLunarNewYear)
  return (
    <Panel as="section" kind={festive ? 'festive' : 'line'} className="mt-6">
      <p className="flex flex-wrap justify-between gap-x-3 text-label text-faint">
        <span>现在</span>
        <span>{lunar.day ? `农历：${lunar.month}${lunar.day}` : '把注意力带回此刻'}</span>
      </p>
      <Clock />
      <p className="nums mt-2 text-label text-soft">{describeDate(now)}</p>
      {festive && <Greeting nextLunarNewYear={nextLunarNewYear} />}
    </Panel>
  )
}

const Clock = () => (
  <Figure as="p" size="display" className="nums mt-2 whitespace-nowrap" role="timer" aria-label="现在">
    {useClock(formatTimeWithSeconds)}
  </Figure>
)

const Greeting = ({ nextLunarNewYear }: { nextLunarNewYear: Date | undefined }) => (
  <p className="nums mt-3 text-gold text-small">{useClock((now) => greet(now, nextLunarNewYear))}</p>
)

function DayAndWeek() {
  const now = useNow(MINUTE_MS)
  const dayLeft = useClock((moment) => describeDuration(getDayProgress(moment).remaining))
  const week = getWeekProgress(now)
  const lastDay = new Date(week.endOfWeek.getTime() - 1)
  const dates = [week.startOfWeek, lastDay].map((date) => date.toLocaleDateString('zh-CN')).join(' - ')
  return (
    <div className="mt-3 grid grid-cols-2 gap-3 large-text:grid-cols-1">
      <ProgressTile title="今日" share={getDayProgress(now).pct} note={`剩余 ${dayLeft}`} />
      <ProgressTile title="本周" share={week.pct} note={dates} />
    </div>
  )
}

const ProgressTile = ({ title, share, note }: { title: string; share: number; note: string }) => (
  <Panel className="relative overflow-hidden">
    <i
      className="absolute inset-y-0 left-0 bg-raised transition-[width] duration-value"
      style={{ width: `${share * 100}%` }}
    />
    <p className="relative text-label text-faint">{title}</p>
    <Figure as="p" size="figure" className="relative mt-1">
      {toPercent(share)}
    </Figure>
    <p className="nums relative mt-1 text-micro text-soft">{note}</p>
  </Panel>
)

function Years({ profile }: { profile: UserProfile }) {
  const now = useNow(MINUTE_MS)
  const year = getYearProgress(now)
  const life = getLifeProgress(profile, now)
  const timeAlive = `已出生 ${life.daysAlive} 天`
  const festive = isFestive(now, useNextLunarNewYear())
  const tint = SEASON_TINTS[Math.floor(((now.getMonth() + 1) % 12) / 3)]!
  return (
    <Section title="宏观">
      <p className="nums flex justify-between text-small">
        <span>年度 {toPercent(year.pct)}</span>
        <span className="text-faint">已过 {describeDuration(year.elapsed)}</span>
      </p>
      <Bar percent={year.pct * 100} tint={tint} label="年度" className="mt-2" />
      <p className="nums mt-5 text-small">{timeAlive}</p>
      <Bar percent={life.pct * 100} tint={festive ? 'gold' : 'paper'} label="人生" className="mt-2" />
      <p className="nums mt-2 text-label text-faint">
        年龄 {life.age} / 预期 {life.expectedLifespan} · {timeAlive}
      </p>
    </Section>
  )
}

type WorkProps = { onOpenFocus: () => void; onOpenTasks: () => void; onOpenHabit: () => void }

function TodaysWork({ onOpenFocus, onOpenTasks, onOpenHabit }: WorkProps) {
  useWorkUpdates()
  useStored(focusTaskStore)
  const { today, overdue } = loadTodoBuckets()
  const habits = habitStore.getHabitsForDate()
  const focusTasks = focusTaskStore.getByDate(new Date())
  return (
    <Section title="今日任务">
      <div className="-mt-2 mb-4 flex gap-6">
        <Button kind="link" className="justify-start" onClick={onOpenTasks}>
          待办
        </Button>
        <Button kind="link" className="justify-start" onClick={onOpenHabit}>
          习惯
        </Button>
      </div>
      <Facts
        facts={[
          { name: '待办', value: today.length, note: '今日' },
          { name: '逾期', value: overdue.length, note: '未完成', tint: 'cinnabar' },
          { name: '习惯', value: countHabitsToday().pending, note: '待打卡', tint: 'ochre' },
        ]}
      />
      <Rows className="mt-5 border-line border-y">
        {overdue.map((todo) => (
          <TodoRow key={todo.id} todo={todo} overdue onOpen={onOpenTasks} />
        ))}
        {today.map((todo) => (
          <TodoRow key={todo.id} todo={todo} onOpen={onOpenTasks} />
        ))}
        {today.length + overdue.length === 0 && <Hint>待办清空了，给自己一个专注块也不错。</Hint>}
      </Rows>

      <h3 className="mt-8 flex items-center justify-between text-small text-soft">
        习惯打卡
        <Button kind="link" onClick={onOpenHabit}>
          去打卡
        </Button>
      </h3>
      <Rows className="border-line border-y">
        {habits.map((habit) => (
          <Row as="button" key={habit.id} onClick={onOpenHabit}>
            <RowText written note={habit.description}>
              {habit.name}
            </RowText>
            <span className={`text-label ${habit.isCompleted ? 'text-jade' : 'text-faint'}`}>
              {habit.isCompleted ? '已打卡' : '未打卡'}
            </span>
          </Row>
        ))}
        {habits.length === 0 && <Hint>还没有设置习惯，去创建一个吧。</Hint>}
      </Rows>

      <h3 className="mt-8 flex min-h-touch items-center justify-between text-small text-soft">
        专注任务 <span className="nums text-faint">{focusTasks.length} 条</span>
      </h3>
      <Rows className="border-line border-y">
        {focusTasks.map(({ id, title }) => (
          <Row
            as="button"
            key={id}
            onClick={() => {
              focusTaskStore.setSelected(id)
              onOpenFocus()
            }}
          >
            <RowText written>{title}</RowText>
            <span className="text-label text-soft">进入专注</span>
          </Row>
        ))}
        {focusTasks.length === 0 && <Hint>去专注时钟里新建一个今日专注任务。</Hint>}
      </Rows>
    </Section>
  )
}

const Hint = ({ children }: { children: ReactNode }) => <p className="py-5 text-small text-soft">{children}</p>

function TodoRow({ todo, overdue, onOpen }: { todo: TodoItem; overdue?: boolean; onOpen: () => void }) {
  const due = new Date(`${todo.dueDate}T12:00`)
  const date = Number.isNaN(due.getTime()) ? todo.dueDate : due.toLocaleDateString('zh-CN')
  const time = todo.dueTime && ` ${todo.dueTime}`
  const facts = [`截止：${date}${time}`, todo.category.trim(), listTags(todo).join(' / ')]
  return (
    <Row as="button" onClick={onOpen}>
      <RowText written="title" note={facts.filter(Boolean).join(' · ')}>
        {todo.description.trim()}
      </RowText>
      {overdue && <Chip tint="cinnabar">逾期</Chip>}
    </Row>
  )
}

function FocusSuggestion({ onOpenFocus }: { onOpenFocus: () => void }) {
  const minutes = useClock((now) => suggestFocusMinutes(getDayProgress(now).remaining))
  return (
    <Section title="干预">
      <Figure as="p" size="title">
        建议 {minutes} 分钟
      </Figure>
      <p className="mt-2 text-small text-soft">现在开始一个 {minutes} 分钟的专注块，把今天的节奏掌握回来。</p>
      <Button kind="primary" icon={Timer} className="mt-5 w-full" onClick={onOpenFocus}>
        打开番茄钟
      </Button>
    </Section>
  )
}
