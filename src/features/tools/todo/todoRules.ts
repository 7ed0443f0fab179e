import { compareTexts } from '@/utils/lists'
import { getNextOccurrence } from './recurrence'
import type { TodoItem } from './todos'

/** Ticks or unticks a to-do. A repeating one moves to its next date; on its last, it is done and stops repeating. */
export function toggleTodo(todo: TodoItem, today: string): TodoItem {
  if (todo.completed || !todo.recurrence) return { ...todo, completed: !todo.completed }
  const next = getNextOccurrence(todo.dueDate || today, todo.recurrence)
  return next ? { ...todo, dueDate: next } : { ...todo, completed: true, recurrence: undefined }
}

/** Sorts endless repetitions first, then those with an end, then single to-dos, and completed ones last. */
function getRank({ completed, recurrence }: TodoItem) {
  if (completed) return 3
  if (!recurrence) return 2
  return recurrence.until ? 1 : 0
}

const compareEmptyLast = (a: string, b: string) => Number(!a) - Number(!b) || compareTexts(a, b)

/** Sorts by rank, then by due date and time, then newest first. Missing values come last. */
export const compareTodos = (a: TodoItem, b: TodoItem) =>
  getRank(a) - getRank(b) ||
  compareEmptyLast(a.dueDate, b.dueDate) ||
  compareEmptyLast(a.dueTime, b.dueTime) ||
  Number(!a.createdAt) - Number(!b.createdAt) ||
  compareTexts(b.createdAt, a.createdAt)
