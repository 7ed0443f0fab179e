import { fallback, type InferOutput, object, optional, picklist, pipe, string, transform, unknown } from 'valibot'
import { storedList } from '@/platform/storedValue'
import { NonEmptyText, Numeric, texts, unlessEmpty } from '@/services/prompts/answerFields'
import { type CalendarDay, dayNumber, dayOfYear, fromDayNumber } from '@/utils/days'
import { createId } from '@/utils/ids'
import { clamp, mod, sum, twoDigits } from '@/utils/numbers'

// --- periods --------------------------------------------------------------------------------------------------------

export const PERIODS = [
  { value: 'week', label: '本周' },
  { value: 'month', label: '本月' },
  { value: 'year', label: '本年' },
] as const
export type PeriodType = (typeof PERIODS)[number]['value']

/** The key of the period that contains a day: `2025-W01`, `2025-03` or `2025`. */
export function getPeriodKey(type: PeriodType, day: CalendarDay): string {
  if (type === 'week') return getIsoWeekKey(day)
  const year = String(day.year)
  return type === 'year' ? year : `${year}-${twoDigits(day.month)}`
}

/** In days after Monday. Day number 0, 1970-01-01, was a Thursday. */
const THURSDAY = 3

/** ISO 8601: weeks start on Monday and belong to the year of their Thursday. */
function getIsoWeekKey(day: CalendarDay): string {
  const number = dayNumber(day)
  const daysSinceMonday = mod(number + THURSDAY, 7)
  const thursday = fromDayNumber(number - daysSinceMonday + THURSDAY)
  return `${thursday.year}-W${twoDigits(Math.ceil(dayOfYear(thursday) / 7))}`
}

// --- goals ----------------------------------------------------------------------------------------------------------

export const GOAL_MODES = [
  { value: 'count', label: '数量' },
  { value: 'percent', label: '百分比' },
  { value: 'checkbox', label: '勾选' },
] as const
type GoalMode = (typeof GOAL_MODES)[number]['value']

const MAX_KEY_RESULTS = 6
const MAX_TARGET = 1_000_000
const FIXED_TARGETS = { checkbox: 1, percent: 100 }

const createTimestamp = () => new Date().toISOString()
const Timestamps = {
  createdAt: fallback(string(), createTimestamp),
  updatedAt: fallback(optional(string()), undefined),
}
const withUpdatedAt = <T extends { createdAt: string; updatedAt?: string }>(record: T) => ({
  ...record,
  updatedAt: record.updatedAt ?? record.createdAt,
})

/** Rounds target and progress, and clamps them to the limits of the goal's mode. */
export function clampGoalValues<T extends { mode: GoalMode; target: number; current: number }>(goal: T): T {
  const target = goal.mode === 'count' ? clamp(Math.round(goal.target), 1, MAX_TARGET) : FIXED_TARGETS[goal.mode]
  return { ...goal, target, current: clamp(Math.round(goal.current), 0, target) }
}

const GoalSchema = pipe(
  object({
    id: fallback(string(), () => createId()),
    periodType: picklist(PERIODS.map(({ value }) => value)),
    periodKey: NonEmptyText,
    title: NonEmptyText,
    keyResults: unlessEmpty(texts(MAX_KEY_RESULTS)),
    mode: picklist(GOAL_MODES.map(({ value }) => value)),
    target: fallback(Numeric, 1),
    current: fallback(Numeric, 0),
    unit: fallback(string(), ''),
    status: fallback(picklist(['active', 'archived']), 'active'),
    ...Timestamps,
  }),
  transform(withUpdatedAt),
  transform(clampGoalValues),
)
export type Goal = InferOutput<typeof GoalSchema>
/** The fields of a goal that the user edits. */
export type GoalDraft = Pick<Goal, 'title' | 'mode' | 'target' | 'current' | 'unit'> & { keyResults: string[] }

/** The goals of all periods, including past ones. */
export const goalList = storedList('solvane_goals_v1', GoalSchema)

export const findGoal = (id: string) => goalList.read().find((goal) => goal.id === id)

/** The goals of one period, the newest first. */
export const getGoalsOf = (goals: readonly Goal[], type: PeriodType, key: string) =>
  goals
    .filter(({ periodType, periodKey }) => periodType === type && periodKey === key)
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt))

/** Applies the entered fields to a new or existing goal. */
export function fillGoal(goal: Partial<Goal> & Pick<Goal, 'periodType' | 'periodKey'>, draft: GoalDraft): Goal {
  const now = createTimestamp()
  const keyResults = draft.keyResults.map((text) => text.trim()).filter(Boolean)
  return clampGoalValues({
    id: createId(),
    status: 'active' as const,
    createdAt: now,
    ...goal,
    ...draft,
    title: draft.title.trim(),
    keyResults: keyResults.length > 0 ? keyResults.slice(0, MAX_KEY_RESULTS) : undefined,
    updatedAt: now,
  })
}

/** Changes fields of a goal. `change` receives its current version. */
export const changeGoal = (id: string, change: (goal: Goal) => Partial<Goal>) =>
  goalList.change((goals) =>
    goals.map((goal) =>
      goal.id === id ? clampGoalValues({ ...goal, ...change(goal), updatedAt: createTimestamp() }) : goal,
    ),
  )

export const removeGoal = (id: string) => goalList.change((goals) => goals.filter((goal) => goal.id !== id))

/** From 0 to 1. */
export const getGoalProgress = ({ current, target }: Pick<Goal, 'current' | 'target'>) => current / target

export const formatPercent = (share: number) => `${Math.round(share * 100)}%`

export function formatGoalProgress({ mode, current, target, unit }: Goal): string {
  if (mode === 'checkbox') return current >= 1 ? '已完成' : '未完成'
  return mode === 'percent' ? `${current}%` : `${current}/${target}${unit}`
}

/** Totals of the active goals. Their targets are the weights of the overall progress. */
export function summarizeGoals(goals: readonly Goal[]) {
  const active = goals.filter(({ status }) => status === 'active')
  return {
    total: active.length,
    completed: active.filter((goal) => getGoalProgress(goal) >= 1).length,
    overall: sum(active.map(({ current }) => current)) / (sum(active.map(({ target }) => target)) || 1),
  }
}

// --- check-ins ------------------------------------------------------------------------------------------------------

const CheckinSchema = pipe(
  object({
    id: fallback(string(), () => createId()),
    dateKey: NonEmptyText,
    goalId: NonEmptyText,
    done: pipe(optional(unknown()), transform(Boolean)),
    /** How much the last check-in added to the goal, or its undo subtracted. */
    delta: fallback(
      pipe(
        Numeric,
        transform((delta) => clamp(Math.round(delta), -MAX_TARGET, MAX_TARGET)),
      ),
      0,
    ),
    ...Timestamps,
  }),
  transform(withUpdatedAt),
)
type GoalCheckin = InferOutput<typeof CheckinSchema>

/** One record per goal and day. An undone check-in stays, with `done: false`. */
export const goalCheckins = storedList('solvane_goal_checkins_v1', CheckinSchema)

/** Date keys of the days with a check-in. */
export const getDoneDays = (checkins: readonly GoalCheckin[], goalId: string) =>
  new Set(checkins.filter((checkin) => checkin.goalId === goalId && checkin.done).map(({ dateKey }) => dateKey))

const PERCENT_PER_CHECKIN = 10

/** Adds a step to the goal's progress for one day, or subtracts exactly what that day had added. */
export function toggleGoalCheckin(goalId: string, dateKey: string) {
  const goal = findGoal(goalId)
  if (!goal) return
  const isSame = (checkin: GoalCheckin) => checkin.goalId === goalId && checkin.dateKey === dateKey
  const earlier = goalCheckins.read().find(isSame)
  const step = goal.mode === 'percent' ? PERCENT_PER_CHECKIN : 1
  const change = earlier?.done ? -earlier.delta : step
  const { current } = clampGoalValues({ ...goal, current: goal.current + change })
  const now = createTimestamp()
  const checkin: GoalCheckin = {
    id: createId(),
    dateKey,
    goalId,
    createdAt: now,
    ...earlier,
    done: !earlier?.done,
    delta: Math.abs(current - goal.current),
    updatedAt: now,
  }
  void changeGoal(goalId, () => ({ current }))
  void goalCheckins.change((checkins) => [...checkins.filter((each) => !isSame(each)), checkin])
}
