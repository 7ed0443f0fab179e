/** The to-dos and the suggested focus session of the time page. */

import { getCurrentTodos } from '@/features/tools/todo/currentTodos'
import { getTodoState, type TodoItem } from '@/features/tools/todo/todos'
import { MINUTE_MS } from '@/utils/days'

const byDue = (a: TodoItem, b: TodoItem) =>
  a.dueDate.localeCompare(b.dueDate) || a.dueTime.localeCompare(b.dueTime) || a.id.localeCompare(b.id)

/** To-dos due today and overdue ones, by due time. Omits those without a description, unlike `countTodosDueToday`. */
export function loadTodoBuckets(now = new Date()) {
  const described = getCurrentTodos(now).filter(({ description }) => description.trim())
  const pick = (state: 'today' | 'overdue') => described.filter((todo) => getTodoState(todo, now) === state).sort(byDue)
  return { today: pick('today'), overdue: pick('overdue') }
}

const MAX_TAGS = 3
export const listTags = ({ tags }: TodoItem): string[] => tags.filter(Boolean).slice(0, MAX_TAGS)

/** [minutes left of the day, minutes of the focus session] */
const FOCUS_BLOCKS = [
  [60, 50],
  [40, 25],
  [20, 15],
] as const

/** Suggests a focus session of 10 to 50 minutes, depending on how much of the day is left. */
export function suggestFocusMinutes(remainingMs: number): number {
  const minutesLeft = Math.floor(remainingMs / MINUTE_MS)
  return FOCUS_BLOCKS.find(([from]) => minutesLeft >= from)?.[1] ?? 10
}
