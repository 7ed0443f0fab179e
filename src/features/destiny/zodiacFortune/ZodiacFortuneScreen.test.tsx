import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { ZodiacFortuneScreen } from './ZodiacFortuneScreen'

test('if the AI request fails, the local text still describes the day', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  installTestModel()
  const ask = vi.spyOn(aiService, 'generateContentStream').mockRejectedValue(new Error('offline'))
  const profile = { ...DEFAULT_USER_PROFILE, birthday: '1992-03-04', chineseZodiac: '猴' }
  const screen = await render(<ZodiacFortuneScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} />)
  await expect.element(screen.getByRole('button', { name: '重试' })).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
  expect(ask.mock.calls[0]![0]).toMatch(/生肖：猴（.+）\n五行属性：金\n日期：\d/)
  await expect.element(screen.getByText(/^今日五行.旺，与您的金属性呈/)).toBeVisible()
})
