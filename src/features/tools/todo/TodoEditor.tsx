import { useState } from 'react'
import { saveRecord } from '@/platform/storedValue'
import { EditorSheet } from '@/ui/EditorSheet'
import { ChoiceGroup, FieldPair, PickerField, SelectField, Switch, TextField } from '@/ui/fields'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { getDateKey } from '@/utils/days'
import { toggleListItem } from '@/utils/lists'
import { EMPTY_TODO, parseDraft, TODO_CATEGORIES, type TodoDraft, toDraft, WEEKDAY_OPTIONS } from './todoDraft'
import { type TodoItem, todoList } from './todos'

const newTodoDraft = createDraft(EMPTY_TODO, 'todo')

export function NewTodo({ onClose }: { onClose: () => void }) {
  const { draft, edit, clear } = useDraft(newTodoDraft)
  const save = async () => {
    const now = new Date()
    const todo = {
      id: String(now.getTime()),
      ...parseDraft(draft, getDateKey(now)),
      completed: false,
      createdAt: now.toISOString(),
    }
    const isSaved = await saveRecord(todoList, todo)
    if (isSaved) clear()
    return isSaved
  }
  return (
    <EditorSheet title="新建待办" onClose={onClose} save={save} saveLabel="保存任务">
      <TodoFields draft={draft} placeholder="想做点什么？" edit={edit} />
    </EditorSheet>
  )
}

export function EditTodo({ todo, onClose }: { todo: TodoItem; onClose: () => void }) {
  const [changes, setChanges] = useState<Partial<TodoDraft>>({})
  const save = () => {
    // The record may have changed since the form opened: a repeating one moves to its next date automatically.
    const current = todoList.read().find(({ id }) => id === todo.id) ?? todo
    const edited = parseDraft({ ...toDraft(current), ...changes }, getDateKey(), current.recurrence)
    return saveRecord(todoList, { ...current, ...edited })
  }
  return (
    <EditorSheet
      title="编辑待办"
      onClose={onClose}
      save={save}
      saveLabel="保存修改"
      changed={Object.keys(changes).length > 0}
    >
      <TodoFields
        draft={{ ...toDraft(todo), ...changes }}
        edit={(change) => setChanges((earlier) => ({ ...earlier, ...change }))}
      />
    </EditorSheet>
  )
}

type TodoFieldsProps = { draft: TodoDraft; placeholder?: string; edit: (change: Partial<TodoDraft>) => void }

function TodoFields({ draft, placeholder, edit }: TodoFieldsProps) {
  // To-dos from the agent chat can have other categories.
  const categories = [...new Set([...TODO_CATEGORIES, draft.category])]
  return (
    <>
      <TextField
        label="任务描述"
        required
        autoFocus
        placeholder={placeholder}
        value={draft.description}
        onChange={(description) => edit({ description })}
      />
      <SelectField
        label="分类"
        value={draft.category}
        options={categories.map((category) => ({ value: category, label: category }))}
        onChange={(category) => edit({ category })}
      />
      <FieldPair>
        <PickerField type="date" label="截止日期" value={draft.dueDate} onChange={(dueDate) => edit({ dueDate })} />
        <PickerField type="time" label="截止时间" value={draft.dueTime} onChange={(dueTime) => edit({ dueTime })} />
      </FieldPair>
      <section>
        <div className="flex items-center justify-between gap-3 text-small text-soft">
          重复执行
          <Switch label="重复执行" checked={draft.repeats} onChange={(repeats) => edit({ repeats })} />
        </div>
        {draft.repeats && <Repetition draft={draft} edit={edit} />}
      </section>
      <TextField
        label="标签 (用逗号分隔)"
        placeholder="如：重要, 紧急"
        value={draft.tags}
        onChange={(tags) => edit({ tags })}
      />
    </>
  )
}

const FREQUENCIES = [
  { value: 'daily', label: '每天' },
  { value: 'weekly', label: '每周' },
  { value: 'monthly', label: '每月' },
] as const
const ORDINALS = ['1', '2', '3', '4', '5'].map((nth) => ({ value: nth, label: `第${nth}个` }))
const WEEKDAY_GRID = 'grid-cols-7 gap-1 *:px-0 large-text:grid-cols-3'

type RepetitionProps = Pick<TodoFieldsProps, 'draft' | 'edit'>

function Repetition({ draft, edit }: RepetitionProps) {
  const { frequency, daysOfWeek, nth, weekday, until } = draft
  const toggleDay = (day: number) => edit({ daysOfWeek: toggleListItem(daysOfWeek, day) })
  return (
    <div className="mt-2 grid gap-4">
      <ChoiceGroup
        label="重复频率"
        className="grid-cols-3 large-text:grid-cols-1"
        value={frequency}
        options={FREQUENCIES}
        onChange={(chosen) => edit({ frequency: chosen })}
      />
      {frequency === 'weekly' && (
        <div className={`grid ${WEEKDAY_GRID}`}>
          {WEEKDAY_OPTIONS.map((option) => (
            <button
              key={option.weekday}
              type="button"
              className="choice"
              aria-pressed={daysOfWeek.includes(option.weekday)}
              onClick={() => toggleDay(option.weekday)}
            >
              {option.label}
            </button>
          ))}
        </div>
      )}
      {frequency === 'monthly' && (
        <>
          <ChoiceGroup
            label="每月第几个星期"
            showLabel
            className="grid-cols-5 *:px-0 large-text:grid-cols-2"
            value={String(nth)}
            options={ORDINALS}
            onChange={(chosen) => edit({ nth: Number(chosen) })}
          />
          <ChoiceGroup
            label="星期"
            showLabel
            className={WEEKDAY_GRID}
            value={String(weekday)}
            options={WEEKDAY_OPTIONS.map((option) => ({ value: String(option.weekday), label: option.label }))}
            onChange={(chosen) => edit({ weekday: Number(chosen) })}
          />
        </>
      )}
      <ChoiceGroup
        label="重复到何时"
        className="grid-cols-2 large-text:grid-cols-1"
        value={until ? 'until' : 'never'}
        options={[
          { value: 'never', label: '长期有效' },
          { value: 'until', label: '截止日期' },
        ]}
        onChange={(end) => edit({ until: end === 'never' ? '' : until || getDateKey() })}
      />
      {until && <PickerField type="date" label="重复至" value={until} onChange={(day) => edit({ until: day })} />}
    </div>
  )
}
