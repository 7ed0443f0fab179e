import { afterEach, expect, test, vi } from 'vitest'
import { CRYSTALS, findCrystal } from '@/services/catalogue/crystals'
import type { ChakraStatus, CrystalAffinity } from '@/services/profile/userProfile'
import { parseAffinityPick } from '@/services/prompts/crystals'
import { CHAKRA_ZERO_SCORES } from '@/services/wellness/chakras'
import { pickAffinityCrystalLocally, pickDefaultAffinityCrystal, restoreAffinityPick } from './affinity'
import { crystalLogs, saveCrystalLog } from './crystalDiary'
import {
  classifyEnergyLevel,
  composeCrystalReason,
  computeDailyEnergy,
  pickCrystalAffirmation,
  rankChakraNeeds,
  recommendDailyCrystals,
} from './dailyCrystal'

afterEach(() => void vi.restoreAllMocks())

const DAY = '2025-06-15'
const status = (scores: Partial<ChakraStatus>) => ({ chakraStatus: { ...CHAKRA_ZERO_SCORES, ...scores } })
const withoutScores = { chakraStatus: {} as ChakraStatus }
const UNTESTED_ENERGY = { physical: 41, mental: 42, emotional: 51 }
const uneven = status({ root: -40, solar: 20, heart: -60, thirdEye: 30, crown: 50, sacral: 10 })

test('all crystals have unique names and precautions, three effects, and two or three uses and attributes', () => {
  expect(CRYSTALS).toHaveLength(29)
  for (const field of ['id', 'name', 'precautions'] as const) {
    expect(new Set(CRYSTALS.map((crystal) => crystal[field])).size, field).toBe(29)
  }
  for (const { id, usageScenarios, mainEffects, energyAttributes } of CRYSTALS) {
    expect(mainEffects, id).toHaveLength(3)
    expect([2, 3], id).toContain(usageScenarios.length)
    expect([2, 3], id).toContain(energyAttributes.length)
  }
})

test.each([
  { scores: 'no', profile: {}, energy: UNTESTED_ENERGY, lucky: 'super_seven', score: 89 },
  { scores: 'empty', profile: withoutScores, energy: UNTESTED_ENERGY, lucky: 'super_seven', score: 89 },
  {
    scores: 'uneven',
    profile: uneven,
    energy: { physical: 36, mental: 62, emotional: 31 },
    lucky: 'green_phantom',
    score: 100,
  },
])(
  'computes the energy and the best crystal of a day with $scores chakra scores',
  ({ profile, energy, lucky, score }) => {
    const computed = computeDailyEnergy(profile, DAY)
    expect(computed).toEqual(energy)
    const { crystal, matchScore } = recommendDailyCrystals(profile, computed, DAY).luckyCrystal
    expect([crystal.id, matchScore]).toEqual([lucky, score])
  },
)

test('the energy level is low below 40, and high from 70 on', () => {
  const levelOf = (value: number) => classifyEnergyLevel({ physical: value, mental: value, emotional: value }).level
  expect([39, 40, 69, 70].map(levelOf)).toEqual(['low', 'moderate', 'moderate', 'high'])
})

test('ranks chakras below 30 from the lowest score; without any, the heart and the solar plexus need care', () => {
  const needs = (profile: Parameters<typeof rankChakraNeeds>[0]) =>
    rankChakraNeeds(profile).map((need) => need.chakraId)
  const strong = { root: 30, sacral: 30, solar: 30, heart: 30, throat: 30, thirdEye: 30, crown: 30 }
  expect(needs({})).toEqual(['heart', 'solar'])
  expect(needs(status(strong))).toEqual(['heart', 'solar'])
  expect(needs(status({ ...strong, crown: 29 }))).toEqual(['crown'])
  expect(needs(uneven)).toEqual(['heart', 'root', 'throat', 'sacral', 'solar'])
})

// Without chakra scores, the heart and the solar plexus need care.
test.each([
  { id: 'rose_quartz', energy: 30, beginnings: ['你的心轮需要关注，', '当前能量较低，', '在感情方面，'] },
  { id: 'smoky_quartz', energy: 30, beginnings: ['茶晶的接地能量'] },
  { id: 'moonstone', energy: 80, beginnings: ['月光石能同时作用于顶轮与眉心轮，', '能量充沛时，'] },
  { id: 'tourmaline', energy: 50, beginnings: ['你的整体能量需要综合调和，'] },
  { id: 'obsidian', energy: 50, beginnings: ['黑曜石的能量特质'] },
])('gives only reasons for $id that apply today', ({ id, energy, beginnings }) => {
  const level = classifyEnergyLevel({ physical: energy, mental: energy, emotional: energy })
  const random = vi.spyOn(Math, 'random')
  // Equally spaced random numbers pick each reason that applies, in order.
  for (const [index, beginning] of beginnings.entries()) {
    random.mockReturnValue((index + 0.5) / beginnings.length)
    expect(composeCrystalReason(findCrystal(id)!, rankChakraNeeds({}), level)).toMatch(new RegExp(`^${beginning}`))
  }
})

test('takes the affirmation from the first group that matches the crystal', () => {
  vi.spyOn(Math, 'random').mockReturnValue(0)
  const affirm = (id: string) => pickCrystalAffirmation(findCrystal(id)!)
  expect(affirm('ametrine')).toBe('我值得拥有丰盛的物质生活')
  expect(affirm('moonstone')).toBe('我的内心如平静湖面，清澈安宁')
  expect(affirm('obsidian')).toBe('我接纳此刻的自己，也相信更好的明天')
})

test('before the test, the crystal depends on the date, and on whether the birthday is known', () => {
  expect(pickDefaultAffinityCrystal('1990-01-27', DAY).id).toBe('rhodonite')
  expect(pickDefaultAffinityCrystal('', DAY).id).toBe('obsidian')
  expect(pickDefaultAffinityCrystal('', '2025-06-16').id).toBe('rose_quartz')
})

test('without AI, picks the crystal chosen at first sight, otherwise that of the day', () => {
  const pick = (firstSight?: string) => pickAffinityCrystalLocally({}, '需要勇气', firstSight, DAY)
  expect(pick('moonstone')).toMatchObject({
    crystal: { id: 'moonstone' },
    reason: expect.stringMatching(/^你第一眼选择了月光石/),
  })
  for (const firstSight of [undefined, 'unknown_id']) {
    expect(pick(firstSight).reason).toBe('当前感受「需要勇气」下，超七与今日能量状态匹配度最高。')
  }
})

test('restores a saved crystal with its reason, but ignores an unknown one', () => {
  const saved = { crystalId: 'peridot', feeling: '', aiReason: '因为夏天', recommendedAt: '', source: 'test_ai' }
  expect(restoreAffinityPick(saved as CrystalAffinity)).toMatchObject({
    crystal: { id: 'peridot' },
    reason: '因为夏天',
  })
  expect(restoreAffinityPick({ ...saved, crystalId: 'unknown_id' })).toBeUndefined()
})

/** Its other fields are invalid, and replaced by default texts. */
const JSON_TEXT = '{"crystalId":"garnet","reason":"","ritual":5}'

test.each([
  ['only JSON', JSON_TEXT, 'garnet'],
  ['JSON between other text', `好的：${JSON_TEXT}，祝你安好`, 'garnet'],
  ['fenced JSON between other braces', `{候选}\n\`\`\`JSON\n${JSON_TEXT}\n\`\`\`\n{完}`, 'garnet'],
  ['an unknown crystal', '{"crystalId":"diamond"}', undefined],
  ['no JSON', '石榴石', undefined],
])('finds the crystal in an AI answer, if any: %s', (_, answer, id) => {
  const pick = parseAffinityPick(answer)
  expect(pick?.crystal).toBe(findCrystal(id))
  if (pick) expect(pick.reason).toBe('石榴石与你当前状态同频。')
})

test('saves one entry a day, which keeps its AI guidance when it is edited', async () => {
  const fields = { crystalId: 'garnet', beforeEmotion: '疲惫', afterEmotion: '充能', note: '' }
  await saveCrystalLog('2026-01-05', fields)
  await crystalLogs.change((logs) => logs.map((log) => ({ ...log, aiGuidance: '慢慢来' })))
  await saveCrystalLog('2026-01-04', fields)
  await saveCrystalLog('2026-01-05', { ...fields, note: '晨练以后' })
  expect(crystalLogs.read()).toMatchObject([
    { date: '2026-01-05', note: '晨练以后', aiGuidance: '慢慢来' },
    { date: '2026-01-04', note: '' },
  ])
})
