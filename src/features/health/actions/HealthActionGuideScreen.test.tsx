import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { flushText, openStore, resetStoreForTests } from '@/platform/keyValueStore'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { actionPlan, buildDefaultActionPlan, loadActionCheckins, loadActionPlan } from '@/services/wellness/actionPlan'
import { HealthActionGuideScreen } from './HealthActionGuideScreen'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const Guide = ({ age = DEFAULT_USER_PROFILE.age }) => (
  <HealthActionGuideScreen
    profile={{ ...DEFAULT_USER_PROFILE, age }}
    onUpdateProfile={() => {}}
    onBack={() => {}}
    onOpenSurvey={() => {}}
  />
)

test('changes the check-ins of the new day after midnight, and of a past day that is selected', async () => {
  vi.useFakeTimers({ now: new Date('2026-03-01T23:59:50'), toFake: ['Date'] })
  const screen = await render(<Guide />)
  const checkOffFirst = () => screen.getByRole('button', { name: '未打卡' }).first().click()
  await checkOffFirst()
  await expect.element(screen.getByText('完成 1/7')).toBeVisible()

  vi.setSystemTime(new Date('2026-03-02T00:00:10'))
  await expect.element(screen.getByText('完成 0/7')).toBeVisible()
  await checkOffFirst()
  await expect.element(screen.getByText('已累计打卡 2 天')).toBeVisible()

  await screen.getByRole('button', { name: '前一天' }).click()
  // Removes the check-in of that day.
  await screen.getByRole('button', { name: /^已打卡/ }).click()
  expect(loadActionCheckins()).toEqual({ '2026-03-01': [], '2026-03-02': ['core_limit_sugar_1'] })
  // Selecting a past day also opens the history, with a button for each day.
  await expect.element(screen.getByRole('button', { name: /^02-28/ })).toBeVisible()
})

test('adapts the default plan when the user reaches another stage of life', async () => {
  const screen = await render(<Guide age={30} />)
  const before = loadActionPlan()!
  await screen.rerender(<Guide age={70} />)
  const after = loadActionPlan()!
  expect(after.tasks.map(({ id }) => id)).toEqual(before.tasks.map(({ id }) => id))
  expect(after.tasks[0]!.detail).not.toBe(before.tasks[0]!.detail)
})

test('keeps a saved plan without tasks', async () => {
  await actionPlan.write({ id: 'a', source: 'default', createdAt: '', summary: '', tasks: [] })
  const screen = await render(<Guide />)
  await expect.element(screen.getByText('完成 0/0')).toBeVisible()
  expect(loadActionPlan()?.tasks).toEqual([])
})

test('hides the age of the sample person', async () => {
  const screen = await render(<Guide />)
  await expect.element(screen.getByText('生理年龄 -- 岁')).toBeVisible()
  await expect.element(screen.getByText('岁阶段')).not.toBeInTheDocument()
})

test('shows the default plan if the saved one could not be read, but does not overwrite it', async () => {
  await openStore(() => {})
  await actionPlan.write({ id: 'mine', source: 'custom', createdAt: '', summary: '', tasks: [] })
  const unreadable = () => {
    throw new Error('Failed to read large value')
  }
  vi.spyOn(IDBObjectStore.prototype, 'get').mockImplementation(unreadable)
  vi.spyOn(IDBObjectStore.prototype, 'getAll').mockImplementation(unreadable)
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Starts the application again, now with an unreadable plan.
  resetStoreForTests()
  await openStore(() => {})
  const screen = await render(<Guide age={30} />)
  await expect.element(screen.getByText('完成 0/7')).toBeVisible()
  await screen.rerender(<Guide age={70} />)
  const { summary } = buildDefaultActionPlan({ age: 70 })
  await expect.element(screen.getByText(summary)).toBeVisible()

  // Waits until all changes have been written to the disk.
  await flushText(actionPlan.key)
  vi.restoreAllMocks()
  resetStoreForTests()
  await openStore(() => {})
  expect(loadActionPlan()?.id).toBe('mine')
})
