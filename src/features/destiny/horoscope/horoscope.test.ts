import { expect, test } from 'vitest'
import { generateHoroscopeScores, getWeekSeries, pickMostFrequent, summarizeHoroscopeRange } from './horoscopeScores'
import { buildWeeklyHoroscopeReport, buildWeekSummarySentence, formatWeekRangeLabel } from './weeklyReport'

const day = { year: 2026, month: 12, day: 19 }

test('returns the same scores each time for a sign and a day', () => {
  expect(generateHoroscopeScores('金牛座', day)).toEqual({
    total: 83,
    love: 75,
    work: 76,
    money: 93,
    health: 72,
    luckyColor: '绿色',
    luckyNumber: 4,
    match: '天秤座',
  })
  expect(generateHoroscopeScores('白羊座', { year: 2024, month: 2, day: 29 })).toMatchObject({
    total: 60,
    work: 99,
    luckyColor: '紫色',
    match: '天蝎座',
  })
})

test('on a tie, picks the text that reached the highest count first', () => {
  expect(['红蓝蓝红', '红蓝', ''].map((texts) => pickMostFrequent([...texts]))).toEqual(['蓝', '红', ''])
})

test('describes a week by its strongest and weakest aspects', () => {
  const week = getWeekSeries('金牛座', day)
  const summary = summarizeHoroscopeRange('金牛座', day, 7)
  expect(summary).toMatchObject({ averageScore: 81, luckyColor: '绿色' })
  expect(buildWeeklyHoroscopeReport(week, summary, '金牛座', '牛')).toMatchObject({
    keywords: ['稳重', '互动', '放松'],
    doTag: '事业',
    avoidTag: '过度劳累',
    luckyNumber: 8,
    study: expect.stringContaining('重点突破'),
    message: expect.stringContaining('本周对牛说'),
  })
  expect(buildWeekSummarySentence(week, '金牛座')).toBe(
    '本周金牛座的能量场呈现高涨态势。财运亨通，可能有意外之喜。建议关注12/24前后的身体状态，适度休息。',
  )
})

test('the label of a week can span two years', () => {
  expect(formatWeekRangeLabel({ year: 2026, month: 12, day: 28 })).toBe('12.28~01.03')
})
