import { expect, test } from 'vitest'
import type { WeightEntry } from '@/services/wellness/weightTrend'
import { computeWeeklyLoss, pickLastDays } from './weightCurve'

const weigh = (...days: [dateKey: string, weightKg: number][]) =>
  days.map(([dateKey, weightKg]) => ({ dateKey, weightKg }) as WeightEntry)

test.each([
  ['a kilogram in 29 days', weigh(['2026-03-01', 70], ['2026-03-30', 69]), 0.2],
  ['a gain', weigh(['2026-03-01', 70], ['2026-03-03', 70.4], ['2026-03-08', 71]), -1],
  ['a single day', weigh(['2026-03-01', 70], ['2026-03-01', 69]), 0],
  ['no entries', [], 0],
])('computes the weekly weight loss for %s', (_name, entries, loss) => {
  expect(computeWeeklyLoss(entries)).toBe(loss)
})

test('the last days include today and future entries', () => {
  const entries = weigh(['2026-03-03', 70], ['2026-03-04', 70], ['2026-03-11', 70])
  expect(pickLastDays(entries, 7, '2026-03-10')).toEqual(entries.slice(1))
})
