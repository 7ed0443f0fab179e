import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { storedKeys } from '@/platform/keyValueStore'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE, type UserProfile } from '@/services/profile/userProfile'
import { writeSetting } from '@/services/settings'
import { installTestModel } from '@/test/testModel'
import { BaziChartScreen } from './BaziChartScreen'

/** 23:55 on the clock was already 0:17 of the next day in solar time. */
const born: UserProfile = { ...DEFAULT_USER_PROFILE, birthday: '1990-11-01', birthTime: '23:55' }
const chartOf = (names: string) =>
  JSON.stringify({
    pillars: names.split(' ').map(([tianGan, diZhi]) => ({ tianGan, diZhi, cangGan: [], shenSha: [] })),
    solarTerm: '霜降',
  })
const CHART = chartOf('庚午 丙戌 辛未 戊子')
const CHART_OF_DAY_BEFORE = chartOf('庚午 丙戌 庚午 戊子')

const ask = vi.spyOn(aiService, 'generateContent')
const askForText = vi.spyOn(aiService, 'generateContentStream')

const draw = (profile: UserProfile) => (
  <BaziChartScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} />
)

beforeEach(() => {
  ask.mockReset()
  askForText.mockReset().mockResolvedValue('【格局】秋金得火')
  vi.spyOn(console, 'error').mockImplementation(() => {})
  installTestModel()
})

test('rejects an AI chart with wrong pillars, and saves the chart and reading of the retry', async () => {
  ask.mockResolvedValueOnce(CHART_OF_DAY_BEFORE).mockResolvedValueOnce(CHART)
  const first = await render(draw(born))
  await expect.element(first.getByText('无法生成命盘')).toBeVisible()
  expect(first.getByRole('table').element().textContent).toContain('庚午丙戌辛未戊子')
  await first.getByRole('button', { name: '强制重试' }).click()
  await expect.element(first.getByText('霜降')).toBeVisible()
  await expect.element(first.getByText('【格局】秋金得火')).toBeVisible()
  expect(storedKeys()).toContain('solvane_bazi_birth_chart_1990-11-01_00:17_121.49_v3')
  await first.unmount()

  const again = await render(draw(born))
  await expect.element(again.getByText('【格局】秋金得火')).toBeVisible()
  expect(ask).toHaveBeenCalledTimes(2)
  expect(askForText).toHaveBeenCalledOnce()
})

test('another gender needs a new chart; the old one disappears meanwhile', async () => {
  // The second request is never answered, so the page keeps waiting.
  ask.mockResolvedValueOnce(CHART).mockReturnValue(new Promise(() => {}))
  const screen = await render(draw({ ...born, gender: 'male' }))
  await expect.element(screen.getByText('霜降')).toBeVisible()
  await screen.rerender(draw({ ...born, gender: 'female' }))
  await expect.element(screen.getByText('正在排演八字大盘...')).toBeVisible()
  expect(screen.container.textContent).not.toContain('霜降')
})

test('with AI interpretation off, a tap requests the chart and then its reading', async () => {
  void writeSetting('useAIInterpretation', false)
  ask.mockResolvedValue(CHART)
  const screen = await render(draw(born))
  await screen.getByRole('button', { name: '排出命盘' }).click()
  await expect.element(screen.getByText('【格局】秋金得火')).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
})

test('says that it assumes noon without a time of birth, and asks for a missing birthday', async () => {
  ask.mockResolvedValue(CHART)
  const screen = await render(draw(born))
  expect(screen.container.textContent).not.toContain('12 点')
  await screen.rerender(draw({ ...born, birthTime: '' }))
  await expect.element(screen.getByText('还没有填写出生时间，暂按中午 12 点推算')).toBeVisible()
  await screen.rerender(draw({ ...born, birthday: '' }))
  await expect.element(screen.getByRole('button', { name: '填写生日' })).toBeVisible()
})
