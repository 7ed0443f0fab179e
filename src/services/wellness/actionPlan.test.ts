import { beforeEach, expect, test } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import {
  type ActionSurveyAnswers,
  buildCustomActionPlan,
  buildDefaultActionPlan,
  countCheckins,
  HEALTH_ACTION_CHECKINS_KEY,
  HEALTH_ACTION_PLAN_KEY,
  loadActionCheckins,
  loadActionPlan,
  saveActionCheckins,
  toggleCheckin,
} from './actionPlan'

const person = { age: 36, physiologicalAge: 36, bodyType: 'qiyu' }
const calm: ActionSurveyAnswers = {
  eat_full: '几乎不会',
  habit_multi: ['以上全无'],
  exercise: '超过150分钟',
  sleep: '超过7小时',
  goal_multi: ['控体脂'],
  stress: '低',
}
const strained: ActionSurveyAnswers = {
  eat_full: '经常',
  habit_multi: ['常吃夜宵', '经常不吃早餐'],
  exercise: '少于60分钟',
  sleep: '少于6小时',
  goal_multi: ['稳血糖'],
  stress: '高',
}
const CORE = 'limit_sugar avoid_sit low_fat activity snack 78_full chew_slow'
const listIds = (names: string) => names.split(' ').map((name, index) => `core_${name}_${index + 1}`)

beforeEach(resetStoreForTests)

test('chooses the seven actions that match the answers best, and fills up with core actions', () => {
  expect(buildCustomActionPlan(person, strained).tasks.map(({ id }) => id)).toEqual([
    'custom_walk_after_meal_1',
    'custom_sleep_window_2',
    'custom_breathing_3',
    'custom_homecook_4',
    'custom_breakfast_5',
    'core_limit_sugar_6',
    'core_avoid_sit_7',
  ])
  expect(buildCustomActionPlan(person, calm).tasks.map(({ id }) => id)).toEqual(listIds(CORE))
})

test.each([
  ['a high physiological age', { physiologicalAge: 40 }, {}, ['custom_resistance_1', 'core_limit_sugar_2']],
  ['a high BMI', {}, { weight: '70', height: '170' }, ['custom_homecook_1', 'custom_resistance_2']],
  [
    'a BMI that only rounds to the limit',
    {},
    { weight: '69.3', height: '170' },
    ['core_limit_sugar_1', 'core_avoid_sit_2'],
  ],
  ['a phlegm-damp constitution', { bodyType: 'tanshi' }, {}, ['custom_water_1', 'core_limit_sugar_2']],
])('the plan for %s begins with the best matching actions', (_, profile, metrics, ids) => {
  void writeText('user_body_metrics', JSON.stringify(metrics))
  const { tasks } = buildCustomActionPlan({ ...person, ...profile }, calm)
  expect(tasks.slice(0, 2).map(({ id }) => id)).toEqual(ids)
})

test('the default plan has the core actions, and the focus for the age of the user', () => {
  const { tasks, summary } = buildDefaultActionPlan(person)
  expect(tasks.map(({ id }) => id)).toEqual(listIds(CORE))
  expect(summary).toBe('35+ 养护期基础版 7 项每日行动')
  expect(tasks.every(({ detail }) => /。 当前阶段重点：[^。]+。$/.test(detail))).toBe(true)
})

test('toggles the check-ins of a day, and ignores only invalid days', () => {
  void writeText(HEALTH_ACTION_CHECKINS_KEY, '{"2026-03-01":["a","b"],"2026-03-02":null}')
  toggleCheckin('2026-03-02', 'a')
  toggleCheckin('2026-03-01', 'b')
  expect(loadActionCheckins()).toEqual({ '2026-03-01': ['a'], '2026-03-02': ['a'] })
  expect(countCheckins(loadActionCheckins(), 'a')).toBe(2)
})

test('saves the check-ins of all days', () => {
  saveActionCheckins({ '2026-03-01': ['a'] })
  toggleCheckin('2026-03-02', 'b')
  expect(loadActionCheckins()).toEqual({ '2026-03-01': ['a'], '2026-03-02': ['b'] })
})

test('rejects a plan without a list of tasks, and fills in missing fields of tasks', () => {
  void writeText(HEALTH_ACTION_PLAN_KEY, '{"summary":"旧"}')
  expect(loadActionPlan()).toBeNull()
  const damaged = '{"source":"custom","tasks":[{"id":"x_1","title":"控糖"},7,{"id":7,"desc":"早睡"}]}'
  void writeText(HEALTH_ACTION_PLAN_KEY, damaged)
  const tasks = [
    { id: 'x_1', title: '控糖', category: 'lifestyle' },
    { id: 'plan_task_2', title: '任务3', subtitle: '早睡' },
  ]
  expect(loadActionPlan()).toMatchObject({ source: 'custom', tasks })
})
