import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { forgetEverything } from '@/platform/keyValueStore'
import { aiService } from '@/services/ai/aiService'
import { AI_CONFIG, findModel, saveBuiltInModel } from '@/services/ai/models'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { ZodiacFortuneScreen } from './ZodiacFortuneScreen'

test('when the AI fails, the words beside the score go on saying what the day is', async () => {
  forgetEverything()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  void saveBuiltInModel({ ...findModel(AI_CONFIG.DEFAULT_MODEL_ID), API_KEY: 'key' })
  const ask = vi.spyOn(aiService, 'generateContentStream').mockRejectedValue(new Error('offline'))
  const profile = { ...DEFAULT_USER_PROFILE, birthday: '1992-03-04', chineseZodiac: '猴' }
  const screen = await render(<ZodiacFortuneScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} />)
  await expect.element(screen.getByRole('button', { name: '重试' })).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
  await expect.element(screen.getByText(/^今日五行.旺，与您的金属性呈/)).toBeVisible()
})
