import { beforeEach, expect, test } from 'vitest'
import { refreshTodos } from '@/features/tools/todo/currentTodos'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { HOUR_MS } from '@/utils/days'
import { countTodosDueToday } from './dueToday'
import { getLifeProgress, loadTodoBuckets, suggestFocusMinutes } from './lifeProgress'
import { findNextLunarNewYear, getWeekProgress, isFestive, toPercent } from './timeProgress'
import { describeCountdown, describeDayLeft, describeDuration, describeTimeLeft, greet } from './timeTexts'

beforeEach(resetStoreForTests)

test.each([
  ['2026-01-15T00:00:00', '24小时0分钟 (100%)'],
  ['2026-01-15T18:52:30', '5小时7分钟 (21%)'],
  ['2026-01-15T23:59:30', '0分钟 (0%)'],
])('describes the rest of the day at %s', (moment, text) => {
  expect(describeDayLeft(new Date(moment))).toBe(text)
})

test.each([
  ['2026-01-12T00:00', '0%', 12],
  ['2026-01-18T23:59', '100%', 12],
])('the week of %s begins on Monday', (moment, share, monday) => {
  const { pct, startOfWeek } = getWeekProgress(new Date(moment))
  expect([toPercent(pct), startOfWeek.getDate()]).toEqual([share, monday])
})

test('durations omit leading zeros', () => {
  expect([0, 12 * 60_000, 7.2 * HOUR_MS, 291 * HOUR_MS].map((ms) => describeCountdown(ms))).toEqual([
    '',
    '12分',
    '7时12分',
    '12天3时',
  ])
  expect([5000, 90_000, HOUR_MS].map((ms) => describeCountdown(ms, { toSecond: true }))).toEqual([
    '5秒',
    '1分30秒',
    '1时0分0秒',
  ])
  expect([5000, 90_000, 26 * HOUR_MS].map(describeTimeLeft)).toEqual(['5秒', '1分 30秒', '1天 2时 0分 0秒'])
  expect([10_000, 2 * HOUR_MS, 8423.2 * HOUR_MS].map(describeDuration)).toEqual(['10s', '2h 0m', '8423h 12m'])
})

// The new moon of February 2027 is minutes before midnight: some calendars begin the lunar year a day late.
test.each([
  ['2026-02-14T00:00', true, '距农历新年 3天0时', '2026-02-17'],
  ['2026-02-13T23:59', false, '距农历新年 3天0时', '2026-02-17'],
  ['2026-02-17T08:00', true, '新春快乐，万事胜意', '2027-02-06'],
  ['2027-01-01T00:00', true, '距农历新年 36天0时', '2027-02-06'],
])('finds the next lunar new year and the greeting at %s', (moment, festive, greeting, newYear) => {
  const now = new Date(moment)
  const next = findNextLunarNewYear(now)
  expect(next).toEqual(new Date(`${newYear}T00:00`))
  expect(isFestive(now, next)).toBe(festive)
  expect(greet(now, next)).toBe(greeting)
})

test('a to-do is overdue once its minute has passed, and the list omits those without a description', () => {
  const todo = (id: string, dueDate: string, dueTime = '', more = {}) => ({
    id,
    description: id,
    dueDate,
    dueTime,
    ...more,
  })
  const todos = [
    todo('nine', '2026-01-15', '09:00'),
    todo('any time', '2026-01-15'),
    todo('early', '2026-01-14', '08:00'),
    todo('yesterday', '2026-01-14'),
    todo('done', '2026-01-14', '', { completed: true }),
    todo('tomorrow', '2026-01-16'),
    todo('', '2026-01-15'),
  ]
  void writeText('solvane_todo_list', JSON.stringify(todos))
  expect(countTodosDueToday(new Date('2026-01-15T09:00:59'))).toEqual({ todayActive: 3, overdueActive: 2 })
  expect(countTodosDueToday(new Date('2026-01-15T09:01'))).toEqual({ todayActive: 2, overdueActive: 3 })
  const { today, overdue } = loadTodoBuckets(new Date('2026-01-15T09:01'))
  expect(today.map(({ id }) => id)).toEqual(['any time'])
  expect(overdue.map(({ id }) => id)).toEqual(['yesterday', 'early', 'nine'])
})

test('counts missed repeating to-dos at their next date, even before the to-do list has moved them', () => {
  const missed = (id: string, recurrence: object) => ({ id, description: id, dueDate: '2026-01-14', recurrence })
  const todos = [
    missed('due again in a week', { frequency: 'weekly' }),
    missed('due again today', { frequency: 'daily' }),
    missed('ended', { frequency: 'daily', until: '2026-01-14' }),
  ]
  void writeText('solvane_todo_list', JSON.stringify(todos))
  const now = new Date('2026-01-15T09:00')
  const read = () => {
    const { today, overdue } = loadTodoBuckets(now)
    return { counts: countTodosDueToday(now), shown: [...today, ...overdue].map(({ id, dueDate }) => [id, dueDate]) }
  }
  const before = read()
  expect(before).toEqual({
    counts: { todayActive: 1, overdueActive: 1 },
    shown: [
      ['due again today', '2026-01-15'],
      ['ended', '2026-01-14'],
    ],
  })
  refreshTodos(now)
  expect(read()).toEqual(before)
})

test('the day of birth counts as day 1, and the age replaces a missing birthday', () => {
  const now = new Date('2026-01-15T00:30')
  const count = (birthday: string, age = 30) => getLifeProgress({ age, birthday }, now).daysAlive
  expect([count('2026-01-15'), count('2026-02-01'), count('')]).toEqual([1, 0, 10_957])
  expect(getLifeProgress({ age: 95, birthday: '' }, now).pct).toBe(1)
})

test('suggests a focus session that fits into the rest of the day', () => {
  expect([60, 59, 40, 39, 20, 19].map((minutes) => suggestFocusMinutes(minutes * 60_000))).toEqual([
    50, 25, 25, 15, 15, 10,
  ])
})
