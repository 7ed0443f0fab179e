import { beforeEach, expect, test } from 'vitest'
import { resetStoreForTests } from '@/platform/keyValueStore'
import { getEnergyScore, saveEnergyScore } from './energyScore'

beforeEach(resetStoreForTests)

test.each([
  [{ age: 34, physiologicalAge: 34 }, 78],
  [{ age: 34, physiologicalAge: 36.5, chakraOverallScore: 71 }, 73],
  [{ age: 34, physiologicalAge: 64 }, 66],
])('%j has the score %s', (profile, score) => {
  expect(getEnergyScore(profile)).toBe(score)
})

test('keeps the score until the chakras are calibrated again', () => {
  const profile = { age: 34, physiologicalAge: 34, chakraLastUpdated: '2026-12-01T08:00:00.000Z' }
  saveEnergyScore(profile)
  const aged = { ...profile, physiologicalAge: 44 }
  expect(getEnergyScore(aged)).toBe(78)
  expect(getEnergyScore({ ...aged, chakraLastUpdated: '2026-12-02T08:00:00.000Z' })).toBe(66)
})
