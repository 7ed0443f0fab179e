import { expect, test } from 'vitest'
import { ANSWER_BOOK_ANSWERS, drawAnswer } from './answers'
import { buildLocalEmotionEnergyReading, createDefaultEmotionInput, validateEmotionEnergyResult } from './emotionEnergy'
import { formatColorReading } from './moodColors'

test('each element has ten short answers, all of them different', () => {
  const lists = Object.values(ANSWER_BOOK_ANSWERS)
  expect(lists.map((list) => list.length)).toEqual([10, 10, 10, 10, 10])
  const answers = lists.flat()
  expect(new Set(answers).size).toBe(50)
  expect(answers.filter(({ length }) => length < 8 || length > 17)).toEqual([])
})

const NOON = '2026-12-19T12:00'
const MORNING = '2026-12-20T07:00'

test.each([
  ['', NOON, NOON, '火', 4],
  [' 问题 ', NOON, NOON, '火', 2],
  // Before 8:00 in China, the UTC date in the seed is still that of the previous day.
  ['', MORNING, MORNING, '土', 0],
  ['', MORNING, '2026-12-20T23:00', '土', 0],
  // The page has stayed open overnight.
  ['', NOON, MORNING, '土', 0],
] as const)('question “%s”, page opened %s, asked %s: answer %s %i', (question, openedAt, now, element, index) =>
  expect(drawAnswer(question, new Date(openedAt), new Date(now))).toMatchObject({
    dominantElement: element,
    answer: ANSWER_BOOK_ANSWERS[element][index],
  }),
)

test('starts a new line at each label of a colour reading', () => {
  const text = '雨中起舞\r\n\r\n今日色：碧色  对应脉轮：心轮 \n\n 颜色属性：中性色调\n\n\n\n今日解读：\n\n\n\n慢慢来 '
  expect(formatColorReading(text)).toBe(
    '雨中起舞\n今日色：碧色\n对应脉轮：心轮\n颜色属性：中性色调\n今日解读：\n\n慢慢来',
  )
})

test.each([
  [{}, '高能量低愉悦', '愤怒', ['压力可控', '掌控感在线', '身体较放松', '低愉悦']],
  [{ valence: 60, arousal: 55 }, '高能量高愉悦', '兴奋', ['积极感受']],
  [{ valence: 60, arousal: 54 }, '低能量高愉悦', '平静', []],
  [{ valence: 59, arousal: 55 }, '高能量低愉悦', '愤怒', []],
  [{ valence: 55, arousal: 40, control: 44 }, '低能量低愉悦', '悲伤', ['掌控感不足', '积极感受']],
  [{ valence: 30, arousal: 40, control: 45 }, '低能量低愉悦', '失落', ['掌控感在线']],
  [{ valence: 30, arousal: 70, stress: 66 }, '高能量低愉悦', '焦虑', ['压力偏高']],
  [{ valence: 30, arousal: 70, stress: 62, bodyTension: 61 }, '高能量低愉悦', '愤怒', ['压力偏高', '身体紧绷']],
])('interprets %j as %s, %s', (change, energyState, coreEmotion, tags) =>
  expect(buildLocalEmotionEnergyReading({ ...createDefaultEmotionInput(), ...change })).toMatchObject({
    energyState,
    coreEmotion,
    tags: expect.arrayContaining(tags),
  }),
)

test('rejects an AI answer without a valid energy state; otherwise drops invalid values and all but six tags', () => {
  const answer = { energyState: '低能量高愉悦', tags: ['静', '', 2, '松', '暖', '慢', '稳', '轻'], suggestions: '走走' }
  expect(validateEmotionEnergyResult(`\`\`\`json\n${JSON.stringify(answer)}\n\`\`\``)).toEqual({
    coreEmotion: '复杂',
    energyState: '低能量高愉悦',
    tags: ['静', '2', '松', '暖', '慢', '稳'],
    summary: '',
    suggestions: [],
    microAction: '',
    riskNote: '',
  })
  expect(validateEmotionEnergyResult(JSON.stringify({ ...answer, energyState: '低能量 高愉悦' }))).toBeNull()
})
