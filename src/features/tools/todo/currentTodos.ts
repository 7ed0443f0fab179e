import { getDateKey } from '@/utils/days'
import { getNextOccurrence } from './recurrence'
import { getTodoState, type TodoItem, todoList } from './todos'

/** Maps the list, but returns the same array if no to-do has changed, so that nothing is saved. */
function mapTodos(todos: TodoItem[], change: (todo: TodoItem) => TodoItem): TodoItem[] {
  const changed = todos.map(change)
  return changed.every((todo, index) => todo === todos[index]) ? todos : changed
}

/** Adds the due date of each overdue to-do to its `overdueRecords`, once. */
export const markOverdueTodos = (todos: TodoItem[], now: Date) =>
  mapTodos(todos, (todo) => {
    const { dueDate, overdueRecords = [] } = todo
    if (getTodoState(todo, now) !== 'overdue' || overdueRecords.includes(dueDate)) return todo
    return { ...todo, overdueRecords: [...overdueRecords, dueDate] }
  })

/** A year of days. A to-do that missed more repetitions stays overdue. */
const MAX_MISSED_REPETITIONS = 366

/**
 * Moves missed repeating to-dos to their next date, today or later. If the repetition has ended, they stay overdue. One
 * without a date becomes due today.
 */
export const rollRecurringTodos = (todos: TodoItem[], today: string) =>
  mapTodos(todos, (todo) => {
    if (todo.completed || !todo.recurrence) return todo
    let dueDate: string | undefined = todo.dueDate || today
    for (let step = 0; step < MAX_MISSED_REPETITIONS && dueDate && dueDate < today; step++)
      dueDate = getNextOccurrence(dueDate, todo.recurrence)
    if (!dueDate || dueDate < today) return todo
    return dueDate === todo.dueDate ? todo : { ...todo, dueDate }
  })

/** Records each missed due date before its to-do moves on. */
const bringUpToDate = (todos: TodoItem[], now: Date) =>
  rollRecurringTodos(markOverdueTodos(todos, now), getDateKey(now))

/** The to-dos with their current due dates. The stored ones can be outdated until `refreshTodos` saves them. */
export const getCurrentTodos = (now: Date) => bringUpToDate(todoList.read(), now)

/** Saves the current due dates, if any has changed. */
export function refreshTodos(now: Date) {
  if (getCurrentTodos(now) !== todoList.read()) void todoList.change((todos) => bringUpToDate(todos, now))
}
