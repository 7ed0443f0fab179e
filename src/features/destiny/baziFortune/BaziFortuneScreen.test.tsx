import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { readText, storedKeys } from '@/platform/keyValueStore'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { BaziFortuneScreen } from './BaziFortuneScreen'

beforeEach(() => {
  installTestModel()
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-04T10:00') })
})
afterEach(() => void vi.useRealTimers())

const askForText = vi.spyOn(aiService, 'generateContentStream')
const askForJson = vi.spyOn(aiService, 'generateContent')

beforeEach(() => {
  askForText.mockReset().mockResolvedValue('本月宜稳')
  askForJson.mockReset().mockResolvedValue('```json\n{"coreVerdict":"宜静"}\n```')
})

const born = {
  ...DEFAULT_USER_PROFILE,
  birthday: '1990-01-27',
  birthTime: '09:30',
  birthPlace: { city: '成都', longitude: 104.07 },
}

const open = (initialViewMode: 'daily' | 'monthly') =>
  render(
    <BaziFortuneScreen profile={born} onUpdateProfile={() => {}} onBack={() => {}} initialViewMode={initialViewMode} />,
  )

test('the monthly reading is based on the birth in solar time and the current month', async () => {
  const screen = await open('monthly')
  await expect.element(screen.getByText('本月宜稳')).toBeVisible()
  expect(screen.container.textContent).toContain('庚寅月运')
  expect(screen.container.textContent).toContain('雨水 / 惊蛰')
  // 9:30 is in 巳时, but in Chengdu it was not yet 9:00 in solar time.
  expect(askForText.mock.calls[0]![0]).toContain('己巳 丁丑 壬辰 甲辰')
  expect(askForText.mock.calls[0]![0]).toContain('庚寅月')
})

test('each tab requests only its own reading, and saving one keeps the others of the day', async () => {
  const screen = await open('monthly')
  await expect.element(screen.getByText('本月宜稳')).toBeVisible()
  expect(askForJson).not.toHaveBeenCalled()
  await screen.getByRole('tab', { name: '今日气场' }).click()
  await expect.element(screen.getByText('宜静')).toBeVisible()
  expect(askForText).toHaveBeenCalledOnce()
  expect(readText('solvane_bazi_ai_v1_daily_2026-03-04_1990-01-27_09:30')).toContain('宜静')
  expect(storedKeys()).toContain('solvane_bazi_ai_v1_monthly_2026-03-04_1990-01-27_09:30')
})

test('omits the parts that the daily reading lacks', async () => {
  const screen = await open('daily')
  await expect.element(screen.getByText('宜静')).toBeVisible()
  expect(screen.container.textContent).not.toMatch(/五行能量|事业运势|开运指南|分析中|正在/)
})

test('shows the animal of the year pillar, even before the lunar new year', async () => {
  // A week before the lunar new year; the year pillar changed on February 4.
  vi.setSystemTime('2026-02-10T10:00')
  const screen = await open('monthly')
  await screen.getByRole('tab', { name: '年度天机' }).click()
  await expect.element(screen.getByText('马年')).toBeVisible()
})
