import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { periodTrackerService } from '@/services/wellness/periodTracker'
import { PeriodTrackerScreen } from './PeriodTrackerScreen'

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 23, 23, 59) }))
afterEach(() => void vi.useRealTimers())

test('nothing is claimed without a record, and the day of the cycle follows midnight', async () => {
  const screen = await render(<PeriodTrackerScreen onBack={() => {}} />)
  await expect.element(screen.getByText('暂无数据')).toBeVisible()
  await expect.element(screen.getByText('当前')).not.toBeInTheDocument()
  await screen.getByRole('tab', { name: '数据统计' }).click()
  await expect.element(screen.getByText('比较规律')).not.toBeInTheDocument()

  await screen.getByRole('tab', { name: '状态概览' }).click()
  await screen.getByRole('button', { name: '添加经期记录' }).click()
  await screen.getByLabelText('开始日期').fill('2026-12-13')
  await screen.getByRole('button', { name: '保存记录' }).click()
  await expect.element(screen.getByText('第 11 天')).toBeVisible()
  await expect.element(screen.getByText('周期进度 39%')).toBeVisible()
  await expect.element(screen.getByText('2027-01-10')).toBeVisible()
  vi.setSystemTime(new Date(2026, 11, 24, 0, 1))
  await expect.element(screen.getByText('第 12 天')).toBeVisible()
})

test('a day to come is refused', async () => {
  const screen = await render(<PeriodTrackerScreen onBack={() => {}} />)
  await screen.getByRole('button', { name: '添加经期记录' }).click()
  await screen.getByLabelText('开始日期').fill('2027-12-13')
  await screen.getByRole('button', { name: '保存记录' }).click()
  expect(periodTrackerService.getAllRecords()).toEqual([])
})
