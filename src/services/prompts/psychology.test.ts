import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { forgetEverything, readText } from '@/platform/keyValueStore'
import { aiService } from '../ai/aiService'
import { withoutSamplePerson } from '../profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { generateMentalAgeAnalysis, MENTAL_AGE_ANALYSIS_CACHE_KEY, MENTAL_AGE_ANALYSIS_TTL_MS } from './psychology'

const stream = vi.spyOn(aiService, 'generateContentStream')
const person = withoutSamplePerson(DEFAULT_USER_PROFILE)
const result = { age: 40, scores: { vitality: 63, responsibility: 85, stability: 85, cognition: 86, maturity: 84 } }

beforeEach(() => {
  forgetEverything()
  vi.useFakeTimers()
  vi.spyOn(console, 'error').mockImplementation(() => {})
})
afterEach(() => {
  vi.useRealTimers()
  stream.mockReset()
})

test('an analysis serves an hour for the same person and result', async () => {
  stream.mockResolvedValueOnce('【现状解析】沉稳').mockResolvedValueOnce('二').mockResolvedValueOnce('三')
  const pieces: string[] = []
  const analyse = (scores = result.scores) =>
    generateMentalAgeAnalysis(person, { ...result, scores }, (piece) => pieces.push(piece))

  await analyse()
  expect(await analyse()).toBe('【现状解析】沉稳')
  expect(pieces).toEqual(['【现状解析】沉稳'])
  vi.advanceTimersByTime(MENTAL_AGE_ANALYSIS_TTL_MS)
  expect(await analyse()).toBe('二')
  expect(await analyse({ ...result.scores, maturity: 1 })).toBe('三')
})

test('a failure is shown and never stored', async () => {
  stream.mockRejectedValueOnce(new Error('offline'))
  expect(await generateMentalAgeAnalysis(person, result, () => {})).not.toBe('')
  expect(readText(MENTAL_AGE_ANALYSIS_CACHE_KEY)).toBeUndefined()
})

test('without an age the person counts as 25', async () => {
  stream.mockResolvedValueOnce('')
  await generateMentalAgeAnalysis(person, result, () => {})
  expect(stream.mock.lastCall?.[0]).toContain('心理年龄：40岁（比实际更成熟 15岁）')
})
