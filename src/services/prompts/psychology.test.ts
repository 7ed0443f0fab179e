import { expect, test, vi } from 'vitest'
import { aiService } from '../ai/aiService'
import { withoutSamplePerson } from '../profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { generateMentalAgeAnalysis } from './psychology'

const result = { age: 40, scores: { vitality: 63, responsibility: 85, stability: 85, cognition: 86, maturity: 84 } }
const person = { ...DEFAULT_USER_PROFILE, birthday: '2002-03-04' }

test.each([
  ['known', { ...person, age: 24 }, '用户实际年龄：24岁\n心理年龄：40岁（比实际更成熟 16岁）\n'],
  ['unknown', { ...person, age: 0 }, '用户实际年龄：未知\n心理年龄：40岁\n'],
  ["the sample person's", DEFAULT_USER_PROFILE, '用户实际年龄：未知\n心理年龄：40岁\n'],
])('the mental-age prompt compares the result only with a known age: %s', async (_, profile, expected) => {
  const request = vi.spyOn(aiService, 'generateContent').mockResolvedValue('【现状解析】沉稳')
  await generateMentalAgeAnalysis(withoutSamplePerson(profile), result)
  expect(request.mock.lastCall?.[0]).toContain(expected)
})
