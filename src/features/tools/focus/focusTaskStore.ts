import { fallback, type InferOutput, looseObject, minLength, optional, pipe, string, trim } from 'valibot'
import { removeText, writeText } from '@/platform/keyValueStore'
import { plainText, saveRecord, storedList } from '@/platform/storedValue'
import { getDateKey } from '@/utils/days'
import { createId } from '@/utils/ids'

const given = pipe(string(), minLength(1))
const FocusTaskSchema = looseObject({
  id: fallback(given, () => createId()),
  title: pipe(string(), trim(), minLength(1)),
  dateKey: given,
  createdAt: fallback(optional(string(), ''), ''),
})
export type FocusTask = InferOutput<typeof FocusTaskSchema>

const tasks = storedList('solvane_focus_tasks_v1', FocusTaskSchema)
const SELECTED_TASK = 'solvane_focus_task_selected_v1'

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
  setSelected: (id: string) => void (id ? writeText(SELECTED_TASK, id) : removeText(SELECTED_TASK)),
}

/** Id of the selected task, which may be from an earlier day. */
export const selectedTask = plainText(SELECTED_TASK)
