import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { IncompleteAnswerError } from '@/services/ai/requests'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { LifeEnergyTrajectoryScreen } from './LifeEnergyTrajectoryScreen'

beforeEach(installTestModel)
afterEach(() => void vi.useRealTimers())

const open = (birthday = DEFAULT_USER_PROFILE.birthday) =>
  render(
    <LifeEnergyTrajectoryScreen
      profile={{ ...DEFAULT_USER_PROFILE, birthday, birthTime: '09:00' }}
      onUpdateProfile={() => {}}
      onBack={() => {}}
      onOpenWeightTrend={() => {}}
    />,
  )

const createTip = (tip: string) => JSON.stringify({ tip, suggestions: [{ icon: '🌙', label: '早点睡，少熬夜' }] })

test('requests the tip once a day, and updates an open page at New Year', async () => {
  vi.useFakeTimers({ now: new Date('2026-12-31T23:59:50'), toFake: ['Date'] })
  const ask = vi.spyOn(aiService, 'generateContent').mockResolvedValueOnce(createTip('岁末宜静'))
  const first = await open()
  await expect.element(first.getByText('岁末宜静')).toBeVisible()
  // Only the first part of a suggestion is shown.
  await expect.element(first.getByText('早点睡', { exact: true })).toBeVisible()
  await first.unmount()

  const second = await open()
  await expect.element(second.getByText('岁末宜静')).toBeVisible()
  await expect.element(second.getByText(/今年是丙午年/)).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()

  ask.mockResolvedValueOnce(createTip('新年宜动'))
  vi.setSystemTime(new Date('2027-01-01T00:00:10'))
  await expect.element(second.getByText('新年宜动')).toBeVisible()
  await expect.element(second.getByText(/今年是丁未年/)).toBeVisible()
})

test('lets the user enter a missing birthday', async () => {
  // The screen logs why it can't compute the energy.
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const screen = await open('')
  await screen.getByRole('button', { name: '填写你的生日后再看人生轨迹' }).click()
  await expect.element(screen.getByRole('dialog')).toBeVisible()
})

test('does not show the incomplete JSON of a cut-off tip', async () => {
  vi.useFakeTimers({ now: new Date('2026-07-01T12:00'), toFake: ['Date'] })
  vi.spyOn(aiService, 'generateContent').mockRejectedValue(new IncompleteAnswerError('{"tip":"今日', 'length'))
  const screen = await open()
  await expect.element(screen.getByText('回答没有说完，可以再试一次。')).toBeVisible()
  expect(screen.container.textContent).not.toContain('{')
})

test('names the selected year, and ignores a late reading for another one', async () => {
  vi.useFakeTimers({ now: new Date('2026-06-01T12:00'), toFake: ['Date'] })
  // The request for the tip of the day stays unanswered.
  vi.spyOn(aiService, 'generateContent').mockReturnValue(new Promise(() => {}))
  const readings: ((text: string) => void)[] = []
  vi.spyOn(aiService, 'generateContentStream').mockImplementation(
    () => new Promise((resolve) => readings.push(resolve)),
  )
  const screen = await open()
  await screen.getByRole('tab', { name: '趋势雷达' }).click()
  await screen.getByRole('radio', { name: '2028' }).click()
  await expect.element(screen.getByText(/^2028年是戊申年，大运在/)).toBeVisible()
  readings[0]!('今年稳步向前')
  readings[1]!('后年适合学习')
  await expect.element(screen.getByText('后年适合学习')).toBeVisible()
  expect(screen.container.textContent).not.toContain('今年稳步向前')
})
