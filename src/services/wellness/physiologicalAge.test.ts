/*
 * Checks which saved test determines the physiological age, and how many tests are kept.
 */
import { beforeEach, expect, test } from 'vitest'
import { readText, resetStoreForTests } from '@/platform/keyValueStore'
import { moveDay } from '@/utils/days'
import { getLatestPhysAgeRecord, resolvePhysiologicalAge, savePhysAgeRecord } from './physiologicalAge'

beforeEach(resetStoreForTests)

const save = (date: string, totalDeltaYears: number) =>
  savePhysAgeRecord({ date, totalDeltaYears, physiologicalAge: 35 + totalDeltaYears })

test('adds the years of the newest test to the current age, or returns its result if that is unknown', async () => {
  expect(resolvePhysiologicalAge(60)).toBe(60)
  await save('2026-05-02', 15)
  // Saved later but for an earlier date, so its 50 years must not count. The second save for 2 May
  // replaces the 15 years with 10.
  await save('2026-05-01', 50)
  await save('2026-05-02', 10)
  const unknownAge = 0
  // An age of 0 means unknown, so the last result is the saved 35 + 10.
  expect([35, 60, unknownAge].map(resolvePhysiologicalAge)).toEqual([45, 70, 45])
})

test('saves only the newest 24 tests', async () => {
  // Days 0 to 24 make 25 tests, so the one of 1 May is dropped.
  for (let day = 0; day < 25; day++) await save(moveDay('2026-05-01', day), day)
  const stored = JSON.parse(readText('physiological_age_test_records_v1')!)
  expect([stored.length, stored[0].date, stored.at(-1).date]).toEqual([24, '2026-05-25', '2026-05-02'])
  expect(getLatestPhysAgeRecord()).toMatchObject({
    totalDeltaYears: 24,
    // Begins with the time of the test, which `getUrgentAdvice` reads from it.
    id: expect.stringMatching(/^\d{13}-[0-9a-f]+$/),
  })
})
