import { beforeEach, expect, test, vi } from 'vitest'
import { aiService } from '../ai/aiService'
import { withoutSamplePerson } from '../profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { isStandIn } from './answers'
import { analyzeMercuryRetrograde } from './astrology'
import { generateHumanDesignReading, HUMAN_DESIGN_AUTHORITY_NOTES, HUMAN_DESIGN_TYPE_NOTES } from './humanDesign'
import { generateNumerologyReading } from './numerology'
import { generateZiweiPalaceReading, ZIWEI_PALACE_THEMES } from './ziweiPalaces'

const ask = vi.spyOn(aiService, 'generateContent')
vi.spyOn(console, 'error').mockImplementation(() => {})
const person = withoutSamplePerson(DEFAULT_USER_PROFILE)
const sentPrompt = () => String(ask.mock.lastCall?.[0])

beforeEach(() => void ask.mockResolvedValue(''))

test.each([
  ['投影者 (Projector)', '投射者', '脾脏权威 (Spleen)', '直觉权威'],
  ['显示生产者 (Manifesting Generator)', '显示生产者', '情绪权威 (Emotional)', '情绪权威'],
])('the human-design prompt explains %s as %s, and %s as %s', async (type, typeName, authority, authorityName) => {
  const hdData = { type, strategy: '', authority, definition: '', role: '', cross: '' }
  await generateHumanDesignReading({ profile: person, hdData })
  expect(sentPrompt()).toContain(`${type}（${HUMAN_DESIGN_TYPE_NOTES[typeName]}）`)
  expect(sentPrompt()).toContain(`${authority}（${HUMAN_DESIGN_AUTHORITY_NOTES[authorityName]}）`)
})

test('the numerology prompt describes each line of the birth-digit grid', async () => {
  const input = { nickname: '', lifeNumber: 2, talentNumbers: [19, 1, 9], gridNumbers: [1, 9] }
  await generateNumerologyReading({ ...input, lines: ['工作模范线', '人际连接线'] })
  expect(sentPrompt()).toContain('能量连线：工作模范线(组织线：擅长规划与执行)、人际连接线(灵性线：直觉与洞察力)\n')
  await generateNumerologyReading({ ...input, lines: [] })
  expect(sentPrompt()).toContain('能量连线：尚未形成明显连线\n')
})

const createPalace = (name: string, score: number) => ({
  name,
  score,
  strength: '强',
  ganzhi: '寅',
  element: '金',
  description: '',
})
const palaceInput = {
  ...person,
  mingGongGanzhi: '寅',
  overallStrength: '先强后稳',
  strongestPalace: createPalace('部属宫', 88),
  weakestPalace: createPalace('命宫', 41),
  palaces: [createPalace('夫妻宫', 60), createPalace('命宫', 41), createPalace('财帛宫', 75)],
}

test('the palace prompt describes the strongest palace, and lists the key palaces in a fixed order', async () => {
  await generateZiweiPalaceReading(palaceInput)
  expect(sentPrompt()).toContain(`部属宫（强 88） - ${ZIWEI_PALACE_THEMES.部属宫}`)
  expect(sentPrompt()).toContain('【重点宫位】\n财帛宫：强 75（寅，金）\n夫妻宫：强 60（寅，金）\n\n')
})

test('an empty answer gives a stand-in for the palace reading', async () => {
  expect(isStandIn(await generateZiweiPalaceReading(palaceInput))).toBe(true)
})

test.each([
  ['当前没有水逆。', { isActive: false }],
  ['{"isActive": true, "impacts": "沟通受阻", "impactLevel": "2"}', { isActive: true, impacts: [], impactLevel: 2 }],
  ['{"summary": "放慢脚步"}', { isActive: false }],
])('parses the Mercury report in %j', async (answer, report) => {
  ask.mockResolvedValueOnce(answer)
  expect(await analyzeMercuryRetrograde('2026年3月1日')).toEqual(report)
})
