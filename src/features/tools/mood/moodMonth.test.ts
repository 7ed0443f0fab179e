import { expect, test } from 'vitest'
import { buildMoodCalendar } from './moodMonth'

test.each([
  ['2026-02', 0, 28],
  ['2026-08', 6, 31],
  ['2024-02', 4, 29],
])('%s begins after %i empty cells and has %i days', (monthKey, empty, days) => {
  const cells = buildMoodCalendar(monthKey, [])
  expect(cells.findIndex(({ day }) => day === 1)).toBe(empty)
  expect(cells).toHaveLength(empty + days)
})
