import { expect, test } from 'vitest'
import { describeKeyWindow, describeLowMood, getCompositeIndex, listRhythmDays } from './rhythms'

test('lists the next days across the end of a month', () => {
  const days = listRhythmDays('2026-01-30', new Date(2026, 0, 30, 0, 5), 4, '/')
  expect(days.map(({ dateStr }) => dateStr)).toEqual(['1/30', '1/31', '2/1', '2/2'])
  expect([days[0]?.p, days[0]?.e, days[0]?.i]).toEqual([0, 0, 0])
})

test('finds the best day for body and mind together, and the three days of lowest mood', () => {
  const days = listRhythmDays('1990-01-27', new Date(2025, 11, 21), 30, '/')
  expect(describeKeyWindow(days)).toBe('体力与智力同处高位，1/18是关键决策点。')
  expect(describeLowMood(days)).toBe('情绪波动期在1/2-1/4，建议此阶段增加冥想。')
  const apart = days.map((day) => ({ ...day, p: 50 }))
  expect(describeKeyWindow(apart)).toBe('体力与智力高峰错开，重要决定分开安排。')
})

test('the composite index ranges from -50 to 150', () => {
  const index = (score: number) => getCompositeIndex([{ score }, { score }, { score }])
  expect([-100, 0, 100].map(index)).toEqual([-50, 50, 150])
})
