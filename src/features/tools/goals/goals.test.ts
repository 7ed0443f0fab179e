import { beforeEach, expect, test } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { parseDateKey } from '@/utils/days'
import {
  fillGoal,
  findGoal,
  formatPercent,
  type Goal,
  type GoalDraft,
  getDoneDays,
  getPeriodKey,
  goalCheckins,
  goalList,
  summarizeGoals,
  toggleGoalCheckin,
} from './goals'

beforeEach(resetStoreForTests)

const DRAFT: GoalDraft = { title: '跑步', keyResults: [], mode: 'count', target: 3, current: 0, unit: '次' }
const createGoal = (draft: Partial<GoalDraft>): Goal =>
  fillGoal({ periodType: 'week', periodKey: '2025-W01' }, { ...DRAFT, ...draft })

test.each([
  ['2024-12-29', '2024-W52'],
  ['2024-12-30', '2025-W01'],
  ['2020-12-31', '2020-W53'],
  ['2027-01-03', '2026-W53'],
  ['2027-01-04', '2027-W01'],
])('%s is in week %s', (dateKey, week) => {
  expect(getPeriodKey('week', parseDateKey(dateKey)!)).toBe(week)
})

test.each([
  ['percent', 95, 100],
  ['percent', 35, 45],
  ['count', 3, 3],
  ['checkbox', 1, 1],
  ['checkbox', 0, 1],
] as const)('undoing a check-in of a %s goal at %i subtracts what it had added', (mode, before, after) => {
  const goal = createGoal({ mode, current: before })
  void goalList.write([goal])
  toggleGoalCheckin(goal.id, '2025-01-01')
  expect(findGoal(goal.id)?.current).toBe(after)
  expect([...getDoneDays(goalCheckins.read(), goal.id)]).toEqual(['2025-01-01'])
  toggleGoalCheckin(goal.id, '2025-01-01')
  expect(findGoal(goal.id)?.current).toBe(before)
  expect(getDoneDays(goalCheckins.read(), goal.id).size).toBe(0)
  // The undone check-in stays as a record.
  expect(goalCheckins.read()).toHaveLength(1)
})

test('corrects the fields of stored goals, and drops goals without a valid title or period', () => {
  const stored = { periodType: 'week', periodKey: '2025-W01', title: ' 读书 ', mode: 'count', status: 'paused' }
  const list = [
    { ...stored, target: '7.6', current: -3, keyResults: ['', ' 早起 ', 5] },
    { ...stored, mode: 'percent', current: 250 },
    { ...stored, title: ' ' },
    null,
    { ...stored, periodType: 'day' },
  ]
  void writeText(goalList.key, JSON.stringify(list))
  expect(goalList.read()).toMatchObject([
    { title: '读书', target: 8, current: 0, keyResults: ['早起'], status: 'active' },
    { target: 100, current: 100 },
  ])
})

test('weights the overall progress by the targets, ignores archived goals, and is 0 without goals', () => {
  const goals = [
    createGoal({ mode: 'checkbox', current: 1 }),
    createGoal({ mode: 'percent', current: 50 }),
    createGoal({ target: 10, current: 3 }),
  ]
  const { total, completed, overall } = summarizeGoals([...goals, { ...goals[0]!, status: 'archived' }])
  // (1 + 50 + 3) of (1 + 100 + 10).
  expect([total, completed, formatPercent(overall)]).toEqual([3, 1, '49%'])
  expect(summarizeGoals([]).overall).toBe(0)
})
