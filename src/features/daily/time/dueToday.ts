import { habitStore } from '@/features/tools/habits/habitStore'
import { getCurrentTodos } from '@/features/tools/todo/currentTodos'
import { getTodoState } from '@/features/tools/todo/todos'

/** Numbers of the to-dos that are still to be done today: those due today, and overdue ones. */
export function countTodosDueToday(now = new Date()) {
  const states = getCurrentTodos(now).map((todo) => getTodoState(todo, now))
  const count = (state: 'today' | 'overdue') => states.filter((each) => each === state).length
  return { todayActive: count('today'), overdueActive: count('overdue') }
}

export function countHabitsToday(now = new Date()) {
  const habits = habitStore.getHabitsForDate(now)
  const completed = habits.filter(({ isCompleted }) => isCompleted).length
  return { total: habits.length, completed, pending: habits.length - completed }
}
