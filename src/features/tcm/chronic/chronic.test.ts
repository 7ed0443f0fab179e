import { expect, test } from 'vitest'
import { findDiseases } from './chronicDiseases'
import { getChronicLifeStage } from './chronicLifeStages'

test.each([
  [30, '青年期 (30岁以下)'],
  [31, '中坚期 (30-50岁)'],
  [50, '中坚期 (30-50岁)'],
  [51, '长青期 (50岁以上)'],
  [151, '长青期 (50岁以上)'],
  // Users of unknown age see the stage in the middle.
  [0, '中坚期 (30-50岁)'],
  [Number.NaN, '中坚期 (30-50岁)'],
])('the stage at the age of %d is %s', (age, title) => {
  expect(getChronicLifeStage(age).title).toBe(title)
})

test.each([
  ['copd', '', ['慢性阻塞性肺病(COPD)']],
  ['', '代谢性疾病', ['2型糖尿病', '高血脂症', '痛风']],
  ['利尿剂', '代谢性疾病', ['痛风']],
  ['利尿剂', '心血管疾病', []],
])('searching for "%s" in the type "%s" finds %j', (text, type, names) => {
  expect(findDiseases({ text, type }).map(({ name }) => name)).toEqual(names)
})
