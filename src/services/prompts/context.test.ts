import { beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { aiService } from '../ai/aiService'
import { withoutSamplePerson } from '../profile/samplePerson'
import { DEFAULT_USER_PROFILE, type UserProfile } from '../profile/userProfile'
import { CHAKRA_SAMPLE_SCORES } from '../wellness/chakras'
import { generateAgentSystemPrompt } from './agentPrompt'
import { buildPromptSnapshot } from './promptSnapshot'
import { buildTimeContextHeader, getDayPeriod } from './timeContext'
import { buildAgentContextJson, buildUserContextFields, getUserContextSnapshot, listExactFacts } from './userContext'

beforeEach(resetStoreForTests)

test('the time context contains date, lunar date, time of day, season, festival, solar term and double-hour', () => {
  const [title, moment] = buildTimeContextHeader(new Date(2024, 1, 10, 0, 30)).split('\n')
  expect(title).toBe('【全局时间背景 - 请严格遵守】')
  const parts = [
    '当前时间：2024年02月10日 周六 00:30。当前时段：深夜（',
    '农历：正月初一。当前季节：春季（请确保建议与春季的气候特点相符）。今日节日：春节。最近节气：立春（已过6天）。',
    '当前时辰节律：胆经当令（23:00-01:00），胆经当令',
  ]
  for (const part of parts) expect(moment).toContain(part)
})

test.each([
  [4.9, '深夜'],
  [5, '清晨'],
  [11, '中午'],
  [19, '傍晚'],
  [20, '夜间'],
  [30, '深夜'],
  [Number.NaN, '深夜'],
])('the time of day for the hour %d is %s', (hour, period) => {
  expect(getDayPeriod(hour)).toBe(period)
})

test('reverses the seasons in the southern hemisphere, if the location may be used', () => {
  const residencePlace = { city: '悉尼', longitude: 151.2, latitude: -33.9 }
  const profile = withoutSamplePerson({ ...DEFAULT_USER_PROFILE, residencePlace })
  const now = new Date(2024, 11, 25)
  expect(buildPromptSnapshot({ now, profile, enableLocation: true }).vars).toMatchObject({
    season: '夏',
    location_city: '悉尼',
    location_hemisphere: 'south',
  })
  expect(buildPromptSnapshot({ now, profile }).vars).toMatchObject({
    season: '冬',
    location_city: '',
    location_hemisphere: 'unknown',
  })
})

test('each agent receives the facts for its subject, but never the birthplace', () => {
  const birthPlace = { city: '喀什', longitude: 76, latitude: 39.5 }
  const born = { ...DEFAULT_USER_PROFILE, birthPlace, birthday: '2024-02-10', birthTime: '01:30', bodyType: 'qixu' }
  const snapshot = getUserContextSnapshot(withoutSamplePerson(born))
  const contextOf = (agentId: string) => JSON.parse(buildAgentContextJson(snapshot, agentId)).profile
  // In Kashgar, it is still the evening of the day before in solar time.
  expect(contextOf('agent_yixue_mentor').bazi.pillars).toEqual(['甲辰', '丙寅', '癸卯', '癸亥'])
  expect(contextOf('agent_fengshui_master').currentLocation).toEqual(born.residencePlace)
  const plain = contextOf('agent_tcm_physician')
  expect(plain.bodyType).toBe('qixu (气虚质)')
  expect(plain).not.toHaveProperty('birthPlace')
})

test('the rows of the shared profile omit missing and invalid values, and the sample person', () => {
  void writeText('useAIInterpretation', 'false')
  void writeText('homeTimeAwareEnabled', '"yes"')
  void writeText('userProfile', JSON.stringify({ ...DEFAULT_USER_PROFILE, nickname: '  ', bodyType: 'yinxu' }))
  const known = [
    { label: '体质', value: '阴虚质' },
    { label: 'AI 解读', value: '关闭' },
  ]
  expect(buildUserContextFields(getUserContextSnapshot())).toEqual(known)
  // An age of 0 means unknown.
  const ageless = { ...withoutSamplePerson(DEFAULT_USER_PROFILE), nickname: '', bodyType: 'yinxu', age: 0 }
  expect(buildUserContextFields(getUserContextSnapshot(ageless))).toEqual(known)
})

test('names the facts that agents receive beyond the rows, if they are known', () => {
  const person = { ...DEFAULT_USER_PROFILE, birthday: '2024-02-10', birthTime: '', residencePlace: undefined }
  const listFor = (profile: UserProfile) => listExactFacts(getUserContextSnapshot(withoutSamplePerson(profile)))
  expect(listFor(person)).toEqual(['出生日期'])
  expect(listFor({ ...person, chakraStatus: CHAKRA_SAMPLE_SCORES })).toEqual(['出生日期', '脉轮能量'])
})

test('rejects an empty system prompt, and trims others', async () => {
  vi.spyOn(aiService, 'generateContent').mockResolvedValueOnce(' \n').mockResolvedValueOnce('\n你是茶师。\n')
  const request = { name: '茶师', keywords: ['茶'], description: '推荐茶饮' }
  await expect(generateAgentSystemPrompt(request)).rejects.toThrow('AI 未返回可用的系统提示词')
  expect(await generateAgentSystemPrompt(request)).toEqual({ systemPrompt: '你是茶师。' })
})
