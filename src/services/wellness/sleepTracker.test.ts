import { beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests } from '@/platform/keyValueStore'
import { SleepTracker, sleepConfig, sleepRecords } from './sleepTracker'

const onResume = vi.hoisted(() => vi.fn<(listener: () => void) => void>())
vi.mock('@/platform/resume', () => ({ onResume }))

beforeEach(resetStoreForTests)

const launch = (moment: string) => {
  vi.setSystemTime(new Date(moment))
  return new SleepTracker()
}
const listSleep = () => sleepRecords.read().map(({ date, sleepDuration }) => [date, sleepDuration])

test.each([
  ['a launch at night is the bedtime', '23:00', ['2026-12-22T23:30', '2026-12-23T07:15'], 7.75],
  ['the evening begins at nine', '23:00', ['2026-12-22T21:00', '2026-12-23T07:00'], 10],
  ['an earlier one leaves it to the plan', '23:00', ['2026-12-22T18:00', '2026-12-23T06:30'], 7.5],
  ['a plan after midnight belongs to the next day', '01:00', ['2026-12-22T18:00', '2026-12-23T08:30'], 7.5],
  ['a start on the same day is no waking up', '23:00', ['2026-12-23T00:30', '2026-12-23T07:00'], undefined],
  [
    'nor is one at night, and a later one neither',
    '23:00',
    ['2026-12-22T23:00', '2026-12-23T03:59', '2026-12-23T08:00'],
    undefined,
  ],
  ['nobody sleeps for 31 hours', '23:00', ['2026-12-21T23:00', '2026-12-23T06:00'], undefined],
  ['sixteen are possible', '23:00', ['2026-12-22T21:00', '2026-12-23T13:00'], 16],
])('%s', (_name, bedtime, launches, hours) => {
  void sleepConfig.write({ bedtime, wakeup: '07:00' })
  for (const moment of launches) launch(moment)
  expect(listSleep()).toEqual(hours === undefined ? [] : [['2026-12-23', hours]])
})

test('who only comes back to the application also wakes up, and may look at it in the night', () => {
  launch('2026-12-22T09:00')
  for (const moment of ['2026-12-22T23:00', '2026-12-23T02:00', '2026-12-23T07:00', '2026-12-23T12:00']) {
    vi.setSystemTime(new Date(moment))
    onResume.mock.lastCall![0]()
  }
  expect(listSleep()).toEqual([['2026-12-23', 8]])
})

test('thirty nights are kept, the newest last', () => {
  for (let day = 1; day <= 32; day++) launch(new Date(2026, 0, day, 22).toISOString())
  expect(listSleep()).toHaveLength(0)
  for (let day = 1; day <= 32; day++) {
    launch(new Date(2026, 1, day, 7).toISOString())
    launch(new Date(2026, 1, day, 23).toISOString())
  }
  expect(listSleep()).toHaveLength(30)
  expect(listSleep().at(-1)).toEqual(['2026-03-04', 8])
})

test('an emptied time keeps the last one', async () => {
  const tracker = launch('2026-12-23T08:00')
  await tracker.setConfig({ bedtime: '00:30', wakeup: '08:00' })
  await tracker.setConfig({ bedtime: '', wakeup: '09:00' })
  expect(sleepConfig.read()).toEqual({ bedtime: '00:30', wakeup: '09:00' })
})
