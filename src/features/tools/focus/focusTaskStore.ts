import { fallback, type InferOutput, looseObject, minLength, optional, pipe, string, trim } from 'valibot'
import { removeText, writeText } from '@/platform/keyValueStore'
import { plainText, saveRecord, storedList } from '@/platform/storedValue'
import { getDateKey } from '@/utils/days'
import { createId } from '@/utils/ids'

const requiredText = pipe(string(), minLength(1))
/** Loose, so that saving the list keeps the other fields of its tasks. */
const FocusTaskSchema = looseObject({
  id: fallback(requiredText, () => createId()),
  title: pipe(string(), trim(), minLength(1)),
  dateKey: requiredText,
  createdAt: fallback(optional(string(), ''), ''),
  /** The same as `createdAt`, as tasks never change. */
  updatedAt: fallback(optional(string()), undefined),
})
export type FocusTask = InferOutput<typeof FocusTaskSchema>

const tasks = storedList('solvane_focus_tasks_v1', FocusTaskSchema)
const SELECTED_TASK_KEY = 'solvane_focus_task_selected_v1'

/** Newest first. */
export const getTasksOfDay = (all: readonly FocusTask[], dateKey: string) =>
  all.filter((task) => task.dateKey === dateKey).sort((a, b) => b.createdAt.localeCompare(a.createdAt))

export const focusTaskStore = {
  read: tasks.read,
  subscribe: tasks.subscribe,
  getByDate: (date: Date) => getTasksOfDay(tasks.read(), getDateKey(date)),
  /** Adds a task for today; resolves to its id, or to `undefined` if saving fails. */
  async add(title: string): Promise<string | undefined> {
    const now = new Date()
    const createdAt = now.toISOString()
    const task = { id: createId(), title: title.trim(), dateKey: getDateKey(now), createdAt, updatedAt: createdAt }
    return (await saveRecord(tasks, task, 'last')) ? task.id : undefined
  },
  /** An empty id selects no task. */
  setSelected(id: string) {
    if (id) void writeText(SELECTED_TASK_KEY, id)
    else void removeText(SELECTED_TASK_KEY)
  },
}

/** Id of the selected task, which may be from an earlier day. */
export const selectedTaskId = plainText(SELECTED_TASK_KEY)
