import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { ThirtySixPalacesScreen } from './ThirtySixPalacesScreen'

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 21, 23, 58) }))
afterEach(() => void vi.useRealTimers())

test('a double tap ticks an item, and does not untick it', async () => {
  const screen = await render(<ThirtySixPalacesScreen onBack={() => {}} />)
  await screen.getByRole('button', { name: '完成 睡前收功' }).dblClick()
  await expect.element(screen.getByText('已完成 1/5')).toBeVisible()
})

test('an open page moves on to the new day, and ticks count for that day', async () => {
  const screen = await render(<ThirtySixPalacesScreen onBack={() => {}} />)
  await expect.element(screen.getByText('12月21日星期一')).toBeVisible()
  await expect.element(screen.getByText('灵剑子补肾势')).toBeVisible()
  const tick = screen.getByRole('button', { name: '完成 睡前收功' })
  await tick.click()
  await expect.element(screen.getByText('已完成 1/5')).toBeVisible()

  vi.setSystemTime(new Date(2026, 11, 22, 7, 0))
  await expect.element(screen.getByText('已完成 0/5')).toBeVisible()
  await expect.element(screen.getByText('八段锦「两手攀足固肾腰」')).toBeVisible()
  await expect.element(screen.getByText('连续打卡 1 天')).toBeVisible()
  await tick.click()
  await expect.element(screen.getByText('连续打卡 2 天')).toBeVisible()
  await expect.element(screen.getByText('已完成 1/5')).toBeVisible()
})

test('the calendar marks the current month', async () => {
  const screen = await render(<ThirtySixPalacesScreen onBack={() => {}} />)
  await screen.getByRole('tab', { name: '周历' }).click()
  await expect.element(screen.getByRole('button', { name: /^复/ })).toHaveAttribute('aria-current', 'date')
})

test('a tap on a month opens its card, which survives a change of tabs, and a second tap closes it', async () => {
  const screen = await render(<ThirtySixPalacesScreen onBack={() => {}} />)
  await screen.getByRole('tab', { name: '周历' }).click()
  const month = screen.getByRole('button', { name: /^大壮/ })
  const card = screen.getByRole('heading', { name: '卯月（二月） · 大壮卦' })
  await month.click()
  await screen.getByRole('tab', { name: '36宫' }).click()
  await screen.getByRole('tab', { name: '周历' }).click()
  await expect.element(card).toBeVisible()
  await month.click()
  await expect.element(card).not.toBeInTheDocument()
})
