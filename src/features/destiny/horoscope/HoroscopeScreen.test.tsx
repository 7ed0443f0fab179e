import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE, type UserProfile } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { HoroscopeScreen } from './HoroscopeScreen'

/** Mocks the response to the request for the Mercury retrograde report. */
const askForReport = vi.spyOn(aiService, 'generateContent')
const askForText = vi.spyOn(aiService, 'generateContentStream')

beforeEach(() => {
  installTestModel()
  askForReport.mockReset().mockResolvedValue('{"isActive":false}')
  askForText.mockReset()
})

const PISCES = { ...DEFAULT_USER_PROFILE, birthday: '1990-03-01', zodiac: '双鱼座' }

const open = (profile: UserProfile) =>
  render(<HoroscopeScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} onOpenBirthChart={() => {}} />)

test('warns of a Mercury retrograde on the tabs for the day and the sky', async () => {
  askForReport.mockResolvedValue('{"isActive":true,"period":"2/26 - 3/21","impactLevel":2,"impacts":["邮件易出错"]}')
  askForText.mockResolvedValue('星象平稳')
  const screen = await open(PISCES)
  await expect.element(screen.getByText('邮件易出错')).toBeVisible()
  await screen.getByRole('tab', { name: '星象' }).click()
  // The report names neither sign nor aspects, so only the general advice shows.
  await expect.element(screen.getByText('建议在此期间放慢脚步，反复核对信息。', { exact: true })).toBeVisible()
})

test('keeps the yearly reading until another sign is chosen', async () => {
  askForText.mockImplementation(
    async (prompt) => `【年度综述】${prompt.includes('狮子座') ? '火' : '水'}之年\n【感情】平稳`,
  )
  const screen = await open(PISCES)
  // Shown twice: in the summary, and in the whole reading.
  const waterYear = screen.getByText('水之年', { exact: true }).first()
  await screen.getByRole('tab', { name: '年度' }).click()
  await expect.element(waterYear).toBeVisible()
  await screen.getByRole('tab', { name: '本周' }).click()
  await screen.getByRole('tab', { name: '年度' }).click()
  await expect.element(waterYear).toBeVisible()
  expect(askForText).toHaveBeenCalledOnce()
  await screen.getByRole('radio', { name: '狮子' }).click()
  await expect.element(screen.getByText('火之年', { exact: true }).first()).toBeVisible()
})

test('without a birthday, the AI is not asked about the default sign', async () => {
  const screen = await open({ ...DEFAULT_USER_PROFILE, birthday: '', birthTime: '', zodiac: '' })
  await expect.element(screen.getByRole('radio', { name: '金牛' })).toBeChecked()
  await screen.getByRole('tab', { name: '本月' }).click()
  await expect.element(screen.getByText('暂无本月星象指引。')).toBeVisible()
  expect(askForText).not.toHaveBeenCalled()
})

test('a new user sees the sign of the sample person with a notice, and the AI is not asked about it', async () => {
  const screen = await open(DEFAULT_USER_PROFILE)
  await expect.element(screen.getByText('当前是示例资料，填写你的生日后再看星座运势')).toBeVisible()
  await expect.element(screen.getByRole('radio', { name: '水瓶' })).toBeChecked()
  await screen.getByRole('tab', { name: '本月' }).click()
  await expect.element(screen.getByText('本月运势概览')).toBeVisible()
  expect(askForText).not.toHaveBeenCalled()
})
