import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { habitStore } from '@/features/tools/habits/habitStore'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { getDateKey } from '@/utils/days'
import { TimeAwareCard } from './TimeAwareCard'
import { TimeAwarePage } from './TimeAwarePage'

// Stops the clock, so that only a change of the habits can update the screen.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] }))
afterEach(() => void vi.useRealTimers())

const props = {
  profile: DEFAULT_USER_PROFILE,
  onUpdateProfile: () => {},
  onBack: () => {},
  onOpenPage: () => {},
  onOpenFocus: () => {},
  onOpenTasks: () => {},
  onOpenHabit: () => {},
  onOpenGoals: () => {},
}

test.each([
  ['card', TimeAwareCard, /习惯 1/, /习惯 0/],
  ['page', TimeAwarePage, '未打卡', '已打卡'],
])('the time %s updates as soon as a habit is checked off', async (_name, Screen, before, after) => {
  await habitStore.addHabit({ name: '喝水', description: '' })
  const screen = await render(<Screen {...props} />)
  await expect.element(screen.getByText(before)).toBeInTheDocument()
  await habitStore.toggleHabitCompletion(habitStore.read()[0]!.id, getDateKey())
  await expect.element(screen.getByText(after)).toBeInTheDocument()
})
