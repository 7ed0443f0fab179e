import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { writeSetting } from '@/services/settings'
import { teaLogStore } from '@/services/wellness/teaLog'
import { installTestModel } from '@/test/testModel'
import { TeaDrinkScreen } from './TeaDrinkScreen'

const ask = vi.spyOn(aiService, 'generateContent')
const copy = vi.spyOn(navigator.clipboard, 'writeText')

/** Advice waits until the entries have not changed for this long. */
const DEBOUNCE_MS = 800

beforeEach(() => {
  ask.mockReset()
  copy.mockReset().mockResolvedValue()
  installTestModel()
  // Two minutes before midnight.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: new Date(2026, 11, 23, 23, 58) })
})

afterEach(() => void vi.useRealTimers())

const open = (profile = {}) =>
  render(<TeaDrinkScreen profile={{ ...DEFAULT_USER_PROFILE, ...profile }} onBack={() => {}} />)

test('restores the volume if its field is left empty', async () => {
  void writeSetting('useAIInterpretation', false)
  const screen = await open()
  await screen.getByRole('button', { name: '添加饮用' }).click()
  const volume = screen.getByLabelText('容量 (ml)')
  await expect.element(volume).toHaveValue('350')
  await volume.fill('')
  await userEvent.tab()
  await expect.element(volume).toHaveValue('350')
})

test('saves the typed volume for the day on which the entry was begun', async () => {
  void writeSetting('useAIInterpretation', false)
  const screen = await open()
  await screen.getByRole('button', { name: '添加饮用' }).click()
  await screen.getByRole('button', { name: '加一杯' }).click()
  await screen.getByLabelText('容量 (ml)').fill('250')
  vi.advanceTimersByTime(5 * 60_000)
  await expect.element(screen.getByText('2026-12-24').first()).toBeInTheDocument()
  await screen.getByRole('button', { name: '确认添加' }).click()
  await expect.poll(() => teaLogStore.getAll()).toMatchObject([{ dateKey: '2026-12-23', cupMl: 250, servings: 2 }])
})

test('tapping a day in the chart shows its entries', async () => {
  void writeSetting('useAIInterpretation', false)
  await teaLogStore.add({ dateKey: '2026-12-22', drinkId: 'longjing_green_tea', cupMl: 250, servings: 2 })
  const screen = await open()
  await screen.getByRole('button', { name: /^12\/22/ }).click()
  await expect.element(screen.getByText('250ml × 2')).toBeVisible()
})

test('the AI cannot raise the limits of a child, either in numbers or in its texts', async () => {
  const advice = {
    recommendedMaxCaffeineMg: 800,
    recommendedMaxSugarG: 10,
    status: '安全',
    summary: '可以再喝',
    reminders: ['咖啡因不超过 800 毫克', '早睡'],
    guide: '上限800mg',
  }
  ask.mockResolvedValue(JSON.stringify(advice))
  const screen = await open({ age: 15 })
  await teaLogStore.add({ dateKey: '2026-12-23', drinkId: 'longjing_green_tea', cupMl: 350, servings: 1 })
  vi.advanceTimersByTime(DEBOUNCE_MS)
  await expect.element(screen.getByText('今日上限：咖啡因100mg，糖10g。')).toBeVisible()
  expect(ask.mock.lastCall?.[0]).toContain('咖啡因上限不得高于 100mg')
  await expect.element(screen.getByText('/ 100 mg')).toBeVisible()
  await screen.getByRole('button', { name: '复制' }).click()
  const copied = copy.mock.calls[0]?.[0]
  expect(copied).toContain('1. 咖啡因管理（40mg/100mg）')
  expect(copied).toMatch(/今日：咖啡因40mg \/ 上限100mg；糖1.5g \/ 上限10g\n提醒：早睡$/)
})

test('describes the limits if the AI answer has no text', async () => {
  ask.mockResolvedValue('{"recommendedMaxCaffeineMg":"300","recommendedMaxSugarG":20,"status":"安全"}')
  await teaLogStore.add({ dateKey: '2026-12-23', drinkId: 'longjing_green_tea', cupMl: 350, servings: 1 })
  const screen = await open()
  vi.advanceTimersByTime(DEBOUNCE_MS)
  await expect.element(screen.getByText('今日上限：咖啡因300mg，糖20g。')).toBeVisible()
})
