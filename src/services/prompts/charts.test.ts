import { expect, test, vi } from 'vitest'
import { EARTHLY_BRANCHES } from '@/utils/calendar/elements'
import { aiService } from '../ai/aiService'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { generateBaziChartData, generateBaziChartReading, generateBaziYearlyChartData } from './baziChart'
import { generateNatalChartData } from './natalChart'
import { generateZiweiChartAnalysis, generateZiweiChartData } from './ziweiChart'

const ask = vi.spyOn(aiService, 'generateContent')
vi.spyOn(console, 'error').mockImplementation(() => {})
const sentPrompt = () => String(ask.mock.lastCall?.[0])
const answerWith = (value: unknown) => void ask.mockResolvedValueOnce(`推算如下：\n${JSON.stringify(value)}\n以上。`)

const pillar = {
  tianGan: '甲',
  diZhi: '寅',
  cangGan: ['甲', '丙', '戊'],
  zhiShen: [null, '食神', '偏财'],
  shenSha: null,
}

test('a bazi chart keeps what is usable and needs its four pillars', async () => {
  answerWith({ pillars: Array(4).fill(pillar), solarTerm: '大寒' })
  expect(await generateBaziChartData(DEFAULT_USER_PROFILE)).toMatchObject({
    pillars: Array(4).fill({ diZhi: '寅', zhiShen: ['', '食神', '偏财'], shenSha: [], naYin: '' }),
    fiveElements: [],
    solarTerm: '大寒',
  })
  answerWith({ pillars: Array(3).fill(pillar) })
  expect(await generateBaziChartData(DEFAULT_USER_PROFILE)).toBeNull()
})

test('the chart of a year reads numbers as texts', async () => {
  const current = { pillar: '丙午', shiShen: '食神', diShi: '帝旺' }
  answerWith({
    daYun: [{ pillar: '庚辰', shiShen: '七杀', startAge: 28, year: 2018 }],
    liuNian: [{ pillar: '丙午', shiShen: '食神', age: 36, year: 2026 }],
    currentPillars: { daYun: current, liuNian: current, liuYue: current },
  })
  const chart = await generateBaziYearlyChartData(DEFAULT_USER_PROFILE, 2026, '08:05')
  expect(chart?.daYun[0]).toEqual({ pillar: '庚辰', shiShen: '七杀', startAge: '28', year: '2018' })
})

test('with a true solar time the AI is not asked to correct the time itself', async () => {
  ask.mockResolvedValue('')
  await generateBaziChartData(DEFAULT_USER_PROFILE, '08:23')
  expect(sentPrompt()).toContain('- 经校正的真太阳时：08:23 (请务必使用此时间进行推演)')
  await generateZiweiChartData(DEFAULT_USER_PROFILE)
  expect(sentPrompt()).toContain('- 出生时间：08:30 (请自行根据经度校正为真太阳时)')
  expect(sentPrompt()).not.toContain('标准时间')
})

test('the palaces of a Zi Wei chart stand in the order of the branches, whatever the answer begins with', async () => {
  const fromYin = [...EARTHLY_BRANCHES.slice(2), ...EARTHLY_BRANCHES.slice(0, 2)]
  const stars = [
    { name: '紫微', type: 'major' },
    { name: '左辅', type: 'minor' },
  ]
  const palaces = fromYin.map((zhi, index) => ({ name: index === 0 ? '命宫' : '兄弟宫', gan: '丙', zhi, stars }))
  answerWith({ palaces })
  expect(await generateZiweiChartData(DEFAULT_USER_PROFILE)).toMatchObject({ basicInfo: { gender: '', bazi: '' } })
  answerWith({ palaces, basicInfo: { gender: '男', bazi: '己巳年' } })
  const chart = await generateZiweiChartData(DEFAULT_USER_PROFILE)
  expect(chart?.palaces.map(({ zhi }) => zhi)).toEqual([...EARTHLY_BRANCHES])

  ask.mockResolvedValueOnce('')
  await generateZiweiChartAnalysis(chart!, DEFAULT_USER_PROFILE)
  expect(sentPrompt()).toContain('- 主要宫位：命宫在丙寅，主星：紫微\n')
})

test('a natal chart without a body’s place is none', async () => {
  const sun = { name: '太阳', sign: '水瓶座', degree: '6', minutes: 40, house: 11 }
  answerWith({ planets: [sun] })
  expect(await generateNatalChartData(DEFAULT_USER_PROFILE)).toMatchObject({
    planets: [{ degree: 6, isRetrograde: false }],
    houses: [],
  })
  answerWith({
    planets: ["6°40'", '6°'].map((degree, index) => ({ ...sun, degree, minutes: [undefined, "40'"][index] })),
  })
  const place = { degree: 6, minutes: 40 }
  expect(await generateNatalChartData(DEFAULT_USER_PROFILE)).toMatchObject({ planets: [place, place] })
  answerWith({ planets: [{ ...sun, degree: '未知' }] })
  expect(await generateNatalChartData(DEFAULT_USER_PROFILE)).toBeNull()
})

test('a chart reading that was refused for its rate is asked for again', async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  answerWith({ pillars: Array(4).fill(pillar) })
  const chart = await generateBaziChartData(DEFAULT_USER_PROFILE)
  ask.mockRejectedValueOnce(new Error('status 429')).mockResolvedValueOnce('【格局】身旺')
  const reading = generateBaziChartReading('flow', chart!, DEFAULT_USER_PROFILE)
  await vi.advanceTimersByTimeAsync(2000)
  expect(await reading).toBe('【格局】身旺')
  expect(sentPrompt()).toContain('当前流年关键点')
  vi.useRealTimers()
})
