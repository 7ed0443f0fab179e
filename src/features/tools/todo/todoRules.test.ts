import { expect, test } from 'vitest'
import { markOverdueTodos, rollRecurringTodos } from './currentTodos'
import { formatRecurrenceLabel, getFirstOccurrence, getNextOccurrence } from './recurrence'
import { EMPTY_TODO, parseDraft, toDraft } from './todoDraft'
import { compareTodos, toggleTodo } from './todoRules'
import type { TodoItem, TodoRecurrence } from './todos'

const monthly = (nth: number, weekday: number): TodoRecurrence => ({
  frequency: 'monthly',
  monthly: { mode: 'nthWeekday', nth, weekday },
})
const weekly = (...daysOfWeek: number[]): TodoRecurrence => ({ frequency: 'weekly', daysOfWeek })
const todo = (fields: Partial<TodoItem>): TodoItem => ({
  id: 'a',
  description: '浇花',
  category: '生活',
  tags: [],
  dueDate: '',
  dueTime: '',
  completed: false,
  createdAt: '',
  ...fields,
})

test.each<[string, string, TodoRecurrence, string[]]>([
  ['the first Wednesday', '2026-01-07', monthly(1, 3), ['2026-02-04', '2026-03-04', '2026-04-01', '2026-05-06']],
  ['the fifth or last Sunday', '2026-01-25', monthly(5, 0), ['2026-02-22', '2026-03-29', '2026-04-26', '2026-05-31']],
  ['three days a week', '2026-02-06', weekly(1, 3, 5), ['2026-02-09', '2026-02-11', '2026-02-13', '2026-02-16']],
  ['a weekly rule without weekdays', '2026-12-28', weekly(), ['2027-01-04', '2027-01-11']],
  ['a daily rule with an end', '2026-01-30', { frequency: 'daily', until: '2026-01-31' }, ['2026-01-31', 'none']],
  ['an invalid weekday', '2026-01-30', weekly(9), ['none']],
])('finds the next dates for %s', (_name, start, rule, expected) => {
  let date = start
  for (const next of expected) {
    date = getNextOccurrence(date, rule) ?? 'none'
    expect(date).toBe(next)
  }
})

test('a repetition starts on its first matching day from today on', () => {
  expect(getFirstOccurrence('2026-01-31', weekly(1, 2, 3, 4, 5))).toBe('2026-02-02')
  expect(getFirstOccurrence('2026-01-10', monthly(1, 3))).toBe('2026-02-04')
  expect(getFirstOccurrence('2026-01-07', monthly(1, 3))).toBe('2026-01-07')
})

test('labels an imported monthly rule without a weekday with the 1st, on which it repeats', () => {
  const rule: TodoRecurrence = { frequency: 'monthly' }
  expect([getNextOccurrence('2026-01-20', rule), formatRecurrenceLabel(rule)]).toEqual(['2026-02-01', '每月1日'])
  expect(formatRecurrenceLabel(monthly(2, 3))).toBe('每月 第2个周三')
})

test('moves a missed daily to-do to today, and records the missed date once', () => {
  const now = new Date(2026, 0, 20, 9)
  const behind = [todo({ dueDate: '2026-01-10', recurrence: { frequency: 'daily' } })]
  const current = rollRecurringTodos(markOverdueTodos(behind, now), '2026-01-20')
  expect(current).toMatchObject([{ dueDate: '2026-01-20', overdueRecords: ['2026-01-10'] }])
  expect(rollRecurringTodos(markOverdueTodos(current, now), '2026-01-20')).toBe(current)
})

test.each([
  ['366 days behind', { dueDate: '2025-01-19' }, '2026-01-20'],
  ['367 days behind', { dueDate: '2025-01-18' }, '2025-01-18'],
  ['after its end', { dueDate: '2026-01-02', recurrence: { frequency: 'daily', until: '2026-01-05' } }, '2026-01-02'],
  ['without a date', {}, '2026-01-20'],
] as [string, Partial<TodoItem>, string][])('computes the due date of a daily to-do %s', (_name, fields, expected) => {
  expect(rollRecurringTodos([todo({ recurrence: { frequency: 'daily' }, ...fields })], '2026-01-20')[0]?.dueDate).toBe(
    expected,
  )
})

test('ticking the last date ends the repetition, and unticking does not restart it', () => {
  const last = todo({ dueDate: '2026-01-31', recurrence: { frequency: 'daily', until: '2026-01-31' } })
  const done = toggleTodo(last, '2026-01-31')
  expect(done).toMatchObject({ completed: true, recurrence: undefined, dueDate: '2026-01-31' })
  expect(toggleTodo(done, '2026-01-31')).toMatchObject({ completed: false, recurrence: undefined })
})

test('sorts endless repetitions first, then by due date, and completed to-dos last', () => {
  const inOrder = [
    todo({ id: 'always', dueDate: '2026-03-01', recurrence: { frequency: 'daily' } }),
    todo({ id: 'for a while', dueDate: '2026-02-01', recurrence: { ...weekly(1), until: '2026-04-01' } }),
    todo({ id: 'eight', dueDate: '2026-01-05', dueTime: '08:00' }),
    todo({ id: 'that day', dueDate: '2026-01-05' }),
    todo({ id: 'newer', createdAt: '2026-01-02' }),
    todo({ id: 'older', createdAt: '2026-01-01' }),
    todo({ id: 'of an unknown day' }),
    todo({ id: 'done', dueDate: '2026-01-01', completed: true }),
  ]
  expect(inOrder.toReversed().sort(compareTodos)).toEqual(inOrder)
})

test('keeps the weekdays of a weekly to-do that becomes monthly and weekly again', () => {
  const edit = (recurrence: TodoRecurrence, frequency: TodoRecurrence['frequency']) =>
    parseDraft({ ...toDraft(todo({ recurrence })), frequency }, '2026-01-31', recurrence).recurrence!
  const asMonthly = edit(weekly(2, 4), 'monthly')
  expect(asMonthly).toMatchObject({ frequency: 'monthly', monthly: { nth: 1, weekday: 3 } })
  expect(edit(asMonthly, 'weekly')).toMatchObject(weekly(2, 4))
})

test('an edit keeps fields that the form does not show, and clears emptied ones', () => {
  const rule = { ...weekly(2), until: '2026-12-31', color: 'red' }
  const edited = parseDraft({ ...toDraft(todo({ recurrence: rule })), until: '' }, '2026-01-31', rule)
  expect(edited.recurrence).toEqual({ ...weekly(2), color: 'red' })
})

test('splits tags at both kinds of comma, and adds a due date if there is a time or repetition', () => {
  const read = (fields: Partial<typeof EMPTY_TODO>) => parseDraft({ ...EMPTY_TODO, ...fields }, '2026-01-31')
  expect(read({ tags: '重要，紧急, ,家' })).toMatchObject({ tags: ['重要', '紧急', '家'], dueDate: '' })
  expect(read({ dueTime: '09:00' }).dueDate).toBe('2026-01-31')
  expect(read({ repeats: true, frequency: 'weekly', dueTime: '09:00' })).toMatchObject({
    dueDate: '2026-02-02',
    recurrence: weekly(1, 2, 3, 4, 5),
  })
})
