import { array, fallback, type InferOutput, looseObject, optional, string } from 'valibot'
import { storedList } from '@/platform/storedValue'
import { getDateKey } from '@/utils/days'

const HabitSchema = looseObject({
  id: string(),
  name: string(),
  description: fallback(optional(string(), ''), ''),
  /** Date keys of the days with a check-in. */
  completionDates: fallback(optional(array(string()), []), []),
})
export type Habit = InferOutput<typeof HabitSchema>

const habits = storedList('habit-tracker-data', HabitSchema)

/** The habits as others read them; their own screens are not there yet. */
export const habitStore = {
  subscribe: habits.subscribe,
  getHabitsForDate: (date = new Date()) =>
    habits.read().map((habit) => ({ ...habit, isCompleted: habit.completionDates.includes(getDateKey(date)) })),
}
