import { getDateKey } from '@/utils/days'
import { compareTexts } from '@/utils/lists'
import { getNextOccurrence } from './recurrence'
import { getTodoState, type TodoItem, todoList } from './todos'

/** A tap on a to-do's circle. An open repeating one goes on to its next date; the last of a series is done for good. */
export function toggleTodo(todo: TodoItem, today: string): TodoItem {
  if (todo.completed || !todo.recurrence) return { ...todo, completed: !todo.completed }
  const next = getNextOccurrence(todo.dueDate || today, todo.recurrence)
  return next ? { ...todo, dueDate: next } : { ...todo, completed: true, recurrence: undefined }
}

/** Changes some of the records; a list in which none changed is answered as it is, so that nothing is written. */
function changeSome(todos: TodoItem[], change: (todo: TodoItem) => TodoItem): TodoItem[] {
  const changed = todos.map(change)
  return changed.every((todo, index) => todo === todos[index]) ? todos : changed
}

/** Notes each due date that an open to-do has missed, once. */
export const markOverdueTodos = (todos: TodoItem[], now: Date) =>
  changeSome(todos, (todo) => {
    const { dueDate, overdueRecords = [] } = todo
    if (getTodoState(todo, now) !== 'overdue' || overdueRecords.includes(dueDate)) return todo
    return { ...todo, overdueRecords: [...overdueRecords, dueDate] }
  })

const MOST_STEPS = 366

/** Moves repeating to-dos that fell behind to their first date from today on. One whose series has ended stays. */
export const rollRecurringTodos = (todos: TodoItem[], today: string) =>
  changeSome(todos, (todo) => {
    if (todo.completed || !todo.recurrence) return todo
    let dueDate: string | undefined = todo.dueDate || today
    for (let step = 0; step < MOST_STEPS && dueDate && dueDate < today; step++)
      dueDate = getNextOccurrence(dueDate, todo.recurrence)
    return !dueDate || dueDate < today || dueDate === todo.dueDate ? todo : { ...todo, dueDate }
  })

/** Records each missed due date before its to-do moves on. */
const bringUpToDate = (todos: TodoItem[], now: Date) =>
  rollRecurringTodos(markOverdueTodos(todos, now), getDateKey(now))

/** The stored to-dos with the dates on which they are due now, whether or not the to-do list was opened since. */
export const getCurrentTodos = (now: Date) => bringUpToDate(todoList.read(), now)

/** Saves the current due dates, if any has changed. */
export function refreshTodos(now: Date) {
  if (getCurrentTodos(now) !== todoList.read()) void todoList.change((todos) => bringUpToDate(todos, now))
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
