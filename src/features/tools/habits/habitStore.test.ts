import { expect, test } from 'vitest'
import { writeText } from '@/platform/keyValueStore'
import { habitStore } from './habitStore'

test('an invalid date does not delete the other days of a habit', async () => {
  const completionDates = ['2026-02-01', null, '2026-02-03']
  void writeText('habit-tracker-data', JSON.stringify([{ id: 'a', name: '晨跑', completionDates }]))
  await habitStore.toggleHabitCompletion('a', '2026-02-02')
  expect(habitStore.read()[0]?.completionDates).toEqual(['2026-02-01', '2026-02-02', '2026-02-03'])
})
