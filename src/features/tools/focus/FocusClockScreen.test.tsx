import { Activity } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { readText } from '@/platform/keyValueStore'
import { Notices } from '@/ui/notices'
import { MINUTE_MS } from '@/utils/days'
import { FocusClockScreen } from './FocusClockScreen'
import { createClock, readClock, saveClock, startClock } from './focusClock'
import { focusSettings } from './focusSettings'
import { focusTaskStore, selectedTaskId } from './focusTaskStore'

const HALF_HOUR_BEFORE_MIDNIGHT = new Date(2026, 2, 10, 23, 30)
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: HALF_HOUR_BEFORE_MIDNIGHT }))
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})
const passMinutes = (minutes: number) => vi.setSystemTime(Date.now() + minutes * MINUTE_MS)

const open = (onBack = () => {}) =>
  render(
    <>
      <FocusClockScreen onBack={onBack} onOpenCountdown={() => {}} />
      <Notices />
    </>,
  )

test('a double tap on the start button does not pause the clock again', async () => {
  const screen = await open()
  await screen.getByRole('button', { name: '开始' }).dblClick()
  await expect.element(screen.getByRole('button', { name: '暂停' })).toBeVisible()
  expect(readClock()).toMatchObject({ isRunning: true })
})

test('locks the screen while a phase runs, until it is closed', async () => {
  const onBack = vi.fn()
  const screen = await open(onBack)
  await screen.getByRole('button', { name: '开始' }).click()
  await expect.poll(() => readText('solvane_focus_lock')).toBe('1')
  await screen.getByRole('button', { name: '返回' }).click()
  await expect.element(screen.getByText('正在专注，先点')).toBeVisible()
  expect(onBack).not.toHaveBeenCalled()
  await screen.unmount()
  expect(readText('solvane_focus_lock')).toBe('0')
})

test('a phase begins again if the date of the phone was set back', async () => {
  const screen = await open()
  await screen.getByRole('button', { name: '开始' }).click()
  passMinutes(-10_000)
  await expect.poll(() => readClock()!.endAt - Date.now()).toBeLessThanOrEqual(25 * MINUTE_MS)
})

test('a phase continues while the screen is closed, and its end is shown on return', async () => {
  const first = await open()
  await first.getByRole('button', { name: '开始' }).click()
  await expect.element(first.getByRole('button', { name: '暂停' })).toBeVisible()
  await first.unmount()

  passMinutes(10)
  const second = await open()
  await expect.element(second.getByRole('timer')).toHaveTextContent('15:00')
  await second.unmount()

  passMinutes(30)
  const third = await open()
  await expect.element(third.getByRole('dialog', { name: '专注结束' })).toBeVisible()
  await third.getByRole('button', { name: '开始下一段' }).click()
  await expect.element(third.getByText('短休息')).toBeVisible()
  expect(readClock()).toMatchObject({ phase: 'short_break', isRunning: true, pomodoroCompleted: 1 })
})

test('does not repeat the alarm when a screen that covered the clock closes', async () => {
  const vibrate = vi.spyOn(navigator, 'vibrate')
  saveClock(startClock(createClock('countdown', focusSettings.read()), focusSettings.read(), Date.now()))
  passMinutes(30)
  const draw = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <FocusClockScreen onBack={() => {}} onOpenCountdown={() => {}} />
    </Activity>
  )
  const screen = await render(draw('visible'))
  await expect.element(screen.getByRole('dialog', { name: '专注完成' })).toBeVisible()
  expect(vibrate).toHaveBeenCalled()
  await screen.rerender(draw('hidden'))
  // Longer than the alarm lasts.
  passMinutes(1)
  vibrate.mockClear()
  await screen.rerender(draw('visible'))
  await expect.element(screen.getByRole('dialog', { name: '专注完成' })).toBeVisible()
  expect(vibrate).not.toHaveBeenCalled()
})

test('adds a task once on a double tap, without an error for the emptied field, and selects it', async () => {
  const screen = await open()
  await screen.getByLabelText('新的专注任务').fill(' 写报告 ')
  await screen.getByRole('button', { name: '新建' }).dblClick()
  await expect.element(screen.getByText('当前任务：写报告')).toBeVisible()
  await expect.element(screen.getByLabelText('新的专注任务')).toHaveAttribute('aria-invalid', 'false')
  const tasks = focusTaskStore.getByDate(HALF_HOUR_BEFORE_MIDNIGHT)
  expect(tasks).toMatchObject([{ title: '写报告', dateKey: '2026-03-10', id: selectedTaskId.read() }])
})

test('an empty id deselects the task', () => {
  focusTaskStore.setSelected('a')
  expect(selectedTaskId.read()).toBe('a')
  focusTaskStore.setSelected('')
  expect(selectedTaskId.read()).toBeUndefined()
})

test('hides the tasks of a day after midnight, also the selected one', async () => {
  focusTaskStore.setSelected((await focusTaskStore.add('写报告'))!)
  const screen = await open()
  await expect.element(screen.getByText('当前任务：写报告')).toBeVisible()
  passMinutes(31)
  await expect.element(screen.getByText('先把今天最重要的一件事写下来，再开始计时。')).toBeVisible()
  await expect.element(screen.getByText('当前任务')).not.toBeInTheDocument()
})

test('keeps the title of a task in its field if it could not be saved', async () => {
  vi.spyOn(focusTaskStore, 'add').mockResolvedValueOnce(undefined)
  const screen = await open()
  await screen.getByLabelText('新的专注任务').fill('写报告')
  await screen.getByRole('button', { name: '新建' }).click()
  // Closes the alert.
  await screen.getByRole('button', { name: '知道了' }).click()
  await expect.element(screen.getByLabelText('新的专注任务')).toHaveValue('写报告')
})
