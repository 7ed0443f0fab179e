import { expect, test } from 'vitest'
import type { ExerciseRecord } from '@/services/wellness/exerciseRecords'
import { compareDayWithTarget, computeExerciseTarget, summarizeWindow } from './exerciseSummary'

const recordOn = (date: string, calories: number): ExerciseRecord => ({
  id: `${date}${calories}`,
  type: '慢跑',
  duration: 40,
  calories,
  date,
  timestamp: '',
})

test.each([
  [{ intensity_pref: 500, frequency: 1.2, body_state: [-50, -30] }, 'pinghe', 570],
  [{ intensity_pref: 500, frequency: 1.2, body_state: [-50, -50] }, undefined, 500],
  [{ intensity_pref: 150, frequency: 0.8, body_state: [-50, -30] }, 'qixu', 100],
  [{}, '阴虚质', 270],
])('the answers %o and the constitution %s result in a target of %i kcal', (answers, bodyType, target) => {
  expect(computeExerciseTarget(answers, bodyType)).toBe(target)
})

test('compares a day with the target, and caps the percentage at 100', () => {
  const records = [recordOn('2026-03-01', 120), recordOn('2026-02-28', 999), recordOn('2026-03-01', 330)]
  const compare = (shown: ExerciseRecord[]) => compareDayWithTarget(shown, '2026-03-01', 300)
  expect(compare(records)).toEqual({ burned: 450, percent: 100, remaining: 0, over: 150 })
  expect(compare(records.slice(0, 2))).toEqual({ burned: 120, percent: 40, remaining: 180, over: 0 })
})

test('sums up the days until a date; the average includes days without exercise', () => {
  const records = [
    recordOn('2026-01-30', 500),
    recordOn('2026-01-31', 300),
    recordOn('2026-03-01', 300),
    recordOn('2026-03-02', 700),
  ]
  const month = summarizeWindow(records, '2026-03-01', 30)
  expect(month).toMatchObject({ calories: 600, minutes: 80, average: 20 })
  expect(month.days).toHaveLength(30)
  expect([month.days[0], month.days.at(-1)]).toEqual([
    { label: '01-31', value: 300 },
    { label: '03-01', value: 300 },
  ])
})
