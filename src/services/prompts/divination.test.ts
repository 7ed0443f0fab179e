import { expect, test, vi } from 'vitest'
import { aiService } from '../ai/aiService'
import { withoutSamplePerson } from '../profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { buildAnswerBookPrompt, buildEmotionCoachPrompt } from './answerBook'
import { buildCrystalDiaryPrompt } from './crystals'
import { generateCupDivinationReading } from './cupDivination'
import { buildFortuneStickPrompt } from './fortuneStick'
import { generateHexagramReading } from './hexagram'
import { generateMayaEnergyReading } from './maya'
import { buildQimenPrompt } from './qimen'
import { generateSevenGovernorsChart } from './sevenGovernors'
import { generateTarotReading } from './tarot'

const ask = vi.spyOn(aiService, 'generateContent').mockResolvedValue('吉')
vi.spyOn(console, 'error').mockImplementation(() => {})
const lastPrompt = () => ask.mock.lastCall![0]

test('the hexagram prompt mentions the changed hexagram or, without moving lines, the nuclear one', async () => {
  await generateHexagramReading('换工作', '地水师', '地泽临', ['初爻动'], true)
  expect(lastPrompt()).toContain('变卦：地泽临\n动爻：初爻动')
  expect(lastPrompt()).not.toContain('互卦')
  await generateHexagramReading('换工作', '地水师', null, [], false)
  expect(lastPrompt()).toContain('无变卦（静卦）\n动爻：无')
  expect(lastPrompt()).toContain('互卦')
})

test('the hexagram prompt replaces a blank question', async () => {
  await generateHexagramReading(' ', '地水师', null, [], false)
  expect(lastPrompt()).toContain('所问之事：心中默问\n得卦：地水师\n')
})

/** Part of `EMERGENCY_INSTRUCTIONS`. */
const HOTLINE = '12356'

test('prompts with text that the user typed contain emergency numbers', async () => {
  const person = withoutSamplePerson(DEFAULT_USER_PROFILE)
  const day = { nickname: '', dominantElement: '木', sheng: '火', ke: '土' } as const
  const mood = { valence: 0, arousal: 0, stress: 0, control: 0, bodyTension: 0, triggerText: '', needText: '' }
  const page = { date: '', crystalId: '', beforeEmotion: '', afterEmotion: '', note: '' }
  ask.mockClear()
  await generateTarotReading({ person, spread: { name: '', description: '' }, question: '', cards: [], context: '' })
  await generateHexagramReading('', '', null, [], false)
  await generateMayaEnergyReading('', '')
  await generateCupDivinationReading({ nickname: '', question: '', result: '', cups: [] })
  const prompts = [
    ...ask.mock.calls.map(([prompt]) => prompt),
    buildAnswerBookPrompt({ ...day, question: '', answer: '', elementDescription: '' }),
    buildEmotionCoachPrompt({ ...day, ...mood }),
    buildQimenPrompt({ question: '', focus: '', datetimeLocal: '' }),
    buildCrystalDiaryPrompt(page),
  ]
  for (const prompt of prompts) expect(prompt).toContain(HOTLINE)
})

test('the cup prompt names the face of each cup', async () => {
  // Any value but 0 and 1 means that the cup stands on its edge.
  await generateCupDivinationReading({ nickname: '', question: '', result: '立杯', cups: [0, 1, 2] })
  expect(lastPrompt()).toContain('平（阳）、凸（阴）、立（立杯/罕见）')
})

test('the sign prompt contains the current pillars, and the zodiac animal of their year', () => {
  const sign = { 卦: '泰', name: '春风', msg: '万物生', focus: '事业/健康' }
  expect(buildFortuneStickPrompt(sign, new Date(2024, 1, 10, 12, 0))).toContain('甲辰 丙寅 甲辰 庚午\n生肖：龙')
  // The year of the pillars begins on 4 February, the lunar one only on the 17th.
  expect(buildFortuneStickPrompt(sign, new Date(2026, 1, 10, 12, 0))).toMatch(/丙午 .*\n生肖：马/)
})

test('accepts a seven-governors chart with missing or invalid fields, but not without a life palace', async () => {
  const nameless = { palace: '子' }
  const stars = [{ name: '太阳', palace: '酉', mansionDegree: '十二' }, nameless]
  ask.mockResolvedValueOnce(`\`\`\`json${JSON.stringify({ chart: { mingGong: '子', stars }, analysis: {} })}\`\`\``)
  expect(await generateSevenGovernorsChart(DEFAULT_USER_PROFILE)).toMatchObject({
    chart: { mingGong: '子', shensha: [], palaces: [], stars: [{ name: '太阳', palace: '酉', lunarMansion: '' }] },
    analysis: { wealth: '', advice: [] },
  })
  ask.mockResolvedValueOnce('{"chart":{},"analysis":{"summary":"平稳"}}')
  expect(await generateSevenGovernorsChart(DEFAULT_USER_PROFILE)).toBeNull()
})

test('without a time and longitude of birth, the seven-governors prompt assumes noon at the residence', async () => {
  const profile = {
    ...DEFAULT_USER_PROFILE,
    birthday: '1992-08-01',
    birthTime: '',
    // Outdated: it belongs to an earlier birth time.
    solarTime: '21:27',
    birthPlace: { city: '乌鲁木齐' },
    residencePlace: { city: '成都', longitude: 104.07 },
  }
  await generateSevenGovernorsChart(profile)
  expect(lastPrompt()).toContain('出生时间（钟表时）：未提供，按 12:00 计\n真太阳时：1992-08-01 10:50\n')
  expect(lastPrompt()).toContain('出生经度：未提供，按 104.07 计\n')
})
