import { compareTexts } from '@/utils/lists'
import { getNextOccurrence } from './recurrence'
import type { TodoItem } from './todos'

/** A tap on a to-do's circle. An open repeating one goes on to its next date; the last of a series is done for good. */
export function toggleTodo(todo: TodoItem, today: string): TodoItem {
  if (todo.completed || !todo.recurrence) return { ...todo, completed: !todo.completed }
  const next = getNextOccurrence(todo.dueDate || today, todo.recurrence)
  return next ? { ...todo, dueDate: next } : { ...todo, completed: true, recurrence: undefined }
}

/** Open before done; what always repeats before what repeats for a while, and that before what is due once. */
function getRank({ completed, recurrence }: TodoItem) {
  if (completed) return 3
  if (!recurrence) return 2
  return recurrence.until ? 1 : 0
}

/** Texts in their order, and none at all after them. */
const compareGiven = (a: string, b: string) => Number(!a) - Number(!b) || compareTexts(a, b)

/** The order of the list: by rank, then by what is due first, then the newest. */
export const compareTodos = (a: TodoItem, b: TodoItem) =>
  getRank(a) - getRank(b) ||
  compareGiven(a.dueDate, b.dueDate) ||
  compareGiven(a.dueTime, b.dueTime) ||
  Number(!a.createdAt) - Number(!b.createdAt) ||
  compareGiven(b.createdAt, a.createdAt)
