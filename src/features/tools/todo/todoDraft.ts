import { WEEKDAYS } from '@/utils/days'
import { getFirstOccurrence } from './recurrence'
import type { TodoItem, TodoRecurrence } from './todos'

export const TODO_CATEGORIES = ['工作', '生活', '学习', '健康', '其他'] as const

/** Monday first. */
export const WEEKDAY_OPTIONS = [1, 2, 3, 4, 5, 6, 0].map((weekday) => ({ weekday, label: `周${WEEKDAYS[weekday]}` }))
const DEFAULT_REPEAT_WEEKDAYS = [1, 2, 3, 4, 5]
const WEDNESDAY = 3

/** The fields of the form. Keeps the options of each frequency while another one is selected. */
export type TodoDraft = {
  description: string
  category: string
  tags: string
  dueDate: string
  dueTime: string
  repeats: boolean
  frequency: TodoRecurrence['frequency']
  daysOfWeek: readonly number[]
  nth: number
  weekday: number
  until: string
}

export const EMPTY_TODO: TodoDraft = {
  description: '',
  category: TODO_CATEGORIES[0],
  tags: '',
  dueDate: '',
  dueTime: '',
  repeats: false,
  frequency: 'daily',
  daysOfWeek: DEFAULT_REPEAT_WEEKDAYS,
  nth: 1,
  weekday: WEDNESDAY,
  until: '',
}

/** Lists every field, so that a missing one doesn't compile: editing a to-do would reset it to its default. */
export function toDraft({ description, category, tags, dueDate, dueTime, recurrence }: TodoItem): TodoDraft {
  const { frequency, until = '' } = recurrence ?? EMPTY_TODO
  const { nth, weekday } = recurrence?.monthly ?? EMPTY_TODO
  return {
    description,
    category,
    tags: tags.join(', '),
    dueDate,
    dueTime,
    repeats: recurrence !== undefined,
    frequency,
    // A weekly rule without weekdays repeats every seven days. With the default ones, an edit would change that.
    daysOfWeek: recurrence?.daysOfWeek ?? (frequency === 'weekly' ? [] : DEFAULT_REPEAT_WEEKDAYS),
    nth,
    weekday,
    until,
  }
}

/**
 * The rule that the form describes. If the earlier rule has options of other frequencies, they stay, so that changing
 * back restores them.
 */
function parseRule(draft: TodoDraft, earlier: TodoRecurrence | undefined): TodoRecurrence | undefined {
  const { repeats, frequency, nth, weekday, until } = draft
  if (!repeats) return undefined
  const rule: TodoRecurrence = { ...earlier, frequency, until: until || undefined }
  // A daily rule doesn't keep the weekdays.
  if (frequency === 'daily') rule.daysOfWeek = undefined
  if (frequency === 'weekly' || rule.daysOfWeek) rule.daysOfWeek = [...new Set(draft.daysOfWeek)].sort()
  if (frequency === 'monthly' || rule.monthly) rule.monthly = { ...rule.monthly, mode: 'nthWeekday', nth, weekday }
  return rule
}

/** Parses the form. A to-do that repeats or has a time also gets a due date. */
export function parseDraft(draft: TodoDraft, today: string, earlier?: TodoRecurrence) {
  const { description, category, dueTime } = draft
  const recurrence = parseRule(draft, earlier)
  const defaultDate = dueTime ? today : ''
  const firstDate = recurrence ? getFirstOccurrence(today, recurrence) : defaultDate
  return {
    description,
    category,
    tags: draft.tags
      .split(/[,，]/)
      .map((tag) => tag.trim())
      .filter(Boolean),
    dueDate: draft.dueDate || firstDate,
    dueTime,
    recurrence,
  }
}
