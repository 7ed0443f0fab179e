import { expect, test, vi } from 'vitest'
import { findTotems, TOTEM_ANIMALS, TOTEM_CRYSTALS, TOTEM_PLANTS, TOTEM_SYMBOLS } from '@/services/catalogue/totems'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import { DEFAULT_TOTEM_RESULT } from '@/services/profile/testResults'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { buildTotemReportPrompt } from '@/services/prompts/totem'
import { pickTotemDailyTask, pickTotemGuardSentence, totemDayKey } from './guardianDay'
import { scoreTotemTest } from './scoring'
import { TOTEM_QUESTIONS } from './totemQuestions'

vi.useFakeTimers({ now: new Date('2026-01-05T08:00:00Z') })

/** The ids of the chosen options, one letter per question. A dash stands for an unanswered question. */
const toAnswers = (options: string) => Object.fromEntries([...options].map((option, index) => [index + 1, option]))

test.each([
  ['aaaaaaaaaa', 'eagle', 'lotus', [83, 89, 89], ['lapis', 'clearQuartz'], 'hexagram'],
  ['bbbbbbbbbb', 'wolf', 'cedar', [67, 67, 67], ['blackTourmaline', 'amethyst'], 'seedOfLife'],
  ['cccccccccc', 'dolphin', 'rose', [67, 78, 67], ['roseQuartz', 'blackTourmaline'], 'spiral'],
  ['dddddddddd', 'fox', 'sage', [67, 67, 67], ['lapis'], 'seedOfLife'],
  ['aabaadcbbb', 'wolf', 'lotus', [75, 89, 67], ['amethyst', 'clearQuartz'], 'seedOfLife'],
  ['-cb-c-c---', 'bear', 'bamboo', [17, 44, 22], ['clearQuartz'], 'triskelion'],
  ['', 'eagle', 'lotus', [0, 0, 0], ['lapis', 'clearQuartz'], 'hexagram'],
])('for the answers %j, finds %s and %s', (options, animalId, plantId, scores, recommendedCrystals, symbolId) => {
  const [traits, emotions, expectations] = scores
  const dimensionScores = { traits, emotions, expectations }
  expect(scoreTotemTest(toAnswers(options))).toEqual({
    version: 1,
    animalId,
    plantId,
    dimensionScores,
    recommendedCrystals,
    symbolId,
    answers: toAnswers(options),
    lastUpdated: '2026-01-05T08:00:00.000Z',
  })
})

test.each([
  [
    '2026-01-05',
    '2026-1-5',
    ['边界清理', '净化练习', '最小练习'],
    ['今日守护：抬高视野', '今日守护：慢', '今日守护：把注意力'],
  ],
  [
    '2026-12-19',
    '2026-12-19',
    ['净化呼吸', '清明书写', '身体回归'],
    ['今日守护：先看清', '今日守护：把情绪', '今日守护：迈出'],
  ],
])('picks the task and the sentence of %s', (today, dayKey, tasks, sentences) => {
  expect(totemDayKey(today)).toBe(dayKey)
  expect(['cedar', 'lotus', undefined].map((plantId) => pickTotemDailyTask(today, plantId).title)).toEqual(tasks)
  const [eagle, bear, general] = sentences
  const withLotus = (animalId: string) => pickTotemGuardSentence(today, { animalId, plantId: 'lotus' })
  expect(withLotus('eagle')).toMatch(new RegExp(`^${eagle}.* 允许净化与重启。$`))
  expect(withLotus('bear')).toContain(bear)
  expect(pickTotemGuardSentence(today)).toContain(general)
})

test('all totems, crystals, symbols and questions have complete and unique texts', () => {
  const totems = [...TOTEM_ANIMALS, ...TOTEM_PLANTS]
  const texts = [
    ...totems.flatMap(({ traits, shadow, meaning, background }) => [...traits, ...shadow, meaning, background]),
    ...TOTEM_CRYSTALS.flatMap(({ energy, usage, wear }) => [energy, ...usage, ...wear]),
    ...TOTEM_SYMBOLS.flatMap(({ design, principle, scenes, practice }) => [design, principle, ...scenes, ...practice]),
    ...TOTEM_QUESTIONS.flatMap(({ title, options }) => [title, ...options.map(({ text }) => text)]),
  ]
  expect(texts).not.toContain('')
  expect(new Set(texts).size).toBe(texts.length)
  for (const { traits, shadow } of totems) expect([traits.length, shadow.length]).toEqual([4, 3])
  for (const { practice } of TOTEM_SYMBOLS) expect(practice).toHaveLength(4)
})

// A much longer one would look like the right one.
test('no option is more than twice as long as another of its question', () => {
  for (const { options } of TOTEM_QUESTIONS) {
    const lengths = options.map(({ text }) => text.length)
    expect(Math.max(...lengths)).toBeLessThanOrEqual(2 * Math.min(...lengths))
  }
})

test('the prompt contains the result, no data of the sample person, and marks a sample result', () => {
  const result = scoreTotemTest(toAnswers('aaaaaaaaaa'))
  const person = withoutSamplePerson(DEFAULT_USER_PROFILE)
  const prompt = buildTotemReportPrompt(person, result)
  expect(prompt).toContain('参考画像：星座 未知，MBTI 未知')
  expect(prompt).toContain('性格特质 83；情绪卡点 89；核心期待 89')
  expect(prompt).toContain('- 推荐水晶：青金石、白水晶\n- 调频符号：六芒星')
  expect(prompt).not.toContain('示例')
  expect(buildTotemReportPrompt(person, DEFAULT_TOTEM_RESULT)).toContain('示例')
})

test('ignores unknown totems and crystals, even if their id is a property of every object', () => {
  const result = { ...scoreTotemTest({}), animalId: 'constructor', recommendedCrystals: ['?', 'lapis'] }
  expect(findTotems(result)).toMatchObject({ animal: undefined, crystals: [{ id: 'lapis' }] })
})
