import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { HoroscopeScreen } from './HoroscopeScreen'

const ask = vi.spyOn(aiService, 'generateContent')
const askForText = vi.spyOn(aiService, 'generateContentStream')

const actions = { onUpdateProfile: () => {}, onBack: () => {}, onOpenBirthChart: () => {} }

beforeEach(installTestModel)

test('warns of a Mercury retrograde, and keeps the yearly reading until another sign is chosen', async () => {
  ask.mockResolvedValue('{"isActive":true,"period":"2/26 - 3/21","impactLevel":2,"impacts":["邮件易出错"]}')
  askForText.mockImplementation(
    async (prompt) => `【年度综述】${prompt.includes('狮子座') ? '火' : '水'}之年\n【感情】平稳`,
  )
  const profile = { ...DEFAULT_USER_PROFILE, birthday: '1990-03-01', zodiac: '双鱼座' }
  const screen = await render(<HoroscopeScreen profile={profile} {...actions} />)
  await expect.element(screen.getByText('邮件易出错')).toBeVisible()
  await screen.getByRole('tab', { name: '年度' }).click()
  await expect.element(screen.getByText('水之年', { exact: true }).first()).toBeVisible()
  await screen.getByRole('tab', { name: '本周' }).click()
  await screen.getByRole('tab', { name: '年度' }).click()
  await expect.element(screen.getByText('水之年', { exact: true }).first()).toBeVisible()
  expect(askForText).toHaveBeenCalledOnce()
  await screen.getByRole('radio', { name: '狮子' }).click()
  await expect.element(screen.getByText('火之年', { exact: true }).first()).toBeVisible()

  await screen.getByRole('tab', { name: '星象' }).click()
  // The report names neither sign nor aspects, so only the general advice shows.
  await expect.element(screen.getByText('建议在此期间放慢脚步，反复核对信息。', { exact: true })).toBeVisible()
})

test('a new user sees the sign of the sample person with a notice, and the AI is not asked about it', async () => {
  ask.mockResolvedValue('{"isActive":false}')
  askForText.mockClear()
  const screen = await render(<HoroscopeScreen profile={DEFAULT_USER_PROFILE} {...actions} />)
  await expect.element(screen.getByText('当前是示例资料，填写你的生日后再看星座运势')).toBeVisible()
  await expect.element(screen.getByRole('radio', { name: '水瓶' })).toBeChecked()
  await screen.getByRole('tab', { name: '本月' }).click()
  await expect.element(screen.getByText('本月运势概览')).toBeVisible()
  expect(askForText).not.toHaveBeenCalled()
})
