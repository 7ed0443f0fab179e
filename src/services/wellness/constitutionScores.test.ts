import { expect, test } from 'vitest'
import { computeConstitutionScore, getSecondaryType, pickConstitutionTypes } from './constitutionScores'
import { CONSTITUTION_TYPES, normalizeConstitutionId } from './constitutions'

test.each([
  ['no sign at all', {}, 'pinghe', 'qixu', 68],
  ['every sign', Object.fromEntries(CONSTITUTION_TYPES.map(({ id }) => [id, 10])), 'pinghe', 'qixu', 50],
  ['only good health', { pinghe: 10 }, 'pinghe', 'qixu', 90],
  ['two leanings', { yinxu: 10, qixu: 6 }, 'yinxu', 'qixu', 36],
  ['a single tick', { tebing: 2 }, 'tebing', 'pinghe', 68],
  ['as many points as still say nothing', { qixu: 5 }, 'qixu', 'pinghe', 68],
])('%s gives a main and a second type and a score', (_name, scores, mainTypeId, secondaryTypeId, score) => {
  expect(pickConstitutionTypes(scores)).toEqual({ mainTypeId, secondaryTypeId })
  expect(computeConstitutionScore(scores)).toBe(score)
})

test('returns the id of a type for its id or name', () => {
  const stored = ['气虚质', ' qixu ', 'other', ' ', undefined]
  expect(stored.map(normalizeConstitutionId)).toEqual(['qixu', 'qixu', 'other', undefined, undefined])
})

const healthy = { pinghe: 10, qixu: 0, yangxu: 0 }
test.each([
  ['given by the test without a point', { secondaryBodyType: 'qixu', bodyTypeScores: healthy }, undefined],
  [
    'the same, chosen by hand',
    { secondaryBodyType: 'qixu', secondaryBodyTypeIsOwn: true, bodyTypeScores: healthy },
    'qixu',
  ],
  ['another one without a point', { secondaryBodyType: 'yangxu', bodyTypeScores: healthy }, 'yangxu'],
  ['with points', { secondaryBodyType: 'qixu', bodyTypeScores: { ...healthy, qixu: 1 } }, 'qixu'],
  ['stored without scores', { secondaryBodyType: '气虚质' }, '气虚质'],
])('a second type %s', (_name, profile, told) => {
  expect(getSecondaryType(profile)).toBe(told)
})
