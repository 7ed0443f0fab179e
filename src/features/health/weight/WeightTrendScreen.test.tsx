import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { bodyMetrics } from '@/services/wellness/bodyMetrics'
import { weightTrendStore } from '@/services/wellness/weightTrend'
import { Notices } from '@/ui/notices'
import { WeightTrendScreen } from './WeightTrendScreen'

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 23, 23, 59) })
  await weightTrendStore.entries.write([])
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const open = () => render(<WeightTrendScreen onBack={() => {}} />)
const listEntries = () => weightTrendStore.entries.read().map(({ dateKey, weightKg }) => [dateKey, weightKg])

test('rejects an implausible weight, and keeps it in the field', async () => {
  const screen = await open()
  await screen.getByPlaceholder('体重 kg').fill('702')
  await screen.getByRole('button', { name: '保存记录' }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('请输入合理的体重（20-300 kg）')
  await expect.element(screen.getByPlaceholder('体重 kg')).toHaveValue('702')
  expect(listEntries()).toEqual([])
})

test('saves a weight once, under the day on which typing began, and copies it to the body metrics', async () => {
  const screen = await open()
  const weight = screen.getByPlaceholder('体重 kg')
  await weight.fill('7')
  vi.setSystemTime(new Date(2026, 11, 24, 0, 1))
  await weight.fill('70.2')
  await screen.getByRole('button', { name: '保存记录' }).dblClick()
  await expect.poll(listEntries).toEqual([['2026-12-23', 70.2]])
  // The next weight is again that of the current day.
  await expect.element(screen.getByLabelText('日期')).toHaveValue('2026-12-24')
  await screen.unmount()
  expect(bodyMetrics.read().weight).toBe('70.2')
})

test('copies a new weight to the body metrics when the app is hidden', async () => {
  await open()
  await weightTrendStore.add({ weightKg: 68 })
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  document.dispatchEvent(new Event('visibilitychange'))
  expect(bodyMetrics.read().weight).toBe('68')
})

test('forgets a chosen day without a weight when the screen closes', async () => {
  const first = await open()
  await first.getByLabelText('日期').fill('2026-12-01')
  await first.unmount()
  const second = await open()
  await expect.element(second.getByLabelText('日期')).toHaveValue('2026-12-23')
})

test('recommends no weight loss to underweight users', async () => {
  await bodyMetrics.write({ height: '165' })
  await weightTrendStore.add({ weightKg: 45 })
  const screen = await open()
  await expect.element(screen.getByText('体重偏轻，不宜再减')).toBeVisible()
  await weightTrendStore.add({ weightKg: 60 })
  await expect.element(screen.getByText('推荐 0.3-1kg / 周')).toBeVisible()
})

test('shows the weight at the tapped point of the curve', async () => {
  await weightTrendStore.add({ weightKg: 71.5, dateKey: '2026-12-20' })
  await weightTrendStore.add({ weightKg: 70 })
  const screen = await open()
  // The first point is at the left edge.
  await screen.getByRole('img', { name: '体重走势' }).click({ position: { x: 10, y: 60 } })
  await expect.element(screen.getByText('12-20 71.5 kg', { exact: true })).toBeVisible()
})

test('rejects a weight with a future date until another day is chosen', async () => {
  const screen = await open()
  await screen.getByPlaceholder('体重 kg').fill('70')
  await screen.getByLabelText('日期').fill('2099-01-01')
  await screen.getByRole('button', { name: '保存记录' }).click()
  await expect.element(screen.getByText('这一天还没到')).toBeVisible()
  expect(listEntries()).toEqual([])
  await screen.getByLabelText('日期').fill('2026-12-20')
  await screen.getByRole('button', { name: '保存记录' }).click()
  await expect.poll(listEntries).toEqual([['2026-12-20', 70]])
})

test('a weight belongs to today again once the chosen day is cleared', async () => {
  const screen = await open()
  const day = screen.getByLabelText('日期')
  await day.fill('2026-12-20')
  await screen.getByPlaceholder('体重 kg').fill('70')
  await day.clear()
  await expect.element(day).toHaveValue('2026-12-23')
})

test('undoing a deletion after leaving the screen also restores the weight of the body metrics', async () => {
  await weightTrendStore.add({ weightKg: 71, dateKey: '2026-12-20' })
  await weightTrendStore.add({ weightKg: 70 })
  const screen = await open()
  await screen.getByRole('button', { name: '删除 2026-12-23 70 kg' }).click()
  await screen.unmount()
  expect(bodyMetrics.read().weight).toBe('71')
  const notices = await render(<Notices />)
  await notices.getByRole('button', { name: '撤销' }).click()
  expect(bodyMetrics.read().weight).toBe('70')
})
