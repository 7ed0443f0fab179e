import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { readText } from '@/platform/keyValueStore'
import { Notices } from '@/ui/notices'
import { FocusClockScreen } from './FocusClockScreen'
import { readClock } from './focusClock'
import { focusTaskStore, selectedTaskId } from './focusTaskStore'

const start = new Date(2026, 2, 10, 23, 30)
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: start }))
afterEach(() => void vi.useRealTimers())
const passMinutes = (minutes: number) => vi.setSystemTime(Date.now() + minutes * 60_000)

const onBack = vi.fn()
const open = () =>
  render(
    <>
      <FocusClockScreen onBack={onBack} onOpenCountdown={() => {}} />
      <Notices />
    </>,
  )

test('a phase continues while the screen is closed, and its end is shown on return', async () => {
  const first = await open()
  await first.getByRole('button', { name: '开始' }).dblClick()
  await expect.poll(() => readText('solvane_focus_lock')).toBe('1')
  await first.unmount()
  expect(readText('solvane_focus_lock')).toBe('0')

  passMinutes(10)
  const second = await open()
  await expect.element(second.getByRole('timer')).toHaveTextContent('15:00')
  await second.getByRole('button', { name: '返回' }).click()
  expect(onBack).not.toHaveBeenCalled()
  await second.unmount()

  passMinutes(30)
  const third = await open()
  await expect.element(third.getByRole('dialog', { name: '专注结束' })).toBeVisible()
  await third.getByRole('button', { name: '开始下一段' }).click()
  await expect.element(third.getByText('短休息')).toBeVisible()
  expect(readClock()).toMatchObject({ phase: 'short_break', isRunning: true, pomodoroCompleted: 1 })
})

test('adds a task once on a double tap, selects it, and hides it after midnight', async () => {
  const screen = await open()
  await screen.getByLabelText('新的专注任务').fill(' 写报告 ')
  await screen.getByRole('button', { name: '新建' }).dblClick()
  await expect.element(screen.getByText('当前任务：写报告')).toBeVisible()
  await expect.element(screen.getByLabelText('新的专注任务')).toHaveAttribute('aria-invalid', 'false')
  const tasks = focusTaskStore.getByDate(start)
  expect(tasks).toMatchObject([{ title: '写报告', dateKey: '2026-03-10', id: selectedTaskId.read() }])
  passMinutes(31)
  await expect.element(screen.getByText('先把今天最重要的一件事写下来，再开始计时。')).toBeVisible()
  await expect.element(screen.getByText('当前任务')).not.toBeInTheDocument()
})

test('keeps the title of a task in its field if it could not be saved', async () => {
  vi.spyOn(focusTaskStore, 'add').mockResolvedValueOnce(undefined)
  const screen = await open()
  await screen.getByLabelText('新的专注任务').fill('写报告')
  await screen.getByRole('button', { name: '新建' }).click()
  await screen.getByRole('button', { name: '知道了' }).click()
  await expect.element(screen.getByLabelText('新的专注任务')).toHaveValue('写报告')
})
