import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { readText } from '@/platform/keyValueStore'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { WealthGodScreen } from './WealthGodScreen'

const ask = vi.spyOn(aiService, 'generateContent')
const profile = { ...DEFAULT_USER_PROFILE, birthday: '1990-05-01', birthTime: '08:30' }
const open = () => render(<WealthGodScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} />)

const CHART = '{"chart":{"mingGong":"戌宫"},"analysis":{"wealth":"宜细水长流"}}'
const tipsWith = (color: string) => JSON.stringify({ analysis: { zhengyu: '戌宫稳健' }, tips: { color } })

beforeEach(() => {
  ask.mockReset()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  installTestModel()
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-31T10:00') })
})
afterEach(() => void vi.useRealTimers())

test('without a chart, neither the page nor the blessing names a direction', async () => {
  ask.mockRejectedValue(new Error('offline'))
  const screen = await open()
  await expect.element(screen.getByRole('button', { name: '重新推算' })).toBeVisible()
  expect(screen.container.textContent).not.toMatch(/本命财位|财运指数|季开运/)
  await screen.getByRole('button', { name: /喜迎财神/ }).click()
  await expect.element(screen.getByText('您已诚心迎接财神')).toBeVisible()
  // With a chart, the blessing says in which direction to bow.
  expect(document.body.textContent).not.toContain('鞠躬')
})

test('shows the score and direction of the life palace', async () => {
  ask.mockResolvedValueOnce(CHART).mockResolvedValueOnce(tipsWith('春日青绿'))
  const screen = await open()
  await expect.element(screen.getByText('西北 · 乾位')).toBeVisible()
  expect(screen.container.textContent).toContain('财运指数89')
})

test('omits the outlook of the life palace if the chart has no text about wealth', async () => {
  ask.mockResolvedValueOnce('{"chart":{"mingGong":"戌"},"analysis":{}}').mockRejectedValue(new Error('offline'))
  const screen = await open()
  await expect.element(screen.getByText(/^2026年财运逐步上升/)).toBeVisible()
  expect(screen.getByText('政余命宫', { exact: true }).elements()).toHaveLength(0)
})

test('requests the chart only once, but new tips each season', async () => {
  ask
    .mockResolvedValueOnce(CHART)
    .mockResolvedValueOnce(tipsWith('春日青绿'))
    .mockResolvedValueOnce(tipsWith('夏日米白'))
  const spring = await open()
  await expect.element(spring.getByText('春日青绿')).toBeVisible()
  expect(spring.container.textContent).toContain('2026年·春季开运')
  expect(ask.mock.calls[1]![0]).toContain('2026年3月31日 (春季)')
  await spring.unmount()

  vi.setSystemTime(new Date('2026-04-01T10:00'))
  const summer = await open()
  await expect.element(summer.getByText('夏日米白')).toBeVisible()
  expect(ask).toHaveBeenCalledTimes(3)
  expect(readText('caishen_tips_1990-05-01_08:30_2026')).toContain('夏日米白')
})
