import {
  boolean,
  fallback,
  type InferOutput,
  looseObject,
  minLength,
  number,
  optional,
  picklist,
  pipe,
  string,
} from 'valibot'
import { storedList } from '@/platform/storedValue'
import { listOrEmpty } from '@/services/prompts/answerFields'
import { getDateKey, parseClock } from '@/utils/days'
import { createId } from '@/utils/ids'

const text = fallback(optional(string(), ''), '')

const RecurrenceSchema = looseObject({
  /** An unknown frequency counts as weekly. */
  frequency: fallback(picklist(['daily', 'weekly', 'monthly']), 'weekly'),
  /** 0 is Sunday. If empty, a weekly to-do repeats every seven days. */
  daysOfWeek: optional(listOrEmpty(number())),
  /** `nth: 5` is the last such weekday if the month has only four. */
  monthly: fallback(optional(looseObject({ mode: string(), nth: number(), weekday: number() })), undefined),
  /** The last day on which it may be due; `undefined` for no end. */
  until: fallback(optional(string()), undefined),
})
export type TodoRecurrence = InferOutput<typeof RecurrenceSchema>

const TodoSchema = looseObject({
  id: fallback(pipe(string(), minLength(1)), () => createId()),
  description: text,
  category: text,
  tags: listOrEmpty(string()),
  /** A date key, or empty for no due date. */
  dueDate: text,
  /** HH:MM, or empty. */
  dueTime: text,
  completed: fallback(optional(boolean(), false), false),
  createdAt: text,
  recurrence: fallback(optional(RecurrenceSchema), undefined),
  /** The due dates that passed while it was open. */
  overdueRecords: optional(listOrEmpty(string())),
})
export type TodoItem = InferOutput<typeof TodoSchema>

export const todoList = storedList('solvane_todo_list', TodoSchema)

/** Whether a time (HH:MM) has passed; not yet during its own minute. */
export function isTimeOfDayPassed(now: Date, time: string): boolean {
  const clock = parseClock(time)
  return clock !== undefined && now.getHours() * 60 + now.getMinutes() > clock.hour * 60 + clock.minute
}

/** Whether an open to-do is due today or overdue; `undefined` if neither. */
export function getTodoState({ completed, dueDate, dueTime }: TodoItem, now: Date): 'today' | 'overdue' | undefined {
  const today = getDateKey(now)
  if (completed || !dueDate || dueDate > today) return undefined
  return dueDate < today || isTimeOfDayPassed(now, dueTime) ? 'overdue' : 'today'
}
