import { beforeEach, expect, test } from 'vitest'
import { refreshTodos } from '@/features/tools/todo/currentTodos'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/utils/days'
import { countHabitsToday, countTodosDueToday } from './dueToday'
import { getLifeProgress } from './lifeProgress'
import { findNextLunarNewYear, getWeekProgress, isFestive, toPercent } from './timeProgress'
import { describeCountdown, describeDayLeft, describeDuration, describeTimeLeft, greet } from './timeTexts'
import { loadTodoBuckets, suggestFocusMinutes } from './todaysWork'

beforeEach(resetStoreForTests)

test.each([
  ['2026-01-15T00:00:00', '24小时0分钟 (100%)'],
  ['2026-01-15T18:52:30', '5小时7分钟 (21%)'],
  ['2026-01-15T23:59:30', '0分钟 (0%)'],
])('describes the rest of the day at %s', (moment, text) => {
  expect(describeDayLeft(new Date(moment))).toBe(text)
})

test.each([
  ['its first minute', '2026-01-12T00:00', '0%'],
  ['its last minute', '2026-01-18T23:59', '100%'],
])('the week begins on Monday, seen from %s', (_name, moment, share) => {
  const { pct, startOfWeek } = getWeekProgress(new Date(moment))
  expect(startOfWeek).toEqual(new Date('2026-01-12T00:00'))
  expect(toPercent(pct)).toBe(share)
})

test.each([
  [0, ''],
  [12 * MINUTE_MS, '12分'],
  [7 * HOUR_MS + 12 * MINUTE_MS, '7时12分'],
  [12 * DAY_MS + 3 * HOUR_MS, '12天3时'],
])('a countdown of %d ms omits leading zeros: "%s"', (ms, text) => {
  expect(describeCountdown(ms)).toBe(text)
})

test.each([
  [5000, '5秒'],
  [90_000, '1分30秒'],
  [HOUR_MS, '1时0分0秒'],
])('a countdown of %d ms to the second omits leading zeros: "%s"', (ms, text) => {
  expect(describeCountdown(ms, { toSecond: true })).toBe(text)
})

test.each([
  [5000, '5秒'],
  [90_000, '1分 30秒'],
  [DAY_MS + 2 * HOUR_MS, '1天 2时 0分 0秒'],
])('a time left of %d ms omits leading zeros: "%s"', (ms, text) => {
  expect(describeTimeLeft(ms)).toBe(text)
})

test.each([
  [10_000, '10s'],
  [2 * HOUR_MS, '2h 0m'],
  [8423 * HOUR_MS + 12 * MINUTE_MS, '8423h 12m'],
])('a duration of %d ms has at most two units, and none above hours: "%s"', (ms, text) => {
  expect(describeDuration(ms)).toBe(text)
})

// The new moon of February 2027 is minutes before midnight: some calendars begin the lunar year a day late.
test.each([
  ['three days before it', '2026-02-14T00:00', true, '距农历新年 3天0时', '2026-02-17'],
  ['a minute earlier', '2026-02-13T23:59', false, '距农历新年 3天0时', '2026-02-17'],
  ['on the lunar new year', '2026-02-17T08:00', true, '新春快乐，万事胜意', '2027-02-06'],
  ['on January 1, which is festive, too', '2027-01-01T00:00', true, '距农历新年 36天0时', '2027-02-06'],
])(
  'finds the next lunar new year, whether the day is festive, and the greeting: %s',
  (_name, moment, festive, greeting, newYear) => {
    const now = new Date(moment)
    const next = findNextLunarNewYear(now)
    expect(next).toEqual(new Date(`${newYear}T00:00`))
    expect(isFestive(now, next)).toBe(festive)
    expect(greet(now, next)).toBe(greeting)
  },
)

const saveTodos = (todos: object[]) => void writeText('solvane_todo_list', JSON.stringify(todos))

test('a to-do is overdue once its minute has passed', () => {
  saveTodos([{ id: 'nine', description: 'nine', dueDate: '2026-01-15', dueTime: '09:00' }])
  expect(countTodosDueToday(new Date('2026-01-15T09:00:59'))).toEqual({ todayActive: 1, overdueActive: 0 })
  expect(countTodosDueToday(new Date('2026-01-15T09:01'))).toEqual({ todayActive: 0, overdueActive: 1 })
})

test('counts the habits that are checked off on a day, and those that are not', () => {
  const habits = [['2026-01-14', '2026-01-15'], ['2026-01-14'], []].map((dates) => ({
    name: '',
    completionDates: dates,
  }))
  void writeText('habit-tracker-data', JSON.stringify(habits))
  expect(countHabitsToday(new Date('2026-01-15T09:00'))).toEqual({ total: 3, completed: 1, pending: 2 })
})

test('lists open to-dos by due time, and omits those without a description, though they are counted', () => {
  saveTodos([
    { id: 'nine', description: 'nine', dueDate: '2026-01-15', dueTime: '09:00' },
    { id: 'any time', description: 'any time', dueDate: '2026-01-15' },
    { id: 'early', description: 'early', dueDate: '2026-01-14', dueTime: '08:00' },
    { id: 'yesterday', description: 'yesterday', dueDate: '2026-01-14' },
    { id: 'done', description: 'done', dueDate: '2026-01-14', completed: true },
    { id: 'tomorrow', description: 'tomorrow', dueDate: '2026-01-16' },
    { id: 'without a description', description: ' ', dueDate: '2026-01-15' },
  ])
  const now = new Date('2026-01-15T09:01')
  const { today, overdue } = loadTodoBuckets(now)
  expect(today.map(({ id }) => id)).toEqual(['any time'])
  expect(overdue.map(({ id }) => id)).toEqual(['yesterday', 'early', 'nine'])
  expect(countTodosDueToday(now)).toEqual({ todayActive: 2, overdueActive: 3 })
})

test('counts missed repeating to-dos at their next date, even before the to-do list has moved them', () => {
  const missed = (id: string, recurrence: object) => ({ id, description: id, dueDate: '2026-01-14', recurrence })
  saveTodos([
    missed('due again in a week', { frequency: 'weekly' }),
    missed('due again today', { frequency: 'daily' }),
    missed('ended', { frequency: 'daily', until: '2026-01-14' }),
  ])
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

test.each([
  ['on the day of birth', '2026-01-15', 1],
  ['before it', '2026-02-01', 0],
  // 30 years of 365.2425 days.
  ['without a birthday, by the age', '', 10_957],
])('counts the days of a life: %s', (_name, birthday, days) => {
  expect(getLifeProgress({ age: 30, birthday }, new Date('2026-01-15T00:30')).daysAlive).toBe(days)
})

test('the progress of a life ends at the expected lifespan', () => {
  expect(getLifeProgress({ age: 95, birthday: '' }, new Date()).pct).toBe(1)
})

test.each([
  [60, 50],
  [59, 25],
  [40, 25],
  [39, 15],
  [20, 15],
  [19, 10],
])('with %d minutes left of the day, suggests a focus session of %d', (minutesLeft, minutes) => {
  expect(suggestFocusMinutes(minutesLeft * MINUTE_MS)).toBe(minutes)
})
