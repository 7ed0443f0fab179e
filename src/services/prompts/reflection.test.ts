import { expect, test, vi } from 'vitest'
import { aiService } from '../ai/aiService'
import { withoutSamplePerson } from '../profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { generateDailyReview, generateWeeklyReport } from './reflection'

const ask = vi.spyOn(aiService, 'generateContent')
vi.spyOn(console, 'error').mockImplementation(() => {})

const reader = withoutSamplePerson(DEFAULT_USER_PROFILE)
const day = { dateKey: '', mood: 'great', wins: '', gap: '', next: '', biasTags: [], reasonTags: [] }
const dimensionScores = { learning: 3, health: 3, career: 3, social: 3 }

test.each([
  ['{"summary": " 稳住了节奏。 "}', { summary: '稳住了节奏。' }],
  ['{"summary": "  "}', null],
  ['{"summary": 5}', null],
  ['今天很好', null],
])('parses the daily review, or returns null, for the answer %j', async (answer, review) => {
  ask.mockResolvedValueOnce(answer)
  expect(await generateDailyReview({ ...reader, ...day })).toEqual(review)
  expect(ask.mock.lastCall?.[0]).toMatch(/12356[^\n]*summary[^\n]*$/)
})

test('corrects the values of a weekly report, and returns null if it names no strength', async () => {
  const entries = Array.from({ length: 11 }, (_, index) => ({ ...day, dimensionScores, dateKey: `day ${index}.` }))
  const week = { ...reader, weekRange: '2025-02-23 ~ 2025-03-01', entries }
  const answer = {
    overview: ' 起伏渐小 ',
    strengths: ['早睡', ' ', 7],
    suggestions: ['疲惫 -> 散步'],
    radar: { learning: 7, health: '2.6', career: null },
  }
  ask.mockResolvedValueOnce(JSON.stringify(answer))
  expect(await generateWeeklyReport(week)).toEqual({
    weekRange: '2025-02-23 ~ 2025-03-01',
    overview: '起伏渐小',
    strengths: ['早睡'],
    risks: [],
    suggestions: ['疲惫 -> 散步'],
    radar: { learning: 5, health: 3, career: 3, social: 3 },
  })
  const prompt = ask.mock.lastCall?.[0]
  expect(prompt).toContain('day 9.')
  expect(prompt).not.toContain('day 10.')
  expect(prompt).toMatch(/12356[^\n]*overview[^\n]*$/)

  ask.mockResolvedValueOnce(JSON.stringify({ ...answer, strengths: [] }))
  expect(await generateWeeklyReport(week)).toBeNull()
})
