import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { NumerologyScreen } from './NumerologyScreen'

test('each tab has its own reading, and every request needs a tap', async () => {
  installTestModel()
  const ask = vi
    .spyOn(aiService, 'generateContentStream')
    .mockImplementation(async () => `解读${ask.mock.calls.length}`)
  ask.mockRejectedValueOnce(new Error('offline'))
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const profile = { ...DEFAULT_USER_PROFILE, birthday: '1990-05-01' }
  const screen = await render(<NumerologyScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} />)
  const request = screen.getByRole('button', { name: '获取 AI 深度潜能分析' })

  await request.click()
  await screen.getByRole('button', { name: '重试' }).click()
  await expect.element(screen.getByText('解读2')).toBeVisible()
  expect(ask.mock.lastCall?.[0]).toContain('能量分布：1、5、6、7、9')
  await screen.getByRole('tab', { name: '人类图' }).click()
  await expect.element(request).toBeVisible()
  await request.click()
  await expect.element(screen.getByText('解读3')).toBeVisible()
  await screen.getByRole('button', { name: '重新生成' }).click()
  await expect.element(request).toBeVisible()
  expect(ask).toHaveBeenCalledTimes(3)
})
