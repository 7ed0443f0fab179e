import { expect, test } from 'vitest'
import { describeKeyWindow, describeLowMood, getCompositeIndex, listRhythmDays } from './rhythms'

test('lists the next days across the end of a month', () => {
  const days = listRhythmDays('1990-01-27', new Date(2026, 0, 30), 4)
  expect(days.map(({ dateStr }) => dateStr)).toEqual(['1/30', '1/31', '2/1', '2/2'])
})

test('all cycles are at 0 on the day of birth, even just after midnight', () => {
  const [birthday] = listRhythmDays('2026-01-30', new Date(2026, 0, 30, 0, 5), 1)
  expect(birthday).toMatchObject({ p: 0, e: 0, i: 0 })
})

const days = listRhythmDays('1990-01-27', new Date(2025, 11, 21), 30)

test('names the best day for body and mind together, but only if both are above 50', () => {
  expect(describeKeyWindow(days)).toBe('体力与智力同处高位，1/18是关键决策点。')
  const neverAbove50 = days.map((day) => ({ ...day, p: 50 }))
  expect(describeKeyWindow(neverAbove50)).toBe('体力与智力高峰错开，重要决定分开安排。')
})

test('names the three days of lowest mood', () => {
  expect(describeLowMood(days)).toBe('情绪波动期在1/2-1/4，建议此阶段增加冥想。')
})

test('the composite index ranges from -50 to 150', () => {
  const index = (score: number) => getCompositeIndex([{ score }, { score }, { score }])
  expect([-100, 0, 100].map(index)).toEqual([-50, 50, 150])
})
