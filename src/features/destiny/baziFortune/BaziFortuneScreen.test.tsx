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

test('each tab requests only its own reading, with the birth in solar time and the current month', async () => {
  const askText = vi.spyOn(aiService, 'generateContentStream').mockResolvedValue('本月宜稳')
  const askRecord = vi.spyOn(aiService, 'generateContent').mockResolvedValue('```json\n{"coreVerdict":"宜静"}\n```')
  const profile = {
    ...DEFAULT_USER_PROFILE,
    birthday: '1990-01-27',
    birthTime: '09:30',
    birthPlace: { city: '成都', longitude: 104.07 },
  }
  const screen = await render(
    <BaziFortuneScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} initialViewMode="monthly" />,
  )
  await expect.element(screen.getByText('本月宜稳')).toBeVisible()
  expect(screen.container.textContent).toContain('庚寅月运')
  expect(screen.container.textContent).toContain('雨水 / 惊蛰')
  // 9:30 is in 巳时, but in Chengdu it was not yet 9:00 in solar time.
  expect(askText.mock.calls[0]![0]).toContain('己巳 丁丑 壬辰 甲辰')
  expect(askText.mock.calls[0]![0]).toContain('庚寅月')
  expect(askRecord).not.toHaveBeenCalled()

  await screen.getByRole('tab', { name: '今日气场' }).click()
  await expect.element(screen.getByText('宜静')).toBeVisible()
  expect(readText('solvane_bazi_ai_v1_daily_2026-03-04_1990-01-27_09:30')).toContain('宜静')
  expect(storedKeys()).toContain('solvane_bazi_ai_v1_monthly_2026-03-04_1990-01-27_09:30')
  expect(askText).toHaveBeenCalledOnce()
})

test('shows the animal of the year pillar, even before the lunar new year', async () => {
  // A week before the lunar new year; the year pillar has changed on February 4.
  vi.setSystemTime('2026-02-10T10:00')
  const screen = await render(
    <BaziFortuneScreen
      profile={DEFAULT_USER_PROFILE}
      onUpdateProfile={() => {}}
      onBack={() => {}}
      initialViewMode="monthly"
    />,
  )
  await screen.getByRole('tab', { name: '年度天机' }).click()
  await expect.element(screen.getByText('马年')).toBeVisible()
})
