import { beforeEach, expect, test } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { vitalsStore } from './vitals'

beforeEach(resetStoreForTests)

test('sorts readings by time; of several in the same minute, the one entered last is the latest', async () => {
  const enter = (dateKey: string, time: string, value: number) =>
    vitalsStore.addBGRecord({ dateKey, time, value, type: 'fasting' })
  await enter('2026-05-02', '21:00', 5.65)
  await enter('2026-05-02', '08:00', 6)
  await enter('2026-05-02', '21:00', 5.8)
  await enter('2026-05-01', '23:00', 7)
  expect(vitalsStore.getBGRecords().map(({ value }) => value)).toEqual([7, 6, 5.65, 5.8])
  expect(vitalsStore.getLatestBG()?.value).toBe(5.8)
})

test('drops only invalid readings, and replaces an invalid type or id', () => {
  const glucose = { dateKey: '2026-05-02', time: '08:00', value: 5.6, id: 'a' }
  void writeText('solvane_bp_records_v1', '[{"dateKey":"2026-')
  void writeText(
    'solvane_bg_records_v1',
    JSON.stringify([{ ...glucose, type: 'lunch' }, null, { ...glucose, value: 'high' }, { ...glucose, id: 5 }]),
  )
  expect(vitalsStore.getBPRecords()).toEqual([])
  expect(vitalsStore.getLatestBP()).toBeUndefined()
  const [first, second, ...others] = vitalsStore.getBGRecords()
  expect(first).toEqual({ ...glucose, type: 'other' })
  expect(second?.id).toMatch(/^[0-9a-z]{9}$/)
  expect(others).toEqual([])
})
