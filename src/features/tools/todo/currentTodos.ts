import { getDateKey } from '@/utils/days'
import { getNextOccurrence } from './recurrence'
import { getTodoState, type TodoItem, todoList } from './todos'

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
