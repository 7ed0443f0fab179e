/*
 * Renders the numerology screen with a spy in place of the AI stream, whose answers are numbered
 * by call. The number in a visible reading shows which request produced it, and the call count
 * shows that neither switching tabs nor clearing a reading sends a request by itself.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { NumerologyScreen } from './NumerologyScreen'

const ask = vi.spyOn(aiService, 'generateContentStream')

beforeEach(() => {
  installTestModel()
  // A call is recorded before its implementation runs, so the first answer is 解读1. The reset
  // restarts the count for each test.
  ask.mockReset().mockImplementation(async () => `解读${ask.mock.calls.length}`)
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

async function open() {
  const profile = { ...DEFAULT_USER_PROFILE, birthday: '1990-05-01' }
  const screen = await render(<NumerologyScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} />)
  return { screen, askButton: screen.getByRole('button', { name: '获取 AI 深度潜能分析' }) }
}

test('each tab has its own reading, which is requested by a tap', async () => {
  const { screen, askButton } = await open()
  await askButton.click()
  await expect.element(screen.getByText('解读1')).toBeVisible()
  // 1, 5 and 9 are digits of 1990-05-01; 7 is its life number and 6 its innate number.
  expect(ask.mock.calls[0]![0]).toContain('能量分布：1、5、6、7、9')
  await screen.getByRole('tab', { name: '人类图' }).click()
  // The locator looks up its element at each use, so here it finds the button of the second tab.
  await expect.element(askButton).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
  await askButton.click()
  await expect.element(screen.getByText('解读2')).toBeVisible()
})

test('a failed request can be retried', async () => {
  ask.mockRejectedValueOnce(new Error('offline'))
  const { screen, askButton } = await open()
  await askButton.click()
  await screen.getByRole('button', { name: '重试' }).click()
  // The rejected call counts as the first, so the retry yields 解读2.
  await expect.element(screen.getByText('解读2')).toBeVisible()
})

test('the button for another reading only clears the previous one; the next needs a tap, too', async () => {
  const { screen, askButton } = await open()
  await askButton.click()
  await screen.getByRole('button', { name: '重新生成' }).click()
  await expect.element(askButton).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
})
