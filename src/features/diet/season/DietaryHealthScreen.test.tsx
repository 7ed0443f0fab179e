import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE, type UserProfile } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { DietaryHealthScreen } from './DietaryHealthScreen'

const ask = vi.spyOn(aiService, 'generateContentStream')

beforeEach(() => {
  ask.mockReset()
  installTestModel()
  // Two minutes before the winter solstice, which is also a festival.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: new Date(2026, 11, 21, 23, 58) })
})
afterEach(() => void vi.useRealTimers())

const createScreen = (profile: Partial<UserProfile>) => (
  <DietaryHealthScreen
    profile={{ ...DEFAULT_USER_PROFILE, ...profile }}
    onBack={() => {}}
    onOpenTeaDrink={() => {}}
    onOpenDietLog={() => {}}
    onOpenHomeCooking={() => {}}
  />
)

test('an open page shows the festival and its solar term from midnight', async () => {
  ask.mockResolvedValue('多喝热汤')
  const screen = await render(createScreen({}))
  await expect.element(screen.getByRole('heading', { name: '冬季养生' })).toBeVisible()
  vi.advanceTimersByTime(5 * 60_000)
  await expect.element(screen.getByRole('heading', { name: '冬至安康' })).toBeVisible()
  await expect.element(screen.getByText('已过 0 天')).toBeVisible()
})

test('the prompt has the chakra scores in percent, and not the age of the sample person', async () => {
  ask.mockResolvedValue('多喝热汤')
  // From -100 to 100.
  const chakraStatus = { root: 0, thirdEye: -100, heart: 55 } as UserProfile['chakraStatus']
  await render(createScreen({ chakraStatus }))
  await vi.waitFor(() => expect(ask).toHaveBeenCalledOnce())
  expect(ask.mock.lastCall?.[0]).toContain('体力50/脑力0/情绪78')
  expect(ask.mock.lastCall?.[0]).toContain('年龄：未知')
})

test('requests advice for each day and constitution, and caches the latest', async () => {
  ask.mockImplementation(async () => `第${ask.mock.calls.length}份`)
  const screen = await render(createScreen({ bodyType: 'qixu' }))
  await expect.element(screen.getByText('第1份')).toBeVisible()
  await screen.rerender(createScreen({ bodyType: 'yangxu' }))
  await expect.element(screen.getByText('第2份')).toBeVisible()
  vi.advanceTimersByTime(5 * 60_000)
  await expect.element(screen.getByText('第3份')).toBeVisible()
  await screen.unmount()
  const again = await render(createScreen({ bodyType: 'yangxu' }))
  await expect.element(again.getByText('第3份')).toBeVisible()
  expect(ask).toHaveBeenCalledTimes(3)
})

test('a retry shows that the AI is working, and not the hint at the refresh button', async () => {
  ask.mockRejectedValueOnce(new Error('offline')).mockReturnValue(new Promise(() => {}))
  const screen = await render(createScreen({}))
  await screen.getByRole('button', { name: '重试' }).click()
  await expect.element(screen.getByText('正在结合您的生理数据推演食力...')).toBeVisible()
  expect(screen.getByText(/^点击右上方刷新/).query()).toBeNull()
})
