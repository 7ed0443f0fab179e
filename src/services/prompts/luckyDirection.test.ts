import { expect, test, vi } from 'vitest'
import { aiService } from '../ai/aiService'
import { generateLuckyDirection, parseLuckyDirection } from './luckyDirection'

const reading = { direction: ' 东南 ', reason: '木气生发', city: '厦门' }

test.each([
  ['the field name "places"', { places: [' 公园 ', '', 1, '书店', '阳台', '公园', '书店', '阳台'] }],
  ['fields of the wrong type', { elements: '海', quote: null, bestPlace: ' ' }],
])('accepts %s', (_, fields) => {
  const luckyPlaces = 'places' in fields ? ['公园', '书店', '阳台', '公园', '书店'] : undefined
  expect(parseLuckyDirection(`\`\`\`json\n${JSON.stringify({ ...reading, ...fields })}\n\`\`\``)).toEqual({
    direction: '东南',
    reason: '木气生发',
    city: '厦门',
    elements: [],
    quote: '',
    luckyPlaces,
  })
})

test.each([
  ['西北方', '西北'],
  ['正东方', '正东'],
  ['南', '正南'],
  ['家中', '家中'],
])('converts the direction %s to %s', (written, direction) => {
  expect(parseLuckyDirection(JSON.stringify({ ...reading, direction: written }))).toMatchObject({ direction })
})

test('returns null if the city is missing', () => {
  expect(parseLuckyDirection('{"direction":"东南","reason":"木气生发"}')).toBeNull()
})

test('the prompt contains the season and weekday of the target date', async () => {
  const ask = vi.spyOn(aiService, 'generateContent').mockRejectedValue(new Error('offline'))
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const person = { nickname: '', gender: 'male', zodiac: ' ', chineseZodiac: '龙', pillars: [], dailyPillars: [] }
  expect(await generateLuckyDirection({ ...person, targetDate: '2024-02-10' })).toBeNull()
  expect(ask.mock.lastCall![0]).toContain('春季；近节气立春（已过6天）；周六。')
})
