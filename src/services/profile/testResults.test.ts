/*
 * Checks how test results become profile fields, and that the constitution in the profile and its
 * separate copy stay in step, even when saving fails. The store is not reset between tests, so
 * those on the constitution begin by saving the same scores.
 */
import { expect, test, vi } from 'vitest'
import { flushText, readText } from '@/platform/keyValueStore'
import { getProfile } from './profileStore'
import {
  changeConstitutionScore,
  changeConstitutionType,
  saveConstitution,
  saveConstitutionTest,
  withEnneagram,
  withTemperament,
} from './testResults'
import { DEFAULT_USER_PROFILE } from './userProfile'

// With `spy`, the store's functions keep their real behaviour, but a single call can be made to
// fail.
vi.mock('@/platform/keyValueStore', { spy: true })

// Only a strictly higher score replaces the best so far, so 2 wins over 7 at 4 points each.
test('in a tie, saves the first temperament and the lowest enneagram number', () => {
  const temperament = withTemperament({ 胆汁质: 3, 多血质: 3, 粘液质: 1, 抑郁质: 0 })(DEFAULT_USER_PROFILE)
  expect(temperament.temperament).toBe('胆汁质')
  expect(withEnneagram({ 1: 0, 2: 4, 7: 4 })(DEFAULT_USER_PROFILE).enneagram).toBe('2号')
})

const scores = { qixu: 10, yangxu: 6 }

test('a constitution test saves both types and the score', () => {
  saveConstitutionTest(scores)
  expect(getProfile()).toMatchObject({ bodyType: 'qixu', secondaryBodyType: 'yangxu', bodyConstitutionScore: 36 })
})

test('changing the type and then the score saves both, also in the copy for the AI search', () => {
  saveConstitutionTest(scores)
  // The name is converted to its id. The empty secondary type becomes undefined, which JSON omits,
  // so the copy below has no such key.
  changeConstitutionType('阴虚质', '')
  changeConstitutionScore(72)
  expect(getProfile()).toMatchObject({ bodyType: 'yinxu', bodyConstitutionScore: 72 })
  const copy = JSON.parse(readText('body_constitution_data')!)
  expect(copy).toEqual({ mainType: 'yinxu', overallScore: 72, scores })
})

test('a constitution that could not be saved is neither in the profile nor in the copy for the AI search', async () => {
  saveConstitutionTest(scores)
  const before = [getProfile(), readText('body_constitution_data')]
  // Applies to one flush only. The rollback goes through `changeConstitution` again, which
  // rewrites the copy as well.
  vi.mocked(flushText).mockResolvedValueOnce(false)
  expect(await saveConstitution('yinxu', 'shire', 72)).toBe(false)
  expect([getProfile(), readText('body_constitution_data')]).toEqual(before)
  expect(await saveConstitution('yinxu', 'shire', 72)).toBe(true)
  expect(getProfile()).toMatchObject({ bodyType: 'yinxu', secondaryBodyType: 'shire', bodyConstitutionScore: 72 })
})
