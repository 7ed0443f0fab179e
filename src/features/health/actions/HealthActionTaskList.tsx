import { Activity, Leaf, Utensils } from 'lucide-react'
import { useState } from 'react'
import { countCheckins, type HealthActionCheckins } from '@/services/wellness/actionPlan'
import type { HealthActionTask } from '@/services/wellness/actionTasks'
import { Row, Rows } from '@/ui/rows'
import { Tick } from '@/ui/Tick'

const ICONS = { diet: Utensils, exercise: Activity, lifestyle: Leaf }

type HealthActionTaskListProps = {
  tasks: readonly HealthActionTask[]
  /** Ids of the tasks done on the shown day. */
  done: readonly string[]
  checkins: HealthActionCheckins
  onToggle: (id: string) => void
}

/** The tasks of a day. Tapping one shows its details; its `Tick` ticks it off. */
export function HealthActionTaskList({ tasks, done, checkins, onToggle }: HealthActionTaskListProps) {
  const [openId, setOpenId] = useState<string>()
  return (
    <Rows as="ul" className="mt-2">
      {tasks.map((task) => (
        <TaskCard
          key={task.id}
          task={task}
          days={countCheckins(checkins, task.id)}
          isDone={done.includes(task.id)}
          isOpen={task.id === openId}
          onOpen={() => setOpenId(task.id === openId ? undefined : task.id)}
          onToggle={() => onToggle(task.id)}
        />
      ))}
    </Rows>
  )
}

type TaskCardProps = {
  task: HealthActionTask
  days: number
  isDone: boolean
  isOpen: boolean
  onOpen: () => void
  onToggle: () => void
}

function TaskCard({ task, days, isDone, isOpen, onOpen, onToggle }: TaskCardProps) {
  const Icon = ICONS[task.category]
  return (
    <Row as="li" className="items-start! py-4">
      <Tick label={`${isDone ? '已打卡' : '未打卡'} ${task.title}`} isDone={isDone} onToggle={onToggle} />
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={onOpen}
        className="flex min-w-0 flex-[1_1_calc(9em*var(--text-zoom))] items-start gap-3 text-left"
      >
        <Icon size={20} className="mt-0.5 text-soft" />
        <span className="min-w-0 flex-1">
          <span className="block text-heading">{task.title}</span>
          <span className="nums block text-faint text-label">
            <span className={isDone ? 'text-jade' : ''}>{isDone ? '已打卡' : '未打卡'}</span> · 已累计打卡 {days} 天
          </span>
          <span className="mt-1 block text-small text-soft">{task.subtitle}</span>
        </span>
      </button>
      {isOpen && (
        <div className="w-full pl-8 text-body">
          <p>{task.detail}</p>
          <p className="mt-2 text-small text-soft">打卡标准：{task.metric}</p>
        </div>
      )}
    </Row>
  )
}
