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
})

const entries = Array.from({ length: 11 }, (_, index) => ({ ...day, dimensionScores, dateKey: `day ${index + 1}.` }))
const week = { ...reader, weekRange: '2025-02-23 ~ 2025-03-01', entries }
const answer = {
  overview: ' 起伏渐小 ',
  strengths: ['早睡', ' ', 7],
  suggestions: ['疲惫 -> 散步'],
  radar: { learning: 7, health: '2.6', career: null },
}

test('corrects the values of a weekly report', async () => {
  ask.mockResolvedValueOnce(JSON.stringify(answer))
  expect(await generateWeeklyReport(week)).toEqual({
    weekRange: '2025-02-23 ~ 2025-03-01',
    overview: '起伏渐小',
    strengths: ['早睡'],
    risks: [],
    suggestions: ['疲惫 -> 散步'],
    radar: { learning: 5, health: 3, career: 3, social: 3 },
  })
})

test('rejects a weekly report that names no strength', async () => {
  ask.mockResolvedValueOnce(JSON.stringify({ ...answer, strengths: [] }))
  expect(await generateWeeklyReport(week)).toBeNull()
})

test('the prompt for a weekly report contains at most ten entries', async () => {
  ask.mockResolvedValueOnce('')
  await generateWeeklyReport(week)
  expect(ask.mock.lastCall?.[0]).toContain('day 10.')
  expect(ask.mock.lastCall?.[0]).not.toContain('day 11.')
})

test('the last line of a prompt has emergency numbers, and the field in which to mention them', async () => {
  ask.mockResolvedValue('')
  await generateDailyReview({ ...reader, ...day })
  expect(ask.mock.lastCall?.[0]).toMatch(/12356.*summary.*$/)
  await generateWeeklyReport(week)
  expect(ask.mock.lastCall?.[0]).toMatch(/12356.*overview.*$/)
})
