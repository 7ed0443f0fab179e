import { beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests } from '@/platform/keyValueStore'
import { sleepRecords } from './sleepRecords'
import { SleepTracker, sleepConfig } from './sleepTracker'

const onResume = vi.hoisted(() => vi.fn<(listener: () => void) => void>())
vi.mock('@/platform/resume', () => ({ onResume }))

const resume = () => onResume.mock.lastCall![0]()

beforeEach(resetStoreForTests)

const launch = (moment: string) => {
  vi.setSystemTime(new Date(moment))
  return new SleepTracker()
}
const listSleep = () => sleepRecords.read().map(({ date, sleepDuration }) => [date, sleepDuration])

test.each([
  ['uses the last launch of the evening as bedtime', '23:00', ['2026-12-22T23:30', '2026-12-23T07:15'], 7.75],
  ['counts launches from 21:00 on as evening', '23:00', ['2026-12-22T21:00', '2026-12-23T07:00'], 10],
  ['uses the planned bedtime after an earlier launch', '23:00', ['2026-12-22T18:00', '2026-12-23T06:30'], 7.5],
  ['assigns a planned bedtime after midnight to the next day', '01:00', ['2026-12-22T18:00', '2026-12-23T08:30'], 7.5],
  ['ignores a second launch on the same day', '23:00', ['2026-12-23T00:30', '2026-12-23T07:00'], undefined],
  [
    'ignores a launch before 04:00, and later ones of that day',
    '23:00',
    ['2026-12-22T23:00', '2026-12-23T03:59', '2026-12-23T08:00'],
    undefined,
  ],
  ['ignores 31 hours of sleep', '23:00', ['2026-12-21T23:00', '2026-12-23T06:00'], undefined],
  ['ignores 24 hours of sleep', '23:00', ['2026-12-22T22:00', '2026-12-23T22:00'], undefined],
  ['accepts 16 hours of sleep', '23:00', ['2026-12-22T21:00', '2026-12-23T13:00'], 16],
])('%s', (_name, bedtime, launches, hours) => {
  void sleepConfig.write({ bedtime, wakeup: '07:00' })
  for (const moment of launches) launch(moment)
  expect(listSleep()).toEqual(hours === undefined ? [] : [['2026-12-23', hours]])
})

test('resuming the application also ends the sleep, but not before four in the morning', () => {
  launch('2026-12-22T09:00')
  for (const moment of ['2026-12-22T23:00', '2026-12-23T02:00', '2026-12-23T07:00', '2026-12-23T12:00']) {
    vi.setSystemTime(new Date(moment))
    resume()
  }
  expect(listSleep()).toEqual([['2026-12-23', 8]])
})

test('saves the last thirty nights, newest last', () => {
  for (let day = 1; day <= 32; day++) {
    launch(new Date(2026, 1, day, 7).toISOString())
    launch(new Date(2026, 1, day, 23).toISOString())
  }
  expect(listSleep()).toHaveLength(30)
  // "February 32" is March 4.
  expect(listSleep().at(-1)).toEqual(['2026-03-04', 8])
})

test('ignores a cleared time when saving the schedule', async () => {
  const tracker = launch('2026-12-23T08:00')
  await tracker.setConfig({ bedtime: '00:30', wakeup: '08:00' })
  await tracker.setConfig({ bedtime: '', wakeup: '09:00' })
  expect(sleepConfig.read()).toEqual({ bedtime: '00:30', wakeup: '09:00' })
})
