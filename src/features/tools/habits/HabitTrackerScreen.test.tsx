import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { HabitTrackerScreen } from './HabitTrackerScreen'
import { habitStore } from './habitStore'

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 1, 28, 23, 58) }))
afterEach(() => void vi.useRealTimers())

const open = () => render(<HabitTrackerScreen onBack={() => {}} />)
const listDays = () => habitStore.read().map(({ completionDates }) => completionDates)

test('a double tap creates only one habit', async () => {
  const screen = await open()
  await screen.getByRole('button', { name: '立即创建' }).click()
  await screen.getByLabelText('习惯名称').fill('晨跑')
  await screen.getByRole('button', { name: '开始这个习惯' }).dblClick()
  await expect.element(screen.getByRole('button', { name: '打卡 晨跑' })).toBeVisible()
  expect(habitStore.read()).toHaveLength(1)
})

test('a double tap ticks a habit only once, for the selected day', async () => {
  await habitStore.addHabit({ name: '晨跑', description: '' })
  const screen = await open()
  await screen.getByRole('button', { name: '打卡 晨跑' }).dblClick()
  await expect.poll(listDays).toEqual([['2026-02-28']])
  await screen.getByRole('button', { name: '2月23日' }).click()
  await screen.getByRole('button', { name: '打卡 晨跑' }).click()
  await expect.poll(listDays).toEqual([['2026-02-23', '2026-02-28']])
})

test('shows the completion rate of a habit in the selected month', async () => {
  await habitStore.addHabit({ name: '晨跑', description: '' })
  const { id } = habitStore.read()[0]!
  for (const day of ['2026-02-23', '2026-02-28']) await habitStore.toggleHabitCompletion(id, day)
  const screen = await open()
  await screen.getByText('晨跑').click()
  const completionRate = screen.getByRole('definition').nth(1)
  // 2 of 28 days.
  await expect.element(completionRate).toHaveTextContent('7%')
  await screen.getByRole('button', { name: '下个月' }).click()
  await expect.element(completionRate).toHaveTextContent('0%')
})

test('keeps the selected day while the statistics are open', async () => {
  const screen = await open()
  await screen.getByRole('button', { name: '2月23日' }).click()
  await screen.getByRole('tab', { name: '打卡统计' }).click()
  await screen.getByRole('tab', { name: '每日打卡' }).click()
  await expect.element(screen.getByRole('button', { name: '2月23日' })).toHaveAttribute('aria-pressed', 'true')
})

test('a habit ticked after midnight counts for the new day', async () => {
  await habitStore.addHabit({ name: '冥想', description: '' })
  const screen = await open()
  await expect.element(screen.getByRole('button', { name: '2月28日' })).toHaveAttribute('aria-pressed', 'true')
  vi.setSystemTime(new Date(2026, 2, 1, 0, 1))
  await expect.element(screen.getByRole('button', { name: '3月1日' })).toHaveAttribute('aria-pressed', 'true')
  await screen.getByRole('button', { name: '打卡 冥想' }).click()
  await expect.poll(listDays).toEqual([['2026-03-01']])
})
