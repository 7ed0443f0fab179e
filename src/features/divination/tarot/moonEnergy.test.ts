import { afterEach, expect, test, vi } from 'vitest'
import { getMoonEnergy } from '@/utils/calendar/moon'
import { getDateKey } from '@/utils/days'
import { moonPhaseRecords, precomputeMoonDays, readMoonOfDay, upsertMoonPhaseRecord } from './moonEnergy'

afterEach(() => void vi.useRealTimers())

test('saves one moon record per day and at most 60, but also returns the one that it drops', () => {
  const on = (day: number, hour = 9) => getMoonEnergy(new Date(2026, 0, day, hour))
  void moonPhaseRecords.write([])
  for (let day = 1; day <= 60; day++) upsertMoonPhaseRecord(on(day))
  const [morning] = upsertMoonPhaseRecord(on(61))
  const [evening, dayBefore] = upsertMoonPhaseRecord(on(61, 21))
  expect(evening!.id).toBe(morning!.id)
  expect(dayBefore!.dateYMD).toBe('2026-03-01')
  expect(moonPhaseRecords.read()).toHaveLength(60)
  expect(moonPhaseRecords.read().at(-1)!.dateYMD).toBe('2026-01-02')
  expect(upsertMoonPhaseRecord(on(62))).toHaveLength(61)
})

test('the moon of a day is the same at every hour, precomputed or not', () => {
  vi.useFakeTimers({ now: new Date(2026, 0, 5, 23) })
  precomputeMoonDays(getDateKey())
  // 14 days are precomputed: the 16th is one of them, the 23rd isn't. On both days, the moon is already in the next
  // sign at 23:00.
  const signs = [16, 23].map((day) => {
    vi.setSystemTime(new Date(2026, 0, day, 23))
    return readMoonOfDay(getDateKey()).moonSign.sign
  })
  expect(signs).toEqual(['射手座', '双鱼座'])
})
