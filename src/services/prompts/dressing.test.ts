import { expect, test, vi } from 'vitest'
import { aiService } from '../ai/aiService'
import { withoutSamplePerson } from '../profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { generateDressingGuide } from './dressing'

const ask = vi.spyOn(aiService, 'generateContent')
const nobody = withoutSamplePerson(DEFAULT_USER_PROFILE)
const lastPrompt = () => ask.mock.lastCall![0]
vi.spyOn(console, 'error').mockImplementation(() => {})

const DRESSING = { dateKey: '2024-06-10', dominantElement: '木', userProfile: nobody }

test('the dressing prompt contains the season, solar term and festival of its date', async () => {
  ask.mockResolvedValueOnce('')
  await generateDressingGuide(DRESSING)
  expect(lastPrompt()).toContain('日期：2024-06-10（夏季，节气芒种，当天是端午节）')
})

test('accepts a dressing guide with any advice, and returns null if there is none', async () => {
  ask.mockResolvedValueOnce('{"summary":"静水深流"}')
  expect((await generateDressingGuide(DRESSING))?.summary).toBe('静水深流')
  ask.mockResolvedValueOnce('{"error":"busy"}')
  expect(await generateDressingGuide(DRESSING)).toBeNull()
})
