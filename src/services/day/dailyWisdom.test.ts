import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { resetStoreForTests } from '@/platform/keyValueStore'
import { aiService } from '../ai/aiService'
import { withoutSamplePerson } from '../profile/samplePerson'
import { type ChakraStatus, DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { parseDailyWisdom } from '../prompts/dailyWisdom'
import { findMeridianHour } from '../wellness/meridianClock'
import { buildLocalDailyWisdom, getDailyWisdom } from './dailyWisdom'

const model = vi.spyOn(aiService, 'generateContent')
const person = withoutSamplePerson({ ...DEFAULT_USER_PROFILE, nickname: '小 满' })
const LOCAL_GREETING = '亲爱的小满'

beforeEach(() => {
  resetStoreForTests()
  model.mockReset()
  vi.setSystemTime(new Date(2026, 5, 10, 14))
})

test('without AI, the text depends on the hour, the festival, the constitution and the chakras', async () => {
  const wisdom = await getDailyWisdom(person)
  expect(wisdom.poetic).toBe('亲爱的小满，小肠当令，把今天过轻一点，你会更有力。')
  expect(wisdom.regimenId).toBe('general')
  const intj = buildLocalDailyWisdom({ ...person, mbti: 'intj', bodyType: 'yinxu' }, '冬至')
  expect(intj).toMatchObject({ regimenId: 'yinxu_intj', poetic: expect.stringContaining('逢冬至，宜滋阴安神') })
  expect(buildLocalDailyWisdom({ ...person, chakraOverallScore: 49 }).plain).toMatch(/^先接地站稳10秒；/)
})

test('the plain line has at most 60 characters at every hour, even with an exercise', () => {
  const inactiveRoot = { ...person, chakraStatus: { root: -80 } as ChakraStatus }
  for (let hour = 0; hour < 24; hour++) {
    const { plain } = buildLocalDailyWisdom(inactiveRoot, undefined, findMeridianHour(hour))
    expect(plain).toMatch(/^双脚站稳.{1,56}$/)
  }
})

test('the local text also knows a constitution that is stored by its name', () => {
  const { poetic, regimenId } = buildLocalDailyWisdom({ ...person, bodyType: '阴虚体质' })
  expect([poetic, regimenId]).toEqual([expect.stringContaining('滋阴润燥'), 'yinxu'])
})

test('caches an AI answer, but not the local text after a failure', async () => {
  model.mockResolvedValue('好的：{"poetic":"静水深流","plain":"慢呼吸三次"}')
  const wisdom = await getDailyWisdom(person, true)
  expect(wisdom).toEqual({ poetic: '静水深流', plain: '慢呼吸三次', regimenId: 'general' })
  await getDailyWisdom(person, true)
  expect(model).toHaveBeenCalledTimes(1)

  // In the next hour, the cached answer is outdated.
  vi.setSystemTime(new Date(2026, 5, 10, 15))
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  onTestFinished(() => void log.mockRestore())
  model.mockRejectedValue(new Error('offline'))
  expect((await getDailyWisdom(person, true)).poetic).toContain(LOCAL_GREETING)
  await getDailyWisdom(person, true)
  expect(model).toHaveBeenCalledTimes(3)
})

test('simultaneous calls share one AI request', async () => {
  model.mockResolvedValue('静水深流')
  const [first, second] = await Promise.all([getDailyWisdom(person, true), getDailyWisdom(person, true)])
  expect(second).toBe(first)
  expect(model).toHaveBeenCalledOnce()
})

test.each([
  ['prose is shown', '愿你今日从容。', '愿你今日从容。'],
  ['broken JSON is replaced by the local text', '{"poetic": "断', LOCAL_GREETING],
  ['an empty text is replaced by the local text', '', LOCAL_GREETING],
])('an AI answer of %s', async (_name, answer, poetic) => {
  model.mockResolvedValue(answer)
  expect((await getDailyWisdom(person, true)).poetic).toContain(poetic)
})

test('returns null if the JSON lacks one of the two lines', () => {
  expect(parseDailyWisdom('{"poetic":"一"}', 'general')).toBeNull()
})
