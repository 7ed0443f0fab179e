import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { ZodiacFortuneScreen } from './ZodiacFortuneScreen'

const ask = vi.spyOn(aiService, 'generateContentStream')

beforeEach(() => {
  installTestModel()
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

const profile = { ...DEFAULT_USER_PROFILE, birthday: '1992-03-04', chineseZodiac: '猴' }
const open = () => render(<ZodiacFortuneScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} />)

test("asks the AI about the profile's animal and its element", async () => {
  ask.mockReset().mockResolvedValue('宜守成')
  const screen = await open()
  await expect.element(screen.getByText('宜守成')).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
  expect(ask.mock.calls[0]![0]).toMatch(/生肖：猴（.+）\n五行属性：金\n日期：\d{4}\/\d{1,2}\/\d{1,2}\n/)
})

test('if the AI request fails, the local text still describes the day', async () => {
  ask.mockReset().mockRejectedValue(new Error('offline'))
  const screen = await open()
  await expect.element(screen.getByRole('button', { name: '重试' })).toBeVisible()
  await expect.element(screen.getByText(/^今日五行.旺，与您的金属性呈/)).toBeVisible()
})
