import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { bodyMetrics } from '@/services/wellness/bodyMetrics'
import { weightTrendStore } from '@/services/wellness/weightTrend'
import { WeightTrendScreen } from './WeightTrendScreen'

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 23, 23, 59) }))
afterEach(() => void vi.useRealTimers())

const open = () => render(<WeightTrendScreen onBack={() => {}} />)
const listEntries = () => weightTrendStore.entries.read().map(({ dateKey, weightKg }) => [dateKey, weightKg])

test('a weight that nobody has is refused, and stays to be mended', async () => {
  const screen = await open()
  await screen.getByPlaceholder('体重 kg').fill('702')
  await screen.getByRole('button', { name: '保存记录' }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('请输入合理的体重（20-300 kg）')
  await expect.element(screen.getByPlaceholder('体重 kg')).toHaveValue('702')
  expect(listEntries()).toEqual([])
})

test('a weight belongs to the day on which it was typed, is added once, and reaches the body record', async () => {
  const screen = await open()
  const weight = screen.getByPlaceholder('体重 kg')
  await weight.fill('7')
  vi.setSystemTime(new Date(2026, 11, 24, 0, 1))
  await weight.fill('70.2')
  await screen.getByRole('button', { name: '保存记录' }).dblClick()
  await expect.poll(listEntries).toEqual([['2026-12-23', 70.2]])
  await expect.element(screen.getByLabelText('日期')).toHaveValue('2026-12-24')
  await screen.unmount()
  expect(bodyMetrics.read().weight).toBe('70.2')
})
