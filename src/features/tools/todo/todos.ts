import { boolean, fallback, type InferOutput, looseObject, optional, string, unknown } from 'valibot'
import { storedList } from '@/platform/storedValue'
import { getDateKey, parseClock } from '@/utils/days'

/** The to-do list as others read it; the list's own screens are not there yet. */
const text = fallback(optional(string(), ''), '')
const TodoSchema = looseObject({
  id: text,
  description: text,
  category: text,
  tags: optional(unknown()),
  /** A date key, or empty for no due date. */
  dueDate: text,
  /** HH:MM, or empty. */
  dueTime: text,
  completed: fallback(optional(boolean(), false), false),
})
export type TodoItem = InferOutput<typeof TodoSchema>

export const todoList = storedList('solvane_todo_list', TodoSchema)

/** Whether a time of day has gone by; at its own minute it has not. */
export function isTimeOfDayPassed(now: Date, time: string): boolean {
  const clock = parseClock(time)
  return clock !== undefined && now.getHours() * 60 + now.getMinutes() > clock.hour * 60 + clock.minute
}

/** How an open to-do stands today: due, overdue, or neither. */
export function getTodoState({ completed, dueDate, dueTime }: TodoItem, now: Date): 'today' | 'overdue' | undefined {
  const today = getDateKey(now)
  if (completed || !dueDate || dueDate > today) return undefined
  return dueDate < today || isTimeOfDayPassed(now, dueTime) ? 'overdue' : 'today'
}
