import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { periodTrackerService } from '@/services/wellness/periodTracker'
import { installTestModel } from '@/test/testModel'
import { Notices } from '@/ui/notices'
import { PeriodTrackerScreen } from './PeriodTrackerScreen'

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 23, 23, 59) }))
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('shows neither a phase nor a regularity without records', async () => {
  const screen = await render(<PeriodTrackerScreen onBack={() => {}} />)
  await expect.element(screen.getByText('暂无数据')).toBeVisible()
  await expect.element(screen.getByText('当前')).not.toBeInTheDocument()
  await screen.getByRole('tab', { name: '数据统计' }).click()
  await expect.element(screen.getByText('历史规律性')).toHaveTextContent('--')
})

test('predicts the next period after the first record, and updates the day of the cycle at midnight', async () => {
  const screen = await render(<PeriodTrackerScreen onBack={() => {}} />)
  await screen.getByRole('button', { name: '添加经期记录' }).click()
  await screen.getByLabelText('开始日期').fill('2026-12-13')
  await screen.getByRole('button', { name: '保存记录' }).click()
  await expect.element(screen.getByText('第 11 天')).toBeVisible()
  // Day 11 of a default cycle of 28 days.
  await expect.element(screen.getByText('周期进度 39%')).toBeVisible()
  await expect.element(screen.getByText('2027-01-10')).toBeVisible()
  vi.setSystemTime(new Date(2026, 11, 24, 0, 1))
  await expect.element(screen.getByText('第 12 天')).toBeVisible()
})

const savePeriod = (startDate: string) =>
  periodTrackerService.saveRecord({ startDate, duration: 5, symptoms: [], mood: '', notes: '' })

test('recalculates the cycle lengths when a period between two others is added, deleted and restored', async () => {
  for (const day of ['2026-11-03', '2026-12-01']) await savePeriod(day)
  expect(await savePeriod('2026-11-21')).toMatchObject({ cycleLength: 18 })
  const screen = await render(
    <>
      <PeriodTrackerScreen onBack={() => {}} />
      <Notices />
    </>,
  )
  const readCycles = () => periodTrackerService.getAllRecords().map(({ cycleLength }) => cycleLength)
  // The first cycle has the default length.
  expect(readCycles()).toEqual([28, 18, 10])
  await screen.getByRole('tab', { name: '数据统计' }).click()
  await screen.getByRole('button', { name: '删除 2026-11-21' }).click()
  await expect.poll(readCycles).toEqual([28, 28])
  await expect.element(screen.getByText('平均周期28天')).toBeVisible()
  await screen.getByRole('tab', { name: '状态概览' }).click()
  // Day 23 of 28, and the predicted next period.
  await expect.element(screen.getByText('周期进度 82%')).toBeVisible()
  await expect.element(screen.getByText('2026-12-29')).toBeVisible()
  await screen.getByRole('button', { name: '撤销' }).click()
  await expect.poll(readCycles).toEqual([28, 18, 10])
})

test.each([
  ['60 days after the latest period', true, ['2026-10-24']],
  ['61 days after the latest period', false, ['2026-10-23']],
  // The cycles last 28 and 100 days, on average 64.
  ['61 days after the latest period, within an average cycle', true, ['2026-07-15', '2026-10-23']],
])('%s, the current phase is known: %s', async (_name, isKnown, days) => {
  for (const day of days) await savePeriod(day)
  const screen = await render(<PeriodTrackerScreen onBack={() => {}} />)
  await expect.element(screen.getByText(isKnown ? '当前' : '等待新记录')).toBeVisible()
  const dayPercentageOrPrediction = /第 \d+ 天|周期进度|\d{4}-\d\d-\d\d/
  expect(dayPercentageOrPrediction.test(screen.container.textContent!)).toBe(isKnown)
})

test('requests advice once despite tab changes, and shows it until the next advice arrives', async () => {
  installTestModel()
  const ask = vi.spyOn(aiService, 'generateContentStream').mockResolvedValueOnce('多喝温水')
  let answerSecond = (_text: string) => {}
  ask.mockImplementation(() => new Promise((resolve) => (answerSecond = resolve)))
  await savePeriod('2026-12-13')
  const screen = await render(<PeriodTrackerScreen onBack={() => {}} />)
  await expect.element(screen.getByText('多喝温水')).toBeVisible()
  await screen.getByRole('tab', { name: '数据统计' }).click()
  await screen.getByRole('tab', { name: '状态概览' }).click()
  await expect.element(screen.getByText('多喝温水')).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()

  // More records lead to a new request.
  await savePeriod('2026-11-15')
  await expect.poll(() => ask.mock.calls.length).toBe(2)
  await expect.element(screen.getByText('多喝温水')).toBeVisible()
  answerSecond('早些休息')
  await expect.element(screen.getByText('早些休息')).toBeVisible()
})

test('rejects a start date in the future', async () => {
  const screen = await render(<PeriodTrackerScreen onBack={() => {}} />)
  await screen.getByRole('button', { name: '添加经期记录' }).click()
  await screen.getByLabelText('开始日期').fill('2027-12-13')
  await screen.getByRole('button', { name: '保存记录' }).click()
  await expect.element(screen.getByText('开始日期不能晚于今天')).toBeVisible()
  expect(periodTrackerService.getAllRecords()).toEqual([])
})
