import { Archive, Check, Pencil, Trash2 } from 'lucide-react'
import { Button, IconButton } from '@/ui/buttons'
import { FoldMark } from '@/ui/Collapsible'
import { Bar } from '@/ui/measures'
import { ignoreSecondTap } from '@/ui/secondTap'
import { KEY_RESULT_FIELDS } from './GoalEditor'
import { changeGoal, formatGoalProgress, formatPercent, type Goal, getGoalProgress } from './goals'

type GoalCardProps = {
  goal: Goal
  /** The last seven days, the oldest first. */
  recentDays: readonly string[]
  doneDays: ReadonlySet<string>
  isOpen: boolean
  onToggle: () => void
  onEdit: () => void
  onArchive: () => void
  onDelete: () => void
}

export function GoalCard({ goal, recentDays, doneDays, isOpen, onToggle, onEdit, onArchive, onDelete }: GoalCardProps) {
  const { title, keyResults } = goal
  const progress = getGoalProgress(goal)
  const isComplete = progress >= 1
  const head = (
    <>
      <span className={`flex items-center gap-1.5 text-heading ${isComplete ? 'text-jade' : ''}`}>
        <span className={keyResults && !isOpen ? 'truncate' : 'min-w-0 break-words'}>{title}</span>
        {isComplete && <Check size={18} aria-label="已完成" />}
        {keyResults && <FoldMark isOpen={isOpen} size={16} />}
      </span>
      <span className="nums mt-0.5 block text-small text-soft">
        {formatGoalProgress(goal)}
        {goal.mode !== 'percent' && ` · ${formatPercent(progress)}`}
      </span>
    </>
  )
  return (
    <li className="py-5">
      <div className="flex items-start">
        {keyResults ? (
          <button type="button" className="min-w-0 flex-1 text-left" aria-expanded={isOpen} onClick={onToggle}>
            {head}
          </button>
        ) : (
          <div className="min-w-0 flex-1">{head}</div>
        )}
        <IconButton icon={Pencil} size={18} label={`编辑 ${title}`} className="at-edge" onClick={onEdit} />
      </div>
      <Bar percent={progress * 100} tint="jade" label={`${title} 进度`} className="mt-2" />
      {isOpen && keyResults && (
        <ol className="mt-3 text-small text-soft">
          {keyResults.slice(0, KEY_RESULT_FIELDS).map((text, index) => (
            <li key={index} className="break-words py-0.5">
              {text}
            </li>
          ))}
        </ol>
      )}
      <div className="mt-2 flex flex-wrap items-center gap-x-1">
        <DayDots days={recentDays} doneDays={doneDays} />
        <ProgressButtons goal={goal} />
        <span className="ml-auto flex">
          <IconButton icon={Archive} size={18} label={`归档 ${title}`} onClick={onArchive} />
          <IconButton icon={Trash2} size={18} label={`删除 ${title}`} className="at-edge" onClick={onDelete} />
        </span>
      </div>
    </li>
  )
}

type DayDotsProps = { days: readonly string[]; doneDays: ReadonlySet<string> }

const DayDots = ({ days, doneDays }: DayDotsProps) => (
  <div
    role="img"
    aria-label={`最近7天打卡 ${days.filter((day) => doneDays.has(day)).length} 天`}
    className="mr-auto flex gap-1.5"
  >
    {days.map((day) => (
      <i
        key={day}
        title={day}
        className={`size-1.5 rounded-full ${doneDays.has(day) ? 'bg-jade' : 'bg-line-strong'}`}
      />
    ))}
  </div>
)

const BUTTON_STEPS = { count: [-1, 1], percent: [-5, 5] }

function ProgressButtons({ goal: { id, title, mode, current } }: { goal: Goal }) {
  if (mode === 'checkbox') {
    const isDone = current >= 1
    return (
      <Button
        small
        aria-pressed={isDone}
        className={isDone ? 'text-jade' : ''}
        onClick={() => {
          void changeGoal(id, () => ({ current: isDone ? 0 : 1 }))
          // A second tap would undo the first.
          ignoreSecondTap()
        }}
      >
        {isDone ? '取消完成' : '标记完成'}
      </Button>
    )
  }
  return BUTTON_STEPS[mode].map((step) => {
    const name = `${step > 0 ? '+' : ''}${step}${mode === 'percent' ? '%' : ''}`
    return (
      <Button
        key={step}
        small
        className="nums px-3"
        aria-label={`${title} ${name}`}
        onClick={() => changeGoal(id, (goal) => ({ current: goal.current + step }))}
      >
        {name}
      </Button>
    )
  })
}
