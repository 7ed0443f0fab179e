import { fallback, type InferOutput, looseObject, minLength, optional, pipe, string } from 'valibot'
import { listOrEmpty } from '@/services/prompts/answerFields'
import { diaryList } from '@/services/wellness/diaryList'
import { getDateKey } from '@/utils/days'
import { createId } from '@/utils/ids'

const text = fallback(optional(string(), ''), '')
const HabitSchema = looseObject({
  id: fallback(pipe(string(), minLength(1)), () => createId()),
  name: string(),
  description: text,
  createdAt: text,
  updatedAt: text,
  /** Date keys of the days with a check-in, the earliest first. */
  completionDates: listOrEmpty(string()),
})
export type Habit = InferOutput<typeof HabitSchema>

const habits = diaryList<Habit>('habit-tracker-data', HabitSchema, {
  unreadable: '获取习惯数据失败:',
  unsaved: '保存习惯数据失败:',
})

/** The habits, oldest first. */
export const habitStore = {
  read: habits.read,
  subscribe: habits.subscribe,
  getHabitsForDate: (date = new Date()) =>
    habits.read().map((habit) => ({ ...habit, isCompleted: habit.completionDates.includes(getDateKey(date)) })),

  addHabit({ name, description }: Pick<Habit, 'name' | 'description'>): Promise<boolean> {
    const now = new Date().toISOString()
    const habit = { id: createId(), name, description, createdAt: now, updatedAt: now, completionDates: [] }
    return habits.change((all) => [...all, habit])
  },
  deleteHabit: (id: string) => habits.change((all) => all.filter((habit) => habit.id !== id)),

  /** Checks off a habit for a day, or undoes that. */
  toggleHabitCompletion: (id: string, dateKey: string) =>
    habits.change((all) => all.map((habit) => (habit.id === id ? toggleDay(habit, dateKey) : habit))),
}

function toggleDay(habit: Habit, dateKey: string): Habit {
  const others = habit.completionDates.filter((date) => date !== dateKey)
  const wasDone = others.length < habit.completionDates.length
  const completionDates = wasDone ? others : [...others, dateKey].sort()
  return { ...habit, completionDates, updatedAt: new Date().toISOString() }
}
