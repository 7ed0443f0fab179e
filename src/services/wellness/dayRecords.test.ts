import { expect, test } from 'vitest'
import { getDayRecords } from './dayRecords'

test('returns the records of a day, newest first, and groups a list only once', () => {
  const record = (dateKey: string, time: string) => ({ dateKey, createdAt: `${dateKey}T${time}` })
  const [early, late, other] = [record('2026-12-23', '08'), record('2026-12-23', '20'), record('2026-12-22', '09')]
  const records = [early, other, late]
  expect(getDayRecords(records, '2026-12-23')).toEqual([late, early])
  expect(getDayRecords(records, '2026-12-23')).toBe(getDayRecords(records, '2026-12-23'))
  expect(getDayRecords([...records, early], '2026-12-23')).toEqual([late, early, early])
  expect(getDayRecords(records, '2026-12-21')).toEqual([])
})
