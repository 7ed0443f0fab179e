import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { GoalsScreen } from './GoalsScreen'
import { fillGoal, findGoal, type GoalDraft, goalList } from './goals'
import { reflectEntries, unsavedReviews } from './reflections'
import { showReview } from './reviewRequest'

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 23, 23, 59) }))
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const noop = () => {}
const open = () =>
  render(<GoalsScreen profile={DEFAULT_USER_PROFILE} onBack={noop} onOpenTimeAware={noop} onOpenDiary={noop} />)

async function openReview() {
  const screen = await open()
  await screen.getByRole('tab', { name: 'Reflect' }).click()
  return { screen, wins: screen.getByLabelText('成就（Wins）') }
}

/** Saves a goal of the current week. */
async function saveGoal(fields: Partial<GoalDraft>) {
  const draft: GoalDraft = {
    title: '跑步',
    keyResults: [],
    mode: 'count',
    target: 3,
    current: 0,
    unit: '次',
    ...fields,
  }
  const goal = fillGoal({ periodType: 'week', periodKey: '2026-W52' }, draft)
  await goalList.write([goal])
  return goal
}

test('editing a goal removes emptied key results, and keeps the fourth, which the form does not show', async () => {
  const goal = await saveGoal({ keyResults: ['一', '二', '三', '四'] })
  const screen = await open()
  await screen.getByRole('button', { name: '编辑 跑步' }).click()
  await screen.getByLabelText('关键结果 2').fill('')
  await screen.getByRole('button', { name: '保存', exact: true }).click()
  await expect.poll(() => findGoal(goal.id)?.keyResults).toEqual(['一', '三', '四'])
  expect(findGoal(goal.id)?.createdAt).toBe(goal.createdAt)
})

test('keeps the progress of a goal if the new one is not a number', async () => {
  const goal = await saveGoal({ current: 2 })
  const screen = await open()
  await screen.getByRole('button', { name: '编辑 跑步' }).click()
  const progress = screen.getByLabelText('完成进度')
  await progress.fill('3次')
  await screen.getByRole('button', { name: '保存', exact: true }).click()
  await expect.element(screen.getByText('请先改正标出的数字')).toBeVisible()
  expect(findGoal(goal.id)?.current).toBe(2)
  await progress.fill('３')
  await screen.getByRole('button', { name: '保存', exact: true }).click()
  await expect.poll(() => findGoal(goal.id)?.current).toBe(3)
})

test('a goal that is changed to percent gets the target 100, and keeps its progress', async () => {
  const goal = await saveGoal({ mode: 'count', target: 3, current: 1 })
  const screen = await open()
  await screen.getByRole('button', { name: '编辑 跑步' }).click()
  await screen.getByRole('radio', { name: '百分比' }).click()
  await screen.getByRole('button', { name: '保存', exact: true }).click()
  await expect.poll(() => findGoal(goal.id)).toMatchObject({ mode: 'percent', target: 100, current: 1 })
})

test('a double tap checks a goal in only once', async () => {
  const goal = await saveGoal({ current: 1 })
  const { screen } = await openReview()
  await screen.getByRole('checkbox', { name: '跑步' }).dblClick()
  expect(findGoal(goal.id)?.current).toBe(2)
})

test('an unsaved review stays open after midnight until it is saved and the user returns to the app', async () => {
  const { screen, wins } = await openReview()
  await wins.fill('早起')
  vi.setSystemTime(new Date(2026, 11, 24, 0, 1))
  await expect.element(screen.getByRole('button', { name: '12月23日' })).toHaveTextContent('昨天')
  await screen.getByRole('button', { name: '保存*' }).click()
  await expect.poll(() => reflectEntries.read()).toMatchObject([{ dateKey: '2026-12-23', wins: '早起' }])
  await expect.element(wins).toHaveValue('早起')
  // Sent by the browser when the user returns to the app.
  document.dispatchEvent(new Event('visibilitychange'))
  await expect.element(screen.getByRole('button', { name: '12月24日' })).toHaveTextContent('今天')
  await expect.element(wins).toHaveValue('')
})

test('changes the day if unsaved text is discarded, but not if the question is closed or saving fails', async () => {
  const { screen, wins } = await openReview()
  const previousDay = screen.getByRole('button', { name: '前一天' })
  await wins.fill('早起')

  await previousDay.click()
  await screen.getByRole('button', { name: '关闭' }).click()
  await expect.element(wins).toHaveValue('早起')

  vi.spyOn(reflectEntries, 'change').mockResolvedValueOnce(false)
  await previousDay.click()
  await screen.getByRole('button', { name: '保存', exact: true }).click()
  await expect.element(screen.getByRole('button', { name: '12月23日' })).toBeVisible()
  await expect.element(wins).toHaveValue('早起')

  await previousDay.click()
  await screen.getByRole('button', { name: '不保存' }).click()
  await expect.element(screen.getByRole('button', { name: '12月22日' })).toBeVisible()
  expect(unsavedReviews.read()).toEqual({})
})

test('keeps unsaved text after the screen closes, and links to its day', async () => {
  const { screen, wins } = await openReview()
  await wins.fill('早起')
  await screen.unmount()
  vi.setSystemTime(new Date(2026, 11, 24, 7))
  const later = await openReview()
  await later.screen.getByRole('button', { name: '12月23日的复盘还没有保存' }).click()
  await expect.element(later.wins).toHaveValue('早起')
})

test('shows the day selected in the diary list, even if the same one is selected again', async () => {
  const screen = await open()
  showReview('2026-12-01')
  await expect.element(screen.getByRole('button', { name: '12月1日' })).toBeVisible()
  await screen.getByRole('button', { name: '前一天' }).click()
  await expect.element(screen.getByRole('button', { name: '11月30日' })).toBeVisible()
  showReview('2026-12-01')
  await expect.element(screen.getByRole('button', { name: '12月1日' })).toBeVisible()
})

test('keeps the selected period while another tab is open', async () => {
  const screen = await open()
  await screen.getByText('本月').click()
  await screen.getByRole('tab', { name: 'Reflect' }).click()
  await screen.getByRole('tab', { name: 'Goals' }).click()
  await expect.element(screen.getByText('2026-12')).toBeVisible()
})
