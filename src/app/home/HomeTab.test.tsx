import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { readSettings } from '@/services/settings'
import { installTestModel, removeTestModel } from '@/test/testModel'
import { HomeTab } from './HomeTab'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  removeTestModel()
})

const callbacks = { onOpenOverlay: vi.fn(), onOpenRegimen: vi.fn(), onOpenEvent: vi.fn(), navigateToFeature: vi.fn() }
const renderHome = (profile = DEFAULT_USER_PROFILE) =>
  render(<HomeTab profile={profile} onUpdateProfile={() => {}} settings={readSettings()} {...callbacks} />)

test('updates all cards when the phone wakes up on a new day, and a tap opens the festival of that day', async () => {
  vi.useFakeTimers({ now: new Date('2026-02-16T22:10'), toFake: ['Date'] })
  const screen = await renderHome()
  for (const text of ['吉时 · 除夕', '辛酉', '距农历新年 1时50分 · 待办 0 · 习惯 0', '1小时50分钟 (8%)']) {
    await expect.element(screen.getByText(text)).toBeVisible()
  }
  vi.setSystemTime(new Date('2026-02-17T07:00'))
  document.dispatchEvent(new Event('visibilitychange'))
  for (const text of ['吉时 · 春节', '壬戌', '正月初一 · 春季', '17小时0分钟 (71%)']) {
    await expect.element(screen.getByText(text)).toBeVisible()
  }
  await screen.getByText('万象更新，宜欢聚有度').click()
  expect(callbacks.onOpenEvent).toHaveBeenCalledWith(expect.objectContaining({ name: '春节', lunarDate: '正月初一' }))
})

test("a long AI answer doesn't change the height of the page, and a tap opens its regimen", async () => {
  installTestModel()
  let answer = (_text: string) => {}
  vi.spyOn(aiService, 'generateContent').mockReturnValue(new Promise((resolve) => (answer = resolve)))
  const screen = await renderHome()
  await expect.element(screen.getByText(/^正在洞察.*天机\.\.\.$/)).toBeVisible()
  const height = screen.container.scrollHeight
  answer(JSON.stringify({ poetic: '静'.repeat(80), plain: '歇'.repeat(45), regimenId: 'yinxu' }))
  const wisdom = screen.getByText('静'.repeat(80))
  await expect.element(wisdom).toBeVisible()
  expect(screen.container.scrollHeight).toBe(height)
  await wisdom.click()
  expect(callbacks.onOpenRegimen).toHaveBeenCalledWith('yinxu')
})

test('a long unbroken nickname does not widen the page', async () => {
  const screen = await renderHome({ ...DEFAULT_USER_PROFILE, nickname: 'x'.repeat(80) })
  await expect.element(screen.getByText(/亲爱的x/)).toBeVisible()
  expect(screen.container.scrollWidth).toBe(screen.container.clientWidth)
})
