import { expect, test } from 'vitest'
import { readText } from '@/platform/keyValueStore'
import { getProfile } from './profileStore'
import {
  changeConstitutionScore,
  changeConstitutionType,
  saveConstitutionTest,
  withEnneagram,
  withTemperament,
} from './testResults'
import { DEFAULT_USER_PROFILE } from './userProfile'

const storedData = () => JSON.parse(readText('body_constitution_data') ?? '{}')

test('in a tie, saves the first temperament and the lowest enneagram number', () => {
  const temperament = withTemperament({ 胆汁质: 3, 多血质: 3, 粘液质: 1, 抑郁质: 0 })(DEFAULT_USER_PROFILE)
  expect(temperament.temperament).toBe('胆汁质')
  expect(withEnneagram({ 1: 0, 2: 4, 7: 4 })(DEFAULT_USER_PROFILE).enneagram).toBe('2号')
})

test('saves both changes if the constitution is changed twice in quick succession', () => {
  saveConstitutionTest({ qixu: 10, yangxu: 6 })
  expect(getProfile()).toMatchObject({ bodyType: 'qixu', secondaryBodyType: 'yangxu', bodyConstitutionScore: 36 })
  changeConstitutionType('阴虚质', '')
  changeConstitutionScore(72)
  expect(getProfile()).toMatchObject({ bodyType: 'yinxu', bodyConstitutionScore: 72 })
  expect(storedData()).toEqual({ mainType: 'yinxu', overallScore: 72, scores: { qixu: 10, yangxu: 6 } })
})
