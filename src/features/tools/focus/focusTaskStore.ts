import { fallback, type InferOutput, looseObject, optional, string } from 'valibot'
import { removeText, writeText } from '@/platform/keyValueStore'
import { storedList } from '@/platform/storedValue'
import { getDateKey } from '@/utils/days'

const FocusTaskSchema = looseObject({
  id: string(),
  title: string(),
  dateKey: string(),
  createdAt: fallback(optional(string(), ''), ''),
})
export type FocusTask = InferOutput<typeof FocusTaskSchema>

const tasks = storedList('solvane_focus_tasks_v1', FocusTaskSchema)
const SELECTED_TASK = 'solvane_focus_task_selected_v1'

/** The tasks of the focus clock as others read them; the clock itself is not there yet. */
export const focusTaskStore = {
  subscribe: tasks.subscribe,
  /** The day's tasks, newest first. */
  getByDate: (date: Date) =>
    tasks
      .read()
      .filter((task) => task.title.trim() !== '' && task.dateKey === getDateKey(date))
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt)),
  setSelected: (id: string) => void (id ? writeText(SELECTED_TASK, id) : removeText(SELECTED_TASK)),
}
