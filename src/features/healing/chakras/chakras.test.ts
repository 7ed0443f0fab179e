import { afterEach, expect, test, vi } from 'vitest'
import { type ChakraId, type ChakraStatus, DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { buildChakraGuidancePrompt } from '@/services/prompts/chakras'
import { CHAKRA_SAMPLE_SCORES, CHAKRA_ZERO_SCORES, CHAKRAS, repairChakraOverall } from '@/services/wellness/chakras'
import { calibrateChakraStatus, computeChakraCalibrationWeights, DEFAULT_ANSWERS } from './calibration'
import { countLitSegments, findWeakestChakras, getShownOverallScore, tagChakras } from './chakraOverview'
import { CHAKRA_TEST_QUESTIONS, scoreChakraTest } from './chakraTestQuestions'
import { computeFrequencyBands, type DayFacts, findEnergyLeaks } from './report/dayEnergy'
import { buildWaveAreaPath, stackWaves } from './report/waveAreas'
import { getChakraFlowLabel } from './resonance'

afterEach(() => void vi.restoreAllMocks())

const profile = { ...DEFAULT_USER_PROFILE, chakraStatus: undefined, chakraOverallScore: undefined }
const allAt = (score: number) => Object.fromEntries(CHAKRAS.map(({ id }) => [id, score])) as ChakraStatus

test('the quick test blocks the chakras that the answers point to, and leaves the others nearly balanced', () => {
  const answers = { moodId: 'calm', bodyId: 'insomnia', goalId: 'calmness' }
  expect(computeChakraCalibrationWeights(answers)).toEqual({ ...CHAKRA_ZERO_SCORES, crown: 11, heart: 2, thirdEye: 1 })
  const random = vi.spyOn(Math, 'random').mockReturnValue(0)
  expect(calibrateChakraStatus(answers)).toEqual({ ...allAt(-5), crown: -71, heart: -17, thirdEye: -11 })
  random.mockReturnValue(0.9999)
  expect(calibrateChakraStatus(answers)).toEqual({ ...allAt(14), crown: -62, heart: -8, thirdEye: -2 })
  expect(calibrateChakraStatus(DEFAULT_ANSWERS)).toMatchObject({ root: -44, heart: -20, throat: -2, solar: 14 })
})

test('labels each bar by its score, and the weakest chakra as 今日修复', () => {
  const tags = (scores: ChakraStatus) =>
    Object.fromEntries(tagChakras(scores).map(({ chakra, tag }) => [chakra.id, tag])) as Record<ChakraId, string>
  expect(tags(CHAKRA_SAMPLE_SCORES)).toMatchObject({ thirdEye: '今日修复', solar: '良好', root: '稳定' })
  expect(tags(allAt(80))).toMatchObject({ root: '今日修复', crown: '强' })
  expect(tags({ ...allAt(-41), root: -90, heart: -40 })).toMatchObject({ heart: '波动', crown: '需关注' })
})

test('finds the three weakest chakras, lowest score first', () => {
  expect(findWeakestChakras(CHAKRA_SAMPLE_SCORES).map(({ id }) => id)).toEqual(['thirdEye', 'root', 'throat'])
})

test('lights up to 15 segments of a bar, even for a score above 100', () => {
  expect([-100, 0, 28, 44, 120].map(countLitSegments)).toEqual([0, 8, 10, 11, 15])
})

test.each([
  [-70, '明显阻塞'],
  [-40, '中度阻塞'],
  [-20, '轻微阻塞'],
  [-19, '稳定流动'],
  [39, '稳定流动'],
  [40, '轻微亢奋'],
  [70, '明显亢奋'],
])('describes the flow at a score of %i as %s', (score, label) => expect(getChakraFlowLabel(score)).toBe(label))

test.each([
  ['no', undefined],
  ['empty', {} as ChakraStatus],
])('with %s chakra scores, shows the overall sample score without storing it', (_, chakraStatus) => {
  const untested = { ...profile, chakraStatus }
  expect(getShownOverallScore(untested)).toBe(68)
  expect(repairChakraOverall(untested)).toBe(untested)
})

test('corrects a stored overall score only if it differs by more than 1 from the computed one', () => {
  // The computed overall score is 61.
  const measured = { ...profile, chakraStatus: allAt(22), chakraLastUpdated: '2026-01-05T00:00:00.000Z' }
  const close = { ...measured, chakraOverallScore: 60 }
  expect(repairChakraOverall(close)).toBe(close)
  expect(repairChakraOverall({ ...measured, chakraOverallScore: 59 })).toEqual({ ...measured, chakraOverallScore: 61 })
})

test('scores each chakra by its two statements', () => {
  for (const { id } of CHAKRAS) {
    expect(CHAKRA_TEST_QUESTIONS.filter(({ chakraId }) => chakraId === id)).toHaveLength(2)
  }
  const scores = scoreChakraTest({ 1: 2, 2: 1, 3: 2, 4: -2, 5: -1, 6: -2, 13: 2, 14: 2 })
  expect(scores).toEqual({ ...CHAKRA_ZERO_SCORES, root: 75, solar: -75, crown: 100 })
})

/** A day whose energies are neither low nor high, unless `energy` has other values. */
const day = (facts: Partial<DayFacts>): DayFacts => ({
  ...facts,
  energy: { mental: 70, emotional: 70, spiritual: 60, ...facts.energy },
})

test('computes the frequency bands of a day from mood, sleep and energy', () => {
  const shares = (facts: DayFacts) => computeFrequencyBands(facts).map(({ pct }) => Math.round(pct))
  expect(shares(day({}))).toEqual([22, 22, 28, 28])
  const energy = { mental: 50, emotional: 50, spiritual: 80 }
  expect(shares(day({ moodType: 'tired', sleepHours: 5, energy }))).toEqual([49, 27, 15, 9])
})

test('finds the energy leaks of a day, and ignores missing values and a day with enough steps so far', () => {
  const leaks = (facts: DayFacts) => findEnergyLeaks(facts).map(({ title, impactPct }) => [title, impactPct])
  const calm = [['今日能量很稳', undefined]]
  expect(leaks(day({}))).toEqual(calm)
  expect(leaks(day({ stepsToday: 12 }))).toEqual(calm)
  expect(leaks(day({ stepsYesterday: 3000, stepsToday: 4000 }))).toEqual(calm)
  const energy = { mental: 38, emotional: 70, spiritual: 60 }
  expect(leaks(day({ sleepHours: 6, stepsYesterday: 3000, moodType: 'anxious', energy }))).toEqual([
    ['睡眠不足', 14],
    ['久坐/缺运动', 11],
    ['焦虑循环', 12],
    ['过度刷屏/信息噪音', 8],
  ])
})

test('stacks equal bands at equal distances, each below a sine wave', () => {
  expect(stackWaves([25, 25, 25, 25]).map(({ baseline }) => baseline)).toEqual([103.5, 72, 40.5, 9])
  const path = buildWaveAreaPath(320, 130, 100, 6, 0)
  expect(path).toMatch(/^M 0 130 L 0 100\.00 L 17\.78 102\.05 L 35\.56 103\.86 /)
  expect(path).toMatch(/ L 302\.22 97\.95 L 320\.00 100\.00 L 320 130 Z$/)
})

test('the AI prompt marks sample scores', () => {
  expect(buildChakraGuidancePrompt(profile)).toContain('示例数据')
  const measured = buildChakraGuidancePrompt({ chakraStatus: allAt(-20) })
  expect(measured).toContain('[{"name":"海底轮","score":-20},')
  expect(measured).not.toContain('示例数据')
})
