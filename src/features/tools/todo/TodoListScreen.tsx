import { Calendar, Circle, CircleAlert, CircleCheck, Pencil, Plus, Repeat, Tag, Trash2 } from 'lucide-react'
import { useEffect, useMemo, useState } from 'react'
import { IconButton } from '@/ui/buttons'
import { askToDelete, offerUndo } from '@/ui/deletion'
import { Facts } from '@/ui/Facts'
import { Tabs } from '@/ui/fields'
import { useNow } from '@/ui/hooks/useClock'
import { useStored } from '@/ui/hooks/useStored'
import { WhenNear } from '@/ui/Later'
import { Chip } from '@/ui/measures'
import { PageFooter, PageFrame } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import { ignoreSecondTap } from '@/ui/secondTap'
import { EmptyState } from '@/ui/states'
import type { Tint } from '@/ui/tint'
import { getDateKey, MINUTE_MS } from '@/utils/days'
import { formatRecurrenceLabel } from './recurrence'
import { EditTodo, NewTodo } from './TodoEditor'
import { compareTodos, refreshTodos, toggleTodo } from './todoRules'
import { getTodoState, type TodoItem, todoList } from './todos'

const FILTERS = [
  { id: 'all', label: '全部' },
  { id: 'active', label: '进行中' },
  { id: 'completed', label: '已完成' },
] as const
type Filter = (typeof FILTERS)[number]['id']

export function TodoListScreen({ onBack }: { onBack: () => void }) {
  const todos = useStored(todoList)
  const [filter, setFilter] = useState<Filter>('all')
  const [editing, setEditing] = useState<TodoItem | 'new'>()
  const minute = useNow(MINUTE_MS).getTime()
  useEffect(() => refreshTodos(new Date(minute)), [minute])

  const shown = useMemo(
    () =>
      todos.filter(({ completed }) => filter === 'all' || completed === (filter === 'completed')).sort(compareTodos),
    [todos, filter],
  )
  const done = todos.filter(({ completed }) => completed).length
  const close = () => setEditing(undefined)
  return (
    <PageFrame
      title="日程清单"
      subtitle="Todo List"
      onBack={onBack}
      actions={<IconButton icon={Plus} label="新建待办" size={24} onClick={() => setEditing('new')} />}
    >
      <Facts
        className="py-6"
        facts={[
          { name: '总计', value: todos.length },
          { name: '待办', value: todos.length - done, leads: true },
          { name: '完成', value: done },
        ]}
      />
      <Tabs label="筛选" value={filter} tabs={FILTERS} onChange={setFilter} />
      <TodoRows key={filter} todos={shown} now={new Date(minute)} onEdit={setEditing} />
      {shown.length === 0 && <EmptyState emblem="事" heading="暂无任务，点击右上角添加" />}
      <PageFooter lines={['SOLVANE TODO v2.0']} />
      {editing === 'new' && <NewTodo onClose={close} />}
      {editing && editing !== 'new' && <EditTodo todo={editing} onClose={close} />}
    </PageFrame>
  )
}

/** How many rows are drawn at once: what was done over the years waits until somebody scrolls there. */
const ROWS_AT_ONCE = 30

type TodoRowsProps = { todos: readonly TodoItem[]; now: Date; onEdit: (todo: TodoItem) => void }

const TodoRows = ({ todos, now, onEdit }: TodoRowsProps) => (
  <>
    <Rows as="ul" className="not-first-of-type:border-line not-first-of-type:border-t">
      {todos.slice(0, ROWS_AT_ONCE).map((todo) => (
        <TodoItemRow key={todo.id} todo={todo} now={now} onEdit={() => onEdit(todo)} />
      ))}
    </Rows>
    {todos.length > ROWS_AT_ONCE && (
      <WhenNear room="100dvh">
        <TodoRows todos={todos.slice(ROWS_AT_ONCE)} now={now} onEdit={onEdit} />
      </WhenNear>
    )}
  </>
)

function changeTodo(id: string, change: (todo: TodoItem) => TodoItem) {
  void todoList.change((todos) => todos.map((todo) => (todo.id === id ? change(todo) : todo)))
}

function toggle(todo: TodoItem) {
  const after = toggleTodo(todo, getDateKey())
  changeTodo(todo.id, () => after)
  if (todo.completed || !todo.recurrence) {
    // The row moves to its new place, and another one under the finger.
    return ignoreSecondTap()
  }
  const outcome = after.completed ? '已完成，重复到此结束' : `已完成一次，下次 ${after.dueDate}`
  offerUndo(outcome, () => changeTodo(todo.id, () => todo))
}

async function remove({ id, description }: TodoItem) {
  const confirmed = await askToDelete('确定要删除这条待办吗？', description)
  if (confirmed) void todoList.change((todos) => todos.filter((todo) => todo.id !== id))
}

const CATEGORY_TINTS: Record<string, Tint> = { 工作: 'azure', 生活: 'jade', 学习: 'ochre', 健康: 'accent-health' }

type TodoItemRowProps = { todo: TodoItem; now: Date; onEdit: () => void }

function TodoItemRow({ todo, now, onEdit }: TodoItemRowProps) {
  const { description, category, tags, completed, recurrence, overdueRecords = [] } = todo
  return (
    <Row as="li" className={`py-3.5 ${completed ? 'opacity-50' : ''}`}>
      <IconButton
        icon={completed ? CircleCheck : Circle}
        label={`完成 ${description}`}
        aria-pressed={completed}
        className={`-ml-3 ${completed ? 'text-jade' : 'text-faint'}`}
        onClick={() => toggle(todo)}
      />
      <button
        type="button"
        className="grid min-w-0 flex-[1_1_calc(9em*var(--text-zoom))] gap-1 text-left"
        onClick={onEdit}
      >
        <span className="flex flex-wrap gap-1.5">
          {category && <Chip tint={CATEGORY_TINTS[category]}>{category}</Chip>}
          {recurrence && (
            <Chip line>
              <Repeat size={12} />
              <span className="whitespace-normal leading-snug">{formatRecurrenceLabel(recurrence)}</span>
            </Chip>
          )}
        </span>
        <span className={`line-clamp-2 break-words ${completed ? 'line-through' : ''}`}>{description}</span>
        <Due todo={todo} now={now} />
        {overdueRecords.length > 0 && (
          <span className="nums text-faint text-label">逾期记录 {overdueRecords.length} 次</span>
        )}
        {tags.length > 0 && (
          <span className="flex items-center gap-1.5 text-faint text-label">
            <Tag size={14} className="flex-none" />
            <span className="min-w-0 break-words">{tags.map((tag) => `#${tag}`).join(' ')}</span>
          </span>
        )}
      </button>
      <span className="ml-auto flex">
        <IconButton icon={Pencil} label={`编辑 ${description}`} title="编辑" size={18} onClick={onEdit} />
        <IconButton
          icon={Trash2}
          label={`删除 ${description}`}
          title="删除"
          size={18}
          className="at-edge"
          onClick={() => remove(todo)}
        />
      </span>
    </Row>
  )
}

function Due({ todo, now }: { todo: TodoItem; now: Date }) {
  if (!todo.dueDate) return null
  const isOverdue = getTodoState(todo, now) === 'overdue'
  const Icon = isOverdue ? CircleAlert : Calendar
  return (
    <span
      className={`nums flex flex-wrap items-center gap-1.5 text-label ${isOverdue ? 'text-cinnabar' : 'text-soft'}`}
    >
      <Icon size={14} />
      {[todo.dueDate, todo.dueTime].filter(Boolean).join(' ')}
      {isOverdue && <Chip tint="cinnabar">逾期</Chip>}
    </span>
  )
}
