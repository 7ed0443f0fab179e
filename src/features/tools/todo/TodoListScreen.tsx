import { Calendar, CircleAlert, Pencil, Plus, Repeat, Tag, Trash2 } from 'lucide-react'
import { useEffect, useMemo, useState } from 'react'
import { revertChange } from '@/platform/storedValue'
import { Button, IconButton } from '@/ui/buttons'
import { askToDelete, offerUndo } from '@/ui/deletion'
import { Facts } from '@/ui/Facts'
import { Tabs } from '@/ui/fields'
import { useNow } from '@/ui/hooks/useClock'
import { useStored } from '@/ui/hooks/useStored'
import { Chip } from '@/ui/measures'
import { announce } from '@/ui/notices'
import { PageFooter, PageFrame } from '@/ui/PageFrame'
import { LongRows, Row } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { Tick } from '@/ui/Tick'
import type { Tint } from '@/ui/tint'
import { getDateKey, MINUTE_MS } from '@/utils/days'
import { refreshTodos } from './currentTodos'
import { formatRecurrenceLabel } from './recurrence'
import { EditTodo, NewTodo } from './TodoEditor'
import { compareTodos, toggleTodo } from './todoRules'
import { getTodoState, type TodoItem, todoList } from './todos'

const FILTERS = [
  { id: 'all', label: '全部' },
  { id: 'active', label: '进行中' },
  { id: 'completed', label: '已完成' },
] as const
type Filter = (typeof FILTERS)[number]['id']

function matchesFilter({ completed }: TodoItem, filter: Filter): boolean {
  if (filter === 'all') return true
  return filter === 'completed' ? completed : !completed
}

export function TodoListScreen({ onBack }: { onBack: () => void }) {
  const todos = useStored(todoList)
  const [filter, setFilter] = useState<Filter>('all')
  const [editing, setEditing] = useState<TodoItem | 'new'>()
  // As a number, because `useNow` returns a new `Date` at each render.
  const minute = useNow(MINUTE_MS).getTime()
  useEffect(() => refreshTodos(new Date(minute)), [minute])

  const shown = useMemo(() => todos.filter((todo) => matchesFilter(todo, filter)).sort(compareTodos), [todos, filter])
  const done = todos.filter(({ completed }) => completed).length
  const close = () => setEditing(undefined)
  const addButton = (
    <Button small icon={Plus} onClick={() => setEditing('new')}>
      新建待办
    </Button>
  )
  return (
    <PageFrame title="日程清单" subtitle="Todo List" onBack={onBack} actions={addButton}>
      <Facts
        className="py-6"
        facts={[
          { name: '总计', value: todos.length },
          { name: '待办', value: todos.length - done, leads: true },
          { name: '完成', value: done },
        ]}
      />
      <Tabs label="筛选" value={filter} tabs={FILTERS} onChange={setFilter} />
      <LongRows
        // Renders only the first rows again, as another filter can show many more.
        key={filter}
        items={shown}
        draw={(todo) => (
          <TodoItemRow
            key={todo.id}
            todo={todo}
            now={new Date(minute)}
            onToggle={() => {
              const after = toggle(todo)
              // The row disappears. Repeating to-dos already have a message.
              if (!matchesFilter(after, filter) && !todo.recurrence)
                announce(`${after.description}，${after.completed ? '已完成' : '进行中'}`)
            }}
            onEdit={() => setEditing(todo)}
          />
        )}
      />
      {shown.length === 0 && (
        <EmptyState fills emblem="事" heading="暂无任务，点击右上角添加">
          {addButton}
        </EmptyState>
      )}
      <PageFooter lines={['SOLVANE TODO v2.0']} />
      {editing === 'new' && <NewTodo onClose={close} />}
      {editing && editing !== 'new' && <EditTodo todo={editing} onClose={close} />}
    </PageFrame>
  )
}

function changeTodo(id: string, change: (todo: TodoItem) => TodoItem) {
  void todoList.change((todos) => todos.map((todo) => (todo.id === id ? change(todo) : todo)))
}

/** Returns the changed to-do. */
function toggle(todo: TodoItem) {
  const today = getDateKey()
  const after = toggleTodo(todo, today)
  changeTodo(todo.id, (current) => toggleTodo(current, today))
  // Another tap undoes the tick of a single to-do, but a repeating one has moved to its next date.
  if (todo.completed || !todo.recurrence) return after
  offerUndo(describeCompletion(todo, after, today), () =>
    changeTodo(todo.id, (current) => revertChange({ current, before: todo, after })),
  )
  return after
}

/** The message after a repeating to-do was ticked off. */
function describeCompletion(before: TodoItem, after: TodoItem, today: string): string {
  const outlook = after.completed ? '重复到此结束' : `下次 ${after.dueDate}`
  if (before.dueDate > today) return `已提前完成 ${before.dueDate} 的一次，${outlook}`
  return `${after.completed ? '已完成' : '已完成一次'}，${outlook}`
}

async function remove({ id, description }: TodoItem) {
  const confirmed = await askToDelete('确定要删除这条待办吗？', description)
  if (confirmed) void todoList.change((todos) => todos.filter((todo) => todo.id !== id))
}

const CATEGORY_TINTS: Record<string, Tint> = { 工作: 'azure', 生活: 'jade', 学习: 'ochre', 健康: 'accent-health' }

type TodoItemRowProps = { todo: TodoItem; now: Date; onToggle: () => void; onEdit: () => void }

function TodoItemRow({ todo, now, onToggle, onEdit }: TodoItemRowProps) {
  const { description, category, tags, completed, recurrence, overdueRecords = [] } = todo
  return (
    <Row as="li" className={`py-3.5 ${completed ? 'opacity-50' : ''}`}>
      <Tick label={`标为完成 ${description}`} isDone={completed} onToggle={onToggle} />
      <button
        type="button"
        className="grid min-w-0 flex-[1_1_calc(9em*var(--text-zoom))] grid-cols-1 gap-1 text-left"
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
