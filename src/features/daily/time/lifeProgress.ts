import { getCurrentTodos } from '@/features/tools/todo/currentTodos'
import { getTodoState, type TodoItem } from '@/features/tools/todo/todos'
import type { UserProfile } from '@/services/profile/userProfile'
import { getDaysSinceBirth } from '@/utils/calendar/biorhythm'
import { clamp } from '@/utils/numbers'

const EXPECTED_LIFESPAN = 90
const DAYS_PER_YEAR = 365.2425

/** Progress towards the expected lifespan. The day of birth counts as day 1. */
export function getLifeProgress({ age, birthday }: Pick<UserProfile, 'age' | 'birthday'>, now: Date) {
  const years = Number.isFinite(age) ? age : 0
  const days = getDaysSinceBirth(birthday, now)
  const daysAlive = Math.max(0, Number.isNaN(days) ? Math.round(years * DAYS_PER_YEAR) : days + 1)
  return { pct: clamp(years / EXPECTED_LIFESPAN, 0, 1), expectedLifespan: EXPECTED_LIFESPAN, age: years, daysAlive }
}

const byDue = (a: TodoItem, b: TodoItem) =>
  a.dueDate.localeCompare(b.dueDate) || a.dueTime.localeCompare(b.dueTime) || a.id.localeCompare(b.id)

/** To-dos due today and overdue ones, sorted by due time. Omits those without an id or a description. */
export function loadTodoBuckets(now = new Date()) {
  const named = getCurrentTodos(now).filter(({ id, description }) => id && description.trim())
  const pick = (state: 'today' | 'overdue') => named.filter((todo) => getTodoState(todo, now) === state).sort(byDue)
  return { today: pick('today'), overdue: pick('overdue') }
}

export const listTags = ({ tags }: TodoItem): string[] =>
  Array.isArray(tags) ? tags.map(String).filter(Boolean).slice(0, 3) : []

/** [minutes left of the day, minutes of the focus session] */
const FOCUS_BLOCKS = [
  [60, 50],
  [40, 25],
  [20, 15],
] as const

/** Suggests a focus session of 10 to 50 minutes, depending on how much of the day is left. */
export function suggestFocusMinutes(remainingMs: number): number {
  const minutesLeft = Math.floor(remainingMs / 60_000)
  return FOCUS_BLOCKS.find(([from]) => minutesLeft >= from)?.[1] ?? 10
}
