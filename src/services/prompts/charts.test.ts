import { afterEach, beforeEach, expect, test, vi } from 'vitest'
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

beforeEach(() => void ask.mockReset())
afterEach(() => vi.useRealTimers())

const pillar = {
  cangGan: ['甲', '丙', '戊'],
  zhiShen: [null, '食神', '偏财'],
  shenSha: null,
}
const pillarsOf = (names: string) => names.split(' ').map(([tianGan, diZhi]) => ({ ...pillar, tianGan, diZhi }))
const PILLARS_OF_BIRTH = pillarsOf('己巳 丁丑 壬辰 甲辰')

test('accepts a BaZi chart with missing fields, but not with missing or wrong pillars', async () => {
  answerWith({ pillars: PILLARS_OF_BIRTH, solarTerm: '立春', lunarDate: '正月初二' })
  expect(await generateBaziChartData(DEFAULT_USER_PROFILE)).toMatchObject({
    pillars: Array(4).fill({ zhiShen: ['', '食神', '偏财'], shenSha: [], naYin: '' }),
    fiveElements: [],
    // Computed, whatever the answer contains.
    solarTerm: '大寒',
    lunarDate: '庚午年 正月初一',
  })
  for (const pillars of [PILLARS_OF_BIRTH.slice(1), pillarsOf('己巳 丁丑 癸巳 甲辰')]) {
    answerWith({ pillars })
    expect(await generateBaziChartData(DEFAULT_USER_PROFILE)).toBeNull()
  }
})

test('converts the numbers in a yearly chart to texts', async () => {
  const current = { pillar: '丙午', shiShen: '食神', diShi: '帝旺' }
  answerWith({
    daYun: [{ pillar: '庚辰', shiShen: '七杀', startAge: 28, year: 2018 }],
    liuNian: [{ pillar: '丙午', shiShen: '食神', age: 36, year: 2026 }],
    currentPillars: { daYun: current, liuNian: current, liuYue: current },
  })
  const chart = await generateBaziYearlyChartData(DEFAULT_USER_PROFILE)
  expect(chart?.daYun[0]).toEqual({ pillar: '庚辰', shiShen: '七杀', startAge: '28', year: '2018' })
})

test('the prompt for a yearly chart contains the current pillars', async () => {
  ask.mockResolvedValueOnce('')
  // The year of the pillars begins in February.
  await generateBaziYearlyChartData(DEFAULT_USER_PROFILE, new Date(2026, 0, 10))
  expect(sentPrompt()).toContain('- 当前年份：2026\n- 当前流年与流月：乙巳年 己丑月\n')
})

test('the prompts contain the date and time of birth in true solar time', async () => {
  ask.mockResolvedValue('')
  // In solar time, this birth is on the next day.
  const birth = { ...DEFAULT_USER_PROFILE, birthday: '1990-11-01', birthTime: '23:55' }
  await generateBaziChartData(birth)
  expect(sentPrompt()).toContain(`- 经校正的真太阳时：00:17 (请务必使用此时间进行推演)
- 校正后的公历日期：1990-11-02
- 校正后的农历日期：庚午年 九月十六
- 四柱：庚午年 丙戌月 辛未日 戊子时
`)
  await generateZiweiChartData(birth)
  expect(sentPrompt()).toContain('- 命宫地支：戌\n')
})

test('requests no chart without a birthday', async () => {
  expect(await generateZiweiChartData({ ...DEFAULT_USER_PROFILE, birthday: '' })).toBeNull()
  expect(ask).not.toHaveBeenCalled()
})

const stars = [
  { name: '紫微', type: 'major' },
  { name: '左辅', type: 'minor' },
]
/** The branch of the life palace of `DEFAULT_USER_PROFILE`. */
const LIFE_BRANCH = '戌'
const createPalaces = (branches: readonly string[] = EARTHLY_BRANCHES, lifeBranch = LIFE_BRANCH) =>
  branches.map((zhi) => ({ name: zhi === lifeBranch ? '命宫' : '兄弟宫', gan: '丙', zhi, stars }))

test.each([
  ['another life palace than that of the birth', createPalaces(EARTHLY_BRANCHES, '酉')],
  ['two palaces on one branch', createPalaces(['丑', ...EARTHLY_BRANCHES.slice(1)])],
  ['no valid stars', createPalaces().map((palace) => ({ ...palace, stars: ['紫微'] }))],
])('rejects a Zi Wei chart with %s', async (_, palaces) => {
  answerWith({ palaces })
  expect(await generateZiweiChartData(DEFAULT_USER_PROFILE)).toBeNull()
})

test('sorts the palaces of a Zi Wei chart, and replaces its facts with computed ones', async () => {
  const palaces = createPalaces(EARTHLY_BRANCHES.toReversed())
  answerWith({ palaces, basicInfo: { gender: '女', bazi: '甲子年' } })
  const chart = await generateZiweiChartData(DEFAULT_USER_PROFILE)
  expect(chart?.palaces.map(({ zhi }) => zhi)).toEqual([...EARTHLY_BRANCHES])
  expect(chart?.basicInfo).toEqual({
    gender: '男',
    solarDate: '1990-01-27 08:23',
    lunarDate: '庚午年 正月初一',
    bazi: '己巳年 丁丑月 壬辰日 甲辰时',
  })
})

test('the prompt for the reading of a Zi Wei chart contains only the major stars', async () => {
  answerWith({ palaces: createPalaces() })
  const chart = await generateZiweiChartData(DEFAULT_USER_PROFILE)
  ask.mockResolvedValueOnce('')
  await generateZiweiChartAnalysis(chart!, DEFAULT_USER_PROFILE)
  expect(sentPrompt()).toContain('- 主要宫位：命宫在丙戌，主星：紫微\n')
})

test.each([
  ['named 命', { name: '命' }],
  ['marked only by a flag', { name: '本命宫', isMingGong: true }],
])('the prompt for the reading contains the main palaces if the life palace is %s', async (_, lifePalace) => {
  const names: Record<string, object> = { [LIFE_BRANCH]: lifePalace, 寅: { name: '官禄' }, 午: { name: '财帛宫' } }
  answerWith({ palaces: createPalaces().map((palace) => ({ ...palace, ...names[palace.zhi] })) })
  const chart = await generateZiweiChartData(DEFAULT_USER_PROFILE)
  ask.mockResolvedValueOnce('')
  await generateZiweiChartAnalysis(chart!, DEFAULT_USER_PROFILE)
  expect(sentPrompt()).toContain(
    '- 主要宫位：官禄在丙寅，主星：紫微；财帛宫在丙午，主星：紫微；命宫在丙戌，主星：紫微\n',
  )
})

const SUN = { name: '太阳', sign: '水瓶座', degree: 6, minutes: 40, house: 11 }

test.each([
  ['texts', { degree: '6', minutes: '40' }],
  ['signs', { degree: '6°', minutes: "40'" }],
  ['minutes among the degrees', { degree: "6°40'", minutes: undefined }],
])('reads the position of a planet with %s', async (_, position) => {
  answerWith({ planets: [{ ...SUN, ...position }] })
  expect(await generateNatalChartData(DEFAULT_USER_PROFILE)).toMatchObject({ planets: [{ degree: 6, minutes: 40 }] })
})

test('accepts a natal chart with missing fields, but not with an unknown position', async () => {
  answerWith({ planets: [SUN] })
  expect(await generateNatalChartData(DEFAULT_USER_PROFILE)).toMatchObject({
    planets: [{ isRetrograde: false }],
    houses: [],
  })
  answerWith({ planets: [{ ...SUN, degree: '未知' }] })
  expect(await generateNatalChartData(DEFAULT_USER_PROFILE)).toBeNull()
})

test('the prompt for a natal chart mentions summer time only if it was in force', async () => {
  ask.mockResolvedValue('')
  await generateNatalChartData({ ...DEFAULT_USER_PROFILE, birthday: '1988-01-01' })
  expect(sentPrompt()).not.toContain('夏令时')
  await generateNatalChartData({ ...DEFAULT_USER_PROFILE, birthday: '1988-07-01' })
  expect(sentPrompt()).toContain('夏令时')
})

test.each([
  ['birth', '人生核心挑战'],
  ['flow', '当前流年关键点'],
] as const)('the prompt for the reading of a %s chart asks for its subject: %s', async (kind, subject) => {
  answerWith({ pillars: PILLARS_OF_BIRTH })
  const chart = await generateBaziChartData(DEFAULT_USER_PROFILE)
  ask.mockResolvedValueOnce('')
  await generateBaziChartReading(kind, chart!, DEFAULT_USER_PROFILE)
  expect(sentPrompt()).toContain(subject)
})

test('retries a rate-limited chart reading (429)', async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  answerWith({ pillars: PILLARS_OF_BIRTH })
  const chart = await generateBaziChartData(DEFAULT_USER_PROFILE)
  ask.mockRejectedValueOnce(new Error('status 429')).mockResolvedValueOnce('【格局】身旺')
  const reading = generateBaziChartReading('birth', chart!, DEFAULT_USER_PROFILE)
  // The delay before the first retry.
  await vi.advanceTimersByTimeAsync(2000)
  expect(await reading).toBe('【格局】身旺')
})
