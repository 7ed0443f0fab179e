import { afterEach, expect, test, vi } from 'vitest'
import { writeText } from '@/platform/keyValueStore'
import { countCheckIns, getPracticeStreak, palaceCheckIns, toggleCheckIn } from './palaceCheckIns'

vi.mock('@/platform/keyValueStore', { spy: true })

afterEach(() => void vi.restoreAllMocks())

const today = new Date(2027, 0, 1, 12)

test.each([
  ['today alone', { 'Fri Jan 01 2027_schedule_4': true }, 1],
  [
    'the two days before, if nothing is done today yet',
    { 'Wed Dec 30 2026_schedule_0': true, 'Thu Dec 31 2026_schedule_1': true },
    2,
  ],
  [
    'three days, although one item was unticked',
    {
      'Wed Dec 30 2026_schedule_0': true,
      'Thu Dec 31 2026_schedule_0': false,
      'Thu Dec 31 2026_schedule_2': true,
      'Fri Jan 01 2027_schedule_0': true,
    },
    3,
  ],
  [
    'only today, if the only item of yesterday was unticked',
    {
      'Wed Dec 30 2026_schedule_0': true,
      'Thu Dec 31 2026_schedule_0': false,
      'Fri Jan 01 2027_schedule_0': true,
    },
    1,
  ],
])('the streak counts %s', (_, checkIns, streak) => {
  expect(getPracticeStreak(checkIns as Record<string, boolean>, today)).toBe(streak)
})

test('ignores ticks that could not be saved, and ticks that were removed', async () => {
  // Saving the first tick fails, which is logged.
  vi.spyOn(console, 'error').mockReturnValue()
  vi.mocked(writeText).mockResolvedValueOnce(false)
  expect(await toggleCheckIn(today, 0)).toBe(false)
  expect(await toggleCheckIn(today, 1)).toBe(true)
  expect(countCheckIns(palaceCheckIns.read(), today)).toBe(1)
  expect(await toggleCheckIn(today, 1)).toBe(false)
  expect(palaceCheckIns.read()).toEqual({ 'Fri Jan 01 2027_schedule_1': false })
})
