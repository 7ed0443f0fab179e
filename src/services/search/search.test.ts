import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests, storedKeys, writeText } from '@/platform/keyValueStore'
import { aiService } from '../ai/aiService'
import { getProfile } from '../profile/profileStore'
import { withoutSamplePerson } from '../profile/samplePerson'
import { changeConstitutionType, saveConstitutionTest } from '../profile/testResults'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { buildSearchDataDigest, summarizeForPrompt } from './dataDigest'
import { buildFollowUpPrompt, clipPromptText } from './followUpPrompt'
import { loadSearchHistory, pushRecentItem, SEARCH_HISTORY_KEY } from './searchHistory'
import { searchSuggestionService } from './searchSuggestions'
import { normalizeSearchText, scoreTextMatch } from './searchText'

const nobody = withoutSamplePerson(DEFAULT_USER_PROFILE)
const ask = vi.spyOn(aiService, 'generateContent')

beforeEach(() => {
  resetStoreForTests()
  ask.mockReset()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => void vi.useRealTimers())

test('scores equal texts highest, then those that start with the query, then those that contain it', () => {
  expect(normalizeSearchText('  Steam\u3000 八字\n')).toBe('steam 八字')
  expect(['八字', '八字排盘', '我的八字', '生肖'].map((text) => scoreTextMatch(text, '八字'))).toEqual([10, 8, 4, 0])
  expect(scoreTextMatch('八字', '')).toBe(0)
})

test.each([
  ['keeps a text that fits', '一'.repeat(600), '一'.repeat(600)],
  ['truncates a longer one', '一'.repeat(700), `${'一'.repeat(600)}…`],
  ['removes spaces before the cut', `${'一'.repeat(590)}${' '.repeat(20)}一`, `${'一'.repeat(590)}…`],
  ['removes an emoji that it would split', `${'一'.repeat(599)}😊`, `${'一'.repeat(599)}…`],
  ['collapses empty lines', ' 一\r\n\r\n\r\n\n二 ', '一\n\n二'],
])('clipPromptText %s', (_name, text, clipped) => {
  expect(clipPromptText(text, 600)).toBe(clipped)
})

test('the follow-up prompt contains the truncated question and the answer', () => {
  const lines = buildFollowUpPrompt({ query: '问'.repeat(200), aiAnswer: '多喝水' }).split('\n')
  expect(lines.slice(1)).toEqual(['', `搜索关键词：${'问'.repeat(120)}…`, '', 'AI 答案摘要：', '多喝水'])
})

test('shortens long lists and large objects', () => {
  expect(summarizeForPrompt([1, 2, 3, 4, 5, 6, 7])).toEqual({ _type: 'array', length: 7, sample: [1, 2, 3, 4, 5, 6] })
  const record = Object.fromEntries(Array.from({ length: 30 }, (_, index) => [`key${index}`, index]))
  const firstKeys = Object.fromEntries(Object.entries(record).slice(0, 24))
  expect(summarizeForPrompt(record)).toEqual({ ...firstKeys, _moreKeys: 6 })
  expect(summarizeForPrompt(null)).toBeNull()
})

test('loads the newest twenty searches, and drops invalid ones', () => {
  const app = [7, ...Array.from({ length: 30 }, (_, index) => `问${index}`)]
  void writeText(SEARCH_HISTORY_KEY, JSON.stringify({ app, ai: 'none' }))
  expect(loadSearchHistory()).toEqual({ version: 1, app: app.slice(1, 21), ai: [] })
})

test('moves a repeated search to the front, and ignores a blank one', () => {
  expect(pushRecentItem(['a', 'b', 'c'], ' b ', 20)).toEqual(['b', 'a', 'c'])
  expect(pushRecentItem(['a', 'b', 'c'], '  ', 2)).toEqual(['a', 'b'])
})

test('returns at most six suggestions, for the constitution and the time of day', async () => {
  vi.useFakeTimers({ now: new Date(2024, 2, 1, 10) })
  ask.mockResolvedValue('```json\n["一","二","三","四","五","六","七","八"]\n```')
  expect(await searchSuggestionService.generateSuggestions({ ...nobody, bodyType: 'yinxu' })).toHaveLength(6)
  expect(ask.mock.lastCall?.[0]).toContain('体质：阴虚质\n- 当前时间：10点0分')
})

test('caches the suggestions for four hours', async () => {
  vi.useFakeTimers({ now: new Date(2024, 2, 1, 10) })
  ask.mockResolvedValue('["一","二","三"]')
  await searchSuggestionService.generateSuggestions(nobody)
  vi.setSystemTime(new Date(2024, 2, 1, 14))
  await searchSuggestionService.generateSuggestions(nobody)
  expect(ask).toHaveBeenCalledTimes(1)
  vi.setSystemTime(new Date(2024, 2, 1, 14, 0, 1))
  await searchSuggestionService.generateSuggestions(nobody)
  expect(ask).toHaveBeenCalledTimes(2)
})

test('ignores a sentence before the JSON list of suggestions', async () => {
  ask.mockResolvedValue('为你准备了这些问题：\n[\n  "今天喝什么茶好",\n  "睡前做什么放松",\n  "周末去哪里走走"\n]')
  expect(await searchSuggestionService.generateSuggestions(nobody)).toEqual([
    '今天喝什么茶好',
    '睡前做什么放松',
    '周末去哪里走走',
  ])
})

test('accepts numbered lines as suggestions', async () => {
  ask.mockResolvedValueOnce('好的\n1. 今天喝什么茶好\n2、睡前做什么放松\n3. 周末去哪里走走')
  expect(await searchSuggestionService.generateSuggestions(nobody)).toEqual([
    '今天喝什么茶好',
    '睡前做什么放松',
    '周末去哪里走走',
  ])
})

test('returns fixed suggestions if the AI wrote too few, and does not cache them', async () => {
  ask.mockResolvedValueOnce('好的，我来想一想')
  const fixed = await searchSuggestionService.generateSuggestions({ ...nobody, zodiac: '白羊座' })
  expect(fixed).toHaveLength(6)
  expect(fixed[0]).toBe('今日运势（白羊座）')
  expect(storedKeys()).toEqual([])
})

test('the digest contains the newest records of a list, wherever the list has them', () => {
  const records = ['一', '二', '三', '四', '五', '六', '七']
  void writeText('solvane_sleep_records', JSON.stringify(records))
  void writeText('solvane_todo_list', JSON.stringify(records))
  const { storage } = buildSearchDataDigest(nobody)
  // The newest night is the last record, the newest to-do the first.
  expect(storage.solvane_sleep_records).toMatchObject({ sample: ['七', '六', '五', '四', '三', '二'] })
  expect(storage.solvane_todo_list).toMatchObject({ sample: ['一', '二', '三', '四', '五', '六'] })
})

test('the digest names the constitution', () => {
  const { profile } = buildSearchDataDigest({ ...nobody, bodyType: 'qixu' })
  expect(profile.bodyType).toBe('qixu (气虚质)')
  expect(profile).not.toHaveProperty('secondaryBodyType')
})

test('the digest omits a second constitution without points, unless the user chose it', () => {
  saveConstitutionTest({ pinghe: 10, qixu: 0 })
  // The profile has it as `secondaryBodyType`, the stored test result as `secondaryType`.
  const findSecondaryTypes = () =>
    JSON.stringify(buildSearchDataDigest(withoutSamplePerson(getProfile()))).match(/"secondary\w*":"qixu/g)
  expect(findSecondaryTypes()).toBeNull()
  changeConstitutionType('pinghe', 'qixu')
  expect(findSecondaryTypes()).toHaveLength(2)
})

test('the digest contains the local time', () => {
  expect(buildSearchDataDigest(nobody, new Date('2026-12-22T23:00:00Z')).now).toBe('2026-12-23T07:00:00+08:00')
})

test('the digest contains stored values, but no invalid ones', () => {
  void writeText('financeMonthlyIncome', '9000')
  void writeText('solvane_goals_v1', 'no json')
  expect(buildSearchDataDigest(nobody).storage).toEqual({ financeMonthlyIncome: 9000 })
})

test('the digest contains the known facts of the user, but none of the sample person', () => {
  const born = { ...DEFAULT_USER_PROFILE, birthday: '1992-05-01', zodiac: '金牛座', age: 0 }
  const { profile } = buildSearchDataDigest(withoutSamplePerson(born))
  expect(profile.zodiac).toBe('金牛座')
  // An age of 0 means unknown.
  expect(profile).not.toHaveProperty('age')
  expect(buildSearchDataDigest(nobody).profile).not.toHaveProperty('zodiac')
})
