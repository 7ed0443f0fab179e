import { expect, test } from 'vitest'
import { CORE_ACTION_TASKS } from './actionTasks'
import { AGE_STAGE_HEALTH_PLANS, getAgeStagePlan } from './ageStagePlans'
import { CHAKRA_DETAILS } from './chakraDetails'
import {
  CHAKRAS,
  computeChakraOverallScore,
  DEFAULT_CHAKRA_OVERALL_SCORE,
  getChakraOverallLabel,
  getChakraState,
  resolveChakraScores,
} from './chakras'
import { CONSTITUTION_QUESTIONS } from './constitutionQuestions'
import { getConstitutionName } from './constitutions'
import { CONSTITUTION_TYPES } from './constitutionTypes'
import { EMOTION_BODY_IMPACTS } from './emotionImpacts'
import { findMeridianHour, MERIDIAN_CLOCK } from './meridianClock'

const details = Object.values(CHAKRA_DETAILS)
const emotionLines = EMOTION_BODY_IMPACTS.flatMap(({ modernMedicine, signals }) => [modernMedicine, signals])
const organs = EMOTION_BODY_IMPACTS.flatMap(({ impactedOrgans }) => impactedOrgans)
const stageActions = AGE_STAGE_HEALTH_PLANS.flatMap(({ actions }) => actions)

// Screens show the texts of a table side by side or in turn, so they have similar lengths.
test.each<[name: string, texts: readonly string[], count: number, form: RegExp]>([
  ['meridian descriptions', MERIDIAN_CLOCK.map((hour) => hour.description), 12, /^(?=.{15,20}$).{1,3}经当令，.*[^。]$/],
  ['meridian suggestions', MERIDIAN_CLOCK.map((hour) => hour.suggestion), 12, /^.{9,19}[^。]$/],
  ['meridian health tips', MERIDIAN_CLOCK.map((hour) => hour.healthTip), 12, /^(?=.{20,25}$)[^；。]+；?[^；。]+$/],
  ['constitution descriptions', CONSTITUTION_TYPES.map((type) => type.desc), 9, /^.{10,20}$/],
  ['constitution signs', CONSTITUTION_TYPES.map((type) => type.symptoms), 9, /^.{25,60}$/],
  ['constitution regimens', CONSTITUTION_TYPES.map((type) => type.regimen), 9, /^[^，]{7,8}，[^，]{7,8}$/],
  ['questionnaire signs', CONSTITUTION_QUESTIONS.map((question) => question.text), 45, /^.{6,16}$/],
  ['chakra practices', CHAKRAS.flatMap((chakra) => chakra.tuning), 21, /^.{1,18}[^。]$/],
  ['chakra guides', details.flatMap(({ balanceGuide }) => Object.values(balanceGuide)), 21, /^.{19,29}[。？]$/],
  ['emotion lines', emotionLines, 14, /^([^、]+、)+[^、]+$/],
  ['organ summaries', organs.map((organ) => organ.summary), 14, /^[^。]+。$/],
  ['organ signals', organs.flatMap((organ) => organ.signals), 47, /[^。]$/],
  ['organ care tips', organs.flatMap((organ) => organ.care), 43, /[^。]$/],
  ['stage actions', stageActions.map((action) => action.desc), 25, /[^。]$/],
])('%s are unique and have the required length and form', (_name, texts, count, form) => {
  expect(new Set(texts).size).toBe(count)
  expect(texts.filter((text) => !form.test(text))).toEqual([])
})

test('advice on chest pain sends users to a doctor even if the pain passes', () => {
  const advice = [
    ...stageActions.map(({ desc }) => desc),
    ...CORE_ACTION_TASKS.map(({ detail }) => detail),
    ...organs.flatMap(({ care }) => care),
  ].filter((text) => /胸.*不缓解/.test(text))
  expect(advice).toHaveLength(3)
  expect(advice.filter((text) => !/就医|看医生/.test(text))).toEqual([])
})

test('finds the double-hour of a clock hour', () => {
  const hours = [23, 0, 1, 2, 11, 22, 24, -1].map((hour) => findMeridianHour(hour)?.shichen)
  expect(hours).toEqual(['子时', '子时', '丑时', '丑时', '午时', '亥时', undefined, undefined])
})

test('returns the name of a constitution for its id or name', () => {
  const stored = [' yinxu ', '气虚质', 'unknown', '', undefined]
  expect(stored.map(getConstitutionName)).toEqual(['阴虚质', '气虚质', 'unknown', '', ''])
})

test('a chakra is balanced between -29 and 39', () => {
  expect([-30, -29, 39, 40].map(getChakraState)).toEqual(['underactive', 'balanced', 'balanced', 'overactive'])
})

test('the overall chakra score is the mean of all seven, and balanced between 45 and 79', () => {
  expect(computeChakraOverallScore({ crown: 70 })).toBe(55)
  expect([44, 45, 79, 80].map(getChakraOverallLabel)).toEqual(['能量偏低', '整体平衡', '整体平衡', '能量偏亢'])
})

test('the default overall chakra score equals that of the sample scores', () => {
  expect(computeChakraOverallScore(resolveChakraScores({}))).toBe(DEFAULT_CHAKRA_OVERALL_SCORE)
})

test('finds the plan for an age', () => {
  const titles = [5, 19, 29.5, 30, 34, 35, 40, 44.9, 45, 121, undefined].map((age) => getAgeStagePlan(age).title)
  const [first, second, third, fourth, last] = AGE_STAGE_HEALTH_PLANS.map(({ title }) => title)
  expect(titles).toEqual([first, first, first, second, second, third, fourth, fourth, last, last, last])
})
