import { Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { Button, IconButton } from '@/ui/buttons'
import { DayCell } from '@/ui/DayCell'
import { askToDelete } from '@/ui/deletion'
import { EditorSheet } from '@/ui/EditorSheet'
import { Tabs, TextArea, TextField } from '@/ui/fields'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { alertIfNotSaved, DATA_UNCHANGED } from '@/ui/saving'
import { ignoreSecondTap } from '@/ui/secondTap'
import { EmptyState } from '@/ui/states'
import { Tick } from '@/ui/Tick'
import { noonOf, parseDateKey, WEEKDAYS } from '@/utils/days'
import { useShownMonth } from '../MonthBar'
import { HabitStats } from './HabitStats'
import { getWeekDates } from './habitDays'
import { type Habit, habitStore } from './habitStore'

const TABS = [
  { id: 'track', label: '每日打卡' },
  { id: 'stats', label: '打卡统计' },
] as const

export function HabitTrackerScreen({ onBack }: { onBack: () => void }) {
  const habits = useStored(habitStore)
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('track')
  const day = useHabitDay()
  const month = useShownMonth()
  const [habitId, setHabitId] = useState('')
  const [isAdding, setIsAdding] = useState(false)
  const openForm = () => setIsAdding(true)
  const showStats = (id: string) => {
    setHabitId(id)
    setTab('stats')
    // A second tap would select another habit or month.
    ignoreSecondTap()
  }
  return (
    <PageFrame
      title="习惯打卡"
      onBack={onBack}
      actions={<IconButton icon={Plus} label="打造新习惯" size={24} onClick={openForm} />}
    >
      <Tabs label="习惯打卡" value={tab} tabs={TABS} onChange={setTab} />
      {tab === 'track' && <DailyHabits habits={habits} day={day} onAdd={openForm} onShowStats={showStats} />}
      {tab === 'stats' && <HabitStats habits={habits} habitId={habitId} onChoose={setHabitId} month={month} />}
      {isAdding && <NewHabit onClose={() => setIsAdding(false)} />}
    </PageFrame>
  )
}

/** The day for which habits are ticked: today, unless the user selects another one of the week. */
function useHabitDay() {
  const today = useToday()
  const [chosen, setChosen] = useState<{ dateKey: string; wasFuture: boolean }>()
  const week = getWeekDates(today)
  const isFuture = (dateKey: string) => dateKey > today
  // A selected past day stays until its week is over, a future one until it has come.
  const isStillValid = chosen && week.includes(chosen.dateKey) && chosen.wasFuture === isFuture(chosen.dateKey)
  const selected = isStillValid ? chosen.dateKey : today
  const select = (dateKey: string) =>
    setChosen(dateKey === today ? undefined : { dateKey, wasFuture: isFuture(dateKey) })
  return { today, week, selected, select }
}

type DailyHabitsProps = {
  habits: readonly Habit[]
  day: ReturnType<typeof useHabitDay>
  onAdd: () => void
  onShowStats: (id: string) => void
}

function DailyHabits({ habits, day: { today, week, selected, select }, onAdd, onShowStats }: DailyHabitsProps) {
  return (
    <>
      <div className="my-6 grid grid-cols-7 gap-1">
        {week.map((dateKey) => (
          <HabitDay key={dateKey} dateKey={dateKey} today={today} selected={selected} select={select} />
        ))}
      </div>
      <SectionHead title={selected === today ? '今日任务' : '习惯任务'} />
      <Rows as="ul">
        {habits.map((habit) => (
          <HabitRow key={habit.id} habit={habit} dateKey={selected} onShowStats={() => onShowStats(habit.id)} />
        ))}
      </Rows>
      {habits.length === 0 && (
        <EmptyState fills emblem="恒" heading="还没有习惯任务" text="建立一个好习惯，每天打卡一次，见证成长的力量。">
          <Button small onClick={onAdd}>
            立即创建
          </Button>
        </EmptyState>
      )}
    </>
  )
}

type HabitDayProps = Pick<DailyHabitsProps['day'], 'today' | 'selected' | 'select'> & { dateKey: string }

function HabitDay({ dateKey, today, selected, select }: HabitDayProps) {
  const date = parseDateKey(dateKey)!
  return (
    <DayCell
      name={WEEKDAYS[noonOf(date).getDay()]}
      day={
        <>
          <span className="sr-only">
            {date.month}月{date.day}日
          </span>
          <span aria-hidden>{date.day}</span>
        </>
      }
      isToday={dateKey === today}
      isChosen={dateKey === selected}
      onClick={() => select(dateKey)}
    />
  )
}

async function remove({ id, name }: Habit) {
  const confirmed = await askToDelete('确定要删除这个习惯吗？其历史记录也将被清除。', name)
  if (confirmed) await alertIfNotSaved(habitStore.deleteHabit(id), DATA_UNCHANGED)
}

type HabitRowProps = { habit: Habit; dateKey: string; onShowStats: () => void }

function HabitRow({ habit, dateKey, onShowStats }: HabitRowProps) {
  const { id, name, description, completionDates } = habit
  const isDone = completionDates.includes(dateKey)
  return (
    <Row as="li">
      <Tick
        label={`打卡 ${name}`}
        isDone={isDone}
        onToggle={() => void alertIfNotSaved(habitStore.toggleHabitCompletion(id, dateKey))}
      />
      {/* Not truncated, as the description is shown nowhere else. */}
      <button
        type="button"
        className="flex min-h-touch min-w-0 flex-1 items-center whitespace-pre-line break-words text-left"
        onClick={onShowStats}
      >
        <RowText note={description}>{name}</RowText>
        <span className="sr-only">打卡统计</span>
      </button>
      <IconButton
        icon={Trash2}
        label={`删除 ${name}`}
        title="删除"
        size={18}
        className="at-edge"
        onClick={() => remove(habit)}
      />
    </Row>
  )
}

const habitDraft = createDraft({ name: '', description: '' }, 'habit')

function NewHabit({ onClose }: { onClose: () => void }) {
  const { draft, edit, clear } = useDraft(habitDraft)
  const save = async () => {
    if (!(await habitStore.addHabit(draft))) return '添加习惯失败'
    clear()
    return true
  }
  return (
    <EditorSheet title="打造新习惯" onClose={onClose} save={save} saveLabel="开始这个习惯">
      <TextField
        label="习惯名称"
        required
        autoFocus
        placeholder="例如：每日阅读、晨跑、冥想..."
        value={draft.name}
        onChange={(name) => edit({ name })}
      />
      <TextArea
        label="详细说明"
        showLabel
        rows={3}
        placeholder="给自己一点动力或具体执行细则"
        value={draft.description}
        onChange={(description) => edit({ description })}
      />
    </EditorSheet>
  )
}
