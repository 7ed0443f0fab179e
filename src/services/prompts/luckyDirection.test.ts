import { expect, test, vi } from 'vitest'
import { aiService } from '../ai/aiService'
import { generateLuckyDirection, parseLuckyDirection } from './luckyDirection'

const reading = { direction: ' 东南 ', reason: '木气生发', city: '厦门' }

test('accepts fields of the wrong type', () => {
  const answer = { ...reading, elements: '海', quote: null, bestPlace: ' ' }
  expect(parseLuckyDirection(`\`\`\`json\n${JSON.stringify(answer)}\n\`\`\``)).toEqual({
    direction: '东南',
    reason: '木气生发',
    city: '厦门',
    elements: [],
    quote: '',
  })
})

test.each(['luckyPlaces', 'places'])('reads the first five places from the field "%s"', (field) => {
  const places = [' 公园 ', '', 1, '书店', '阳台', '商场', '会议室', '图书馆']
  expect(parseLuckyDirection(JSON.stringify({ ...reading, [field]: places }))?.luckyPlaces).toEqual([
    '公园',
    '书店',
    '阳台',
    '商场',
    '会议室',
  ])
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

test('the prompt contains the season, solar term and weekday of the target date', async () => {
  const ask = vi.spyOn(aiService, 'generateContent').mockResolvedValue(JSON.stringify(reading))
  const person = { nickname: '', gender: 'male', zodiac: '', chineseZodiac: '龙', pillars: [], dailyPillars: [] }
  await generateLuckyDirection({ ...person, targetDate: '2024-02-10' })
  expect(ask.mock.lastCall![0]).toContain('春季；近节气立春（已过6天）；周六。')
})
