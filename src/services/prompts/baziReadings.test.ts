import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { aiService } from '../ai/aiService'
import { isStandIn } from './answers'
import {
  generateBaziDailyAnalysis,
  generateLifePathAdvice,
  generateMonthlyBaziFortune,
  type LifePathRequest,
} from './baziReadings'

const ask = vi.spyOn(aiService, 'generateContent')
beforeEach(() => {
  // The first double-hour of the next day has begun, but the pillar of the day changes only at midnight.
  vi.useFakeTimers({ now: new Date(2024, 1, 10, 23, 30) })
  vi.spyOn(console, 'error').mockImplementation(() => {})
})
afterEach(() => vi.useRealTimers())

const pillars = ['甲辰', '丙寅', '甲辰', '庚午']
const day = { pillars, dayMaster: '甲', masterElement: '木', overallScore: 82, suggestions: ['早起', '整理'] }
const person = { nickname: '', gender: 'female', age: 30, pillars }

test.each([
  ['```json\n{"coreVerdict":"宜进","wealth":3}\n```', { coreVerdict: '宜进', wealth: '', health: '' }],
  ['结果如下：{"coreVerdict":"宜进"}', null],
  ['{}', null],
  ['', null],
])('parses the daily analysis, or returns null, for the answer %j', async (answer, analysis) => {
  ask.mockResolvedValueOnce(answer)
  const result = await generateBaziDailyAnalysis(day)
  if (analysis) expect(result).toMatchObject(analysis)
  else expect(result).toBeNull()
})

test('the daily prompt contains the elements of each pillar, and the pillars of today', async () => {
  ask.mockResolvedValueOnce('')
  await generateBaziDailyAnalysis(day)
  expect(ask.mock.lastCall![0]).toContain('时柱 庚午：庚阳金 午火')
  expect(ask.mock.lastCall![0]).toContain('今日干支：甲辰年 丙寅月 甲辰日')
})

test('if the request fails, the daily analysis rejects, and the monthly fortune is a stand-in', async () => {
  ask.mockRejectedValue(new Error('offline'))
  await expect(generateBaziDailyAnalysis(day)).rejects.toThrow('offline')
  const text = await generateMonthlyBaziFortune({ ...person, masterElement: '木', monthGanzhi: '丙寅' })
  expect(isStandIn(text)).toBe(true)
})

const lifePath: LifePathRequest = {
  ...person,
  shichen: '午',
  fiveElements: { percentages: { 金: 10, 木: 40, 水: 10, 火: 25, 土: 15 } },
  tenGods: { percentages: { 比肩: 5, 劫财: 9, 食神: 30, 伤官: 6, 正财: 20, 正官: 30 } },
  useGod: '木',
  happyGods: ['火', '土'],
  avoidGods: ['木'],
  dayun: Array.from({ length: 8 }, (_, index) => ({
    pillar: `运${index}`,
    startAge: 10 * index + 5,
    endAge: 10 * index + 15,
  })),
}

test('the life-path prompt lists the highest shares first, five ten gods at most, and six luck periods', async () => {
  ask.mockResolvedValueOnce('')
  await generateLifePathAdvice(lifePath)
  const prompt = ask.mock.lastCall![0]
  expect(prompt).toContain('五行占比：木40%、火25%、土15%、金10%、水10%\n')
  expect(prompt).toContain('十神配置：食神30%、正官30%、正财20%、劫财9%、伤官6%\n')
  // An empty line ends the list of luck periods.
  expect(prompt).toContain('55-65岁 运5\n\n')
})

test('the life-path prompt has fallbacks for a missing nickname and an unknown element', async () => {
  ask.mockResolvedValueOnce('')
  await generateLifePathAdvice({ ...lifePath, nickname: '', useGod: '风' })
  expect(ask.mock.lastCall![0]).toContain('命主：你（女，30岁）')
  expect(ask.mock.lastCall![0]).toContain('用神：风（命盘所需之能量）')
})

test('the life-path advice is a stand-in if the answer is empty', async () => {
  ask.mockResolvedValueOnce('')
  expect(isStandIn(await generateLifePathAdvice(lifePath))).toBe(true)
})
