import { expect, test, vi } from 'vitest'
import { aiService } from '../ai/aiService'
import { withoutSamplePerson } from '../profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { estimateExerciseCalories } from './exercise'

const ask = vi.spyOn(aiService, 'generateContent')
const nobody = withoutSamplePerson(DEFAULT_USER_PROFILE)
const lastPrompt = () => ask.mock.lastCall![0]
vi.spyOn(console, 'error').mockImplementation(() => {})

/** 45 minutes at the default of 350 kcal per hour. */
const DEFAULT_KCAL = 263

test.each([
  ['320', 45, 320],
  ['300-350 千卡', 45, 325],
  ['300千卡至350千卡', 45, 325],
  ['45 分钟约消耗 320.4 kcal', 45, 320],
  ['约 1,200 大卡', 60, 1200],
  ['1，200千卡', 60, 1200],
  ['每小时约600千卡，30分钟约300千卡', 30, 300],
  ['300千卡（600千卡/小时）', 30, 300],
  ['每小时500-600千卡，30分钟约275千卡', 30, 275],
  ['45 分钟，大约 320', 45, DEFAULT_KCAL],
  ['3200 千卡', 45, DEFAULT_KCAL],
  ['无法估算', 45, DEFAULT_KCAL],
])('the answer %j for %d minutes of exercise means %d kcal', async (answer, minutes, calories) => {
  ask.mockResolvedValueOnce(answer)
  expect(await estimateExerciseCalories('跑步', minutes, nobody)).toBe(calories)
})

test('the exercise prompt does not invent a gender or age', async () => {
  ask.mockResolvedValueOnce('320')
  await estimateExerciseCalories('跑步', 45, nobody)
  expect(lastPrompt()).toContain('性别：未知\n年龄：未知\n')
})
