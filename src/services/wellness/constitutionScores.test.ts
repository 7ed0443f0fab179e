import { expect, test } from 'vitest'
import { computeConstitutionScore, getSecondaryType, pickConstitutionTypes } from './constitutionScores'
import { normalizeConstitutionId } from './constitutions'
import { CONSTITUTION_TYPES } from './constitutionTypes'

test.each([
  ['no signs', {}, 'pinghe', 'qixu', 68],
  ['every sign', Object.fromEntries(CONSTITUTION_TYPES.map(({ id }) => [id, 10])), 'pinghe', 'qixu', 50],
  ['only signs of balance', { pinghe: 10 }, 'pinghe', 'qixu', 90],
  ['signs of two types', { yinxu: 10, qixu: 6 }, 'yinxu', 'qixu', 36],
  ['a single sign', { tebing: 2 }, 'tebing', 'pinghe', 68],
  ['too few points to compute a score', { qixu: 5 }, 'qixu', 'pinghe', 68],
])('returns the main type, the second type and a score for %s', (_name, scores, mainTypeId, secondaryTypeId, score) => {
  expect(pickConstitutionTypes(scores)).toEqual({ mainTypeId, secondaryTypeId })
  expect(computeConstitutionScore(scores)).toBe(score)
})

test('returns the id of a constitution for its id or name, and other texts as they are', () => {
  const stored = ['气虚质', ' qixu ', 'other', ' ', undefined]
  expect(stored.map(normalizeConstitutionId)).toEqual(['qixu', 'qixu', 'other', undefined, undefined])
})

/** Only signs of balance. The test then returns `qixu` as the second type: the first of those without points. */
const healthy = { pinghe: 10, qixu: 0, yangxu: 0 }
test.each([
  ['is ignored if the test gave it no points', { secondaryBodyType: 'qixu', bodyTypeScores: healthy }, undefined],
  [
    'counts if the user chose it',
    { secondaryBodyType: 'qixu', secondaryBodyTypeIsOwn: true, bodyTypeScores: healthy },
    'qixu',
  ],
  ['counts if the test would return another one', { secondaryBodyType: 'yangxu', bodyTypeScores: healthy }, 'yangxu'],
  ['counts if it has points', { secondaryBodyType: 'qixu', bodyTypeScores: { ...healthy, qixu: 1 } }, 'qixu'],
  ['counts if no scores are stored', { secondaryBodyType: '气虚质' }, '气虚质'],
])('a second type %s', (_name, profile, expected) => {
  expect(getSecondaryType(profile)).toBe(expected)
})
