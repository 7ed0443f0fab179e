import { afterEach, expect, test, vi } from 'vitest'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { buildDailyGuidancePrompt } from '@/services/prompts/dailyGuidance'
import { CHAKRA_ZERO_SCORES } from '@/services/wellness/chakras'
import { HOUR_MS } from '@/utils/days'
import {
  buildGuidanceProfileHash,
  getBreathWord,
  getWrittenTimeIfExpired,
  readGuidance,
  saveGuidance,
} from './dailyWord'
import { wrapText } from './fortuneWallpaper'
import { splitFortuneReading } from './goodLuckSigns'

afterEach(() => void vi.useRealTimers())

test.each([
  ['2026-03-15T10:00', '春上午生'],
  ['2026-12-02T23:30', '冬深夜寂'],
  ['2026-02-28T04:59', '冬深夜寂'],
  ['2026-06-01T05:00', '夏清晨清'],
  ['2026-09-30T12:00', '秋午后稳'],
  ['2026-08-31T19:59', '夏傍晚凉'],
  ['2026-05-31T22:59', '春夜深息'],
])('picks season, time of day and word at %s: %s', (moment, words) => {
  expect(Object.values(getBreathWord(new Date(moment))).join('')).toBe(words)
})

test('caches the sentence for six hours, even past midnight, but only for the same chakra scores', () => {
  vi.useFakeTimers({ now: new Date(2026, 2, 1, 22) })
  const person = withoutSamplePerson(DEFAULT_USER_PROFILE)
  const hash = buildGuidanceProfileHash(person)
  // Contains neither the birthday nor the scores of the sample person.
  expect(hash).toBe('_{}')
  saveGuidance(hash, '慢慢来。')
  const writtenAt = Date.now()
  vi.advanceTimersByTime(6 * HOUR_MS)
  expect(readGuidance(hash)).toBe('慢慢来。')
  expect(readGuidance(buildGuidanceProfileHash({ ...person, chakraStatus: CHAKRA_ZERO_SCORES }))).toBeUndefined()
  expect(getWrittenTimeIfExpired(hash, new Date())).toBeUndefined()
  vi.advanceTimersByTime(1)
  expect(readGuidance(hash)).toBeUndefined()
  expect(getWrittenTimeIfExpired(hash, new Date())).toBe(writtenAt)
})

test('leaves unknown biorhythms and chakra scores out of the prompt', () => {
  expect(buildDailyGuidancePrompt({ rhythms: [] })).toMatch(/每日指引。\n脉轮能量状态：\n要求：/)
  const known = buildDailyGuidancePrompt({ rhythms: [{ label: '体力', score: -8 }], chakraStatus: { heart: 20 } })
  expect(known).toContain('身心节律数据：\n- 体力: -8%\n脉轮能量状态：\n- heart: 20\n')
})

test.each([
  ['今日主旨：\n1. 保持专注', ['今日主旨|保持专注']],
  ['开场白\n**需要注意**：少说多听\n二、早睡\n\n# 今日主旨\n稳', ['今日主旨|稳', '需要注意|少说多听\n早睡']],
  ['3.【可执行建议】\n10分钟静坐\n1.5小时散步\n2)喝水', ['可执行建议|10分钟静坐\n1.5小时散步\n喝水']],
  ['今日主旨\n需要注意保暖\n一心一意', ['今日主旨|需要注意保暖\n一心一意']],
  ['静水流深。\n不急。', ['签文解读|静水流深。\n不急。']],
  ['', []],
])('splits the reading %j into sections', (text, parts) => {
  expect(splitFortuneReading(text).map(({ title, content }) => `${title}|${content}`)).toEqual(parts)
})

test('breaks a line before the character that does not fit', () => {
  expect(wrapText('春风化雨润物', (line) => line.length <= 4)).toEqual(['春风化雨', '润物'])
})
