import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { dietLogStore } from '@/services/wellness/dietLog'
import { vitalsStore } from '@/services/wellness/vitals'
import { HealthDashboardScreen } from './HealthDashboardScreen'

afterEach(() => void vi.useRealTimers())

const open = vi.fn()
const show = (profile = DEFAULT_USER_PROFILE) =>
  render(<HealthDashboardScreen profile={profile} onUpdateProfile={() => {}} onOpenOverlay={open} />)

test("uses only the user's own body data, not the sample person's", async () => {
  const screen = await show()
  await expect.element(screen.getByRole('button', { name: 'Physiological Age' })).toHaveTextContent('--')
  await expect.element(screen.getByRole('button', { name: 'TCM Constitution' })).toHaveTextContent('未评测')
  await expect.element(screen.getByText('推荐：快走 25 分钟')).toBeVisible()
  expect(screen.container.textContent).not.toMatch(/A ?型|阴虚|气虚|您的体质/)

  const known = {
    ...DEFAULT_USER_PROFILE,
    birthday: '1990-03-01',
    physiologicalAge: 35,
    bloodType: 'A型',
    bodyType: 'yinxu',
  }
  await screen.rerender(<HealthDashboardScreen profile={known} onUpdateProfile={() => {}} onOpenOverlay={open} />)
  await expect.element(screen.getByText('符合A型血适合的舒缓运动，同时避开"阴虚忌暴汗"。')).toBeVisible()
  await expect.element(screen.getByRole('button', { name: 'Physiological Age' })).toHaveTextContent('35.0')
})

test('counts a new meal immediately, and starts again from zero at midnight', async () => {
  vi.useFakeTimers({ now: new Date(2026, 11, 23, 23, 59, 58), toFake: ['Date'] })
  const screen = await show()
  const food = { mealCategory: 'dinner', foodCategory: 'staple', name: '米饭', score: 5 } as const
  // The default target is 1,950 kcal.
  await dietLogStore.add({ ...food, dateKey: '2026-12-23', calories: 2400 })
  await expect.element(screen.getByText('已超出 450 kcal')).toBeVisible()
  vi.setSystemTime(new Date(2026, 11, 24, 0, 0, 1))
  await expect.element(screen.getByText('已超出')).not.toBeInTheDocument()
})

test('replaces exercise suggestions with urgent advice as soon as a critical reading is saved', async () => {
  const screen = await show()
  await expect.element(screen.getByText('推荐：快走 25 分钟')).toBeVisible()
  await vitalsStore.addBPRecord({ dateKey: '2026-01-05', time: '09:30', systolic: 205, diastolic: 128, pulse: 72 })
  await expect.element(screen.getByText('血压很高（2026-01-05）')).toBeVisible()
  await expect.element(screen.getByText(/^如果胸痛.*立即拨打120/)).toBeVisible()
  expect(screen.container.textContent).not.toMatch(/快走|肩部绕环/)
})

test('a section opens its screen wherever it is tapped', async () => {
  const screen = await show()
  const heading = screen.getByRole('heading', { name: '情绪健康' })
  // `force`, as the heading itself is covered by the click area of the section's button.
  await heading.click({ force: true })
  expect(open).toHaveBeenLastCalledWith('mood_health')
})
