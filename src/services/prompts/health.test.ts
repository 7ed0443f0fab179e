import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests } from '@/platform/keyValueStore'
import { aiService } from '../ai/aiService'
import { withoutSamplePerson } from '../profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { generateBodyMetricsReading } from './bodyMetrics'
import { buildConstitutionRegimenPrompt } from './constitutionRegimen'
import { buildDashboardHealthPrompt } from './health'

const ask = vi.spyOn(aiService, 'generateContent')
const nobody = withoutSamplePerson(DEFAULT_USER_PROFILE)
const energy = { physical: 70, mental: 50, emotional: 60 }
const today = { heartRate: 72, sleepHours: 7.5, steps: 9000, moodType: 'happy', period: '', energy }

beforeEach(() => {
  resetStoreForTests()
  vi.useFakeTimers({ now: new Date(2024, 4, 1, 12) })
  vi.spyOn(console, 'error').mockImplementation(() => {})
})
afterEach(() => {
  vi.useRealTimers()
  ask.mockReset()
})

test('missing measurements are neither rated nor the focus of the day', () => {
  const prompt = buildDashboardHealthPrompt({ moodType: '', period: '', energy })
  expect(prompt).toContain('静息心率：未记录\n睡眠时长：未记录\n今日步数：未记录\n')
  expect(prompt).toContain('：能量相对平衡。')
})

test.each([
  [{ sleepHours: 6.5, heartRate: 110 }, ['6.5 小时【睡眠尚可】', '110 bpm【心率偏快】', '睡眠需要改善']],
  [{ sleepHours: 8, heartRate: 54 }, ['8.0 小时【睡眠充足】', '54 bpm【心率偏慢】', '心率偏低，如无不适可观察']],
  [{ sleepHours: 8, heartRate: 57, steps: 2999 }, ['57 bpm【心率良好】', '2999 步【需要活动】', '今日活动量较少']],
])('rates the measurements %j, and chooses the focus', (measures, parts) => {
  const prompt = buildDashboardHealthPrompt({ ...today, ...measures })
  for (const part of parts) expect(prompt).toContain(part)
})

test('the dashboard prompt names the mood and the phase of the cycle', () => {
  const prompt = buildDashboardHealthPrompt({ ...today, moodType: 'tired', period: 'luteal' })
  expect(prompt).toContain('今日心情：疲惫\n生理周期：黄体期\n')
})

test('the body-metrics prompt omits empty measurements, and explains only the others', async () => {
  ask.mockResolvedValue('很好')
  await generateBodyMetricsReading({ heart_rate: '62', waist: '', weight: '70' }, nobody)
  const prompt = ask.mock.lastCall![0]
  expect(prompt).toContain('【身体指标】\nheart_rate: 62\nweight: 70\n\n')
  expect(prompt).toMatch(/【分析框架】\n- 静息心率.*\n\n/)
})

test('the body-metrics prompt describes the user', async () => {
  ask.mockResolvedValue('很好')
  await generateBodyMetricsReading({}, { ...nobody, nickname: '', gender: 'female', age: 30 })
  expect(ask.mock.lastCall![0]).toContain('昵称：朋友\n性别：女\n年龄：30岁')
})

test('the body-metrics reading rejects if the request fails', async () => {
  ask.mockRejectedValueOnce(new Error('offline'))
  await expect(generateBodyMetricsReading({}, nobody)).rejects.toThrow('offline')
})

test.each([
  [44.9, '成年期'],
  [45, '中年期'],
  [90, '老年期'],
])('at the age of %d, the regimen prompt contains %s', (age, stage) => {
  expect(buildConstitutionRegimenPrompt({ ...nobody, age, bodyType: '气虚质', regimen: '' })).toContain(
    `${age}岁（${stage}`,
  )
})

test('only prompts with a critical reading ask the AI to recommend a doctor first', async () => {
  const doctor = '先明确建议就医'
  expect(buildDashboardHealthPrompt({ ...today, heartRate: 170 })).toContain(doctor)
  expect(buildDashboardHealthPrompt(today)).not.toContain(doctor)
  ask.mockResolvedValue('很好')
  await generateBodyMetricsReading({ blood_pressure: '205/128' }, nobody)
  expect(ask.mock.lastCall![0]).toContain(doctor)
  await generateBodyMetricsReading({ blood_pressure: '145/92' }, nobody)
  expect(ask.mock.lastCall![0]).not.toContain(doctor)
})
