import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { achievementManager } from '@/services/games/achievementManager'
import { gameEvents } from '@/services/games/eventBus'
import { startGameRecords } from '@/services/games/start'
import { AchievementAnnouncer } from './AchievementAnnouncer'
import { AchievementsScreen } from './AchievementsScreen'
import { AchievementUnlockedPopup } from './AchievementUnlockedPopup'

beforeEach(() => {
  // Forgets the progress of the previous test, but also unsubscribes from the games.
  achievementManager.destroy()
  achievementManager.setupEventListeners()
  startGameRecords()
})
afterEach(() => void vi.useRealTimers())

test('updates the open screen after a game, and shows a popup above it', async () => {
  const screen = await render(
    <>
      <AchievementAnnouncer />
      <AchievementsScreen onBack={() => {}} />
    </>,
  )
  // The achievement for the first game is hidden until it is unlocked.
  const card = screen.getByRole('button', { name: /COMMON 进度 0\/1 / })
  await expect.element(card).toHaveTextContent('???')

  // 20 points for the game, 30 for winning it, and the maximum of 80 for its duration in seconds.
  gameEvents.gameCompleted({ gameId: 'sudoku', result: 'win', duration: 1500 })
  await expect.element(screen.getByRole('dialog', { name: '成就解锁！' })).toHaveTextContent('初次体验')
  // At once, as the popup closes automatically: a simulated tap could come too late.
  ;(screen.getByRole('button', { name: '太棒了！' }).element() as HTMLElement).click()

  // One of eleven achievements.
  await expect.element(screen.getByText('9%')).toBeVisible()
  await expect.element(screen.getByText('游戏等级 新手 • Lv.2 • 积分 130')).toBeVisible()
  await screen.getByRole('button', { name: /初次体验/ }).click()
  await expect.element(screen.getByRole('dialog', { name: '初次体验' })).toHaveTextContent('状态已解锁')
})

test('filters the achievements by category, but still shows the progress of all categories', async () => {
  const screen = await render(<AchievementsScreen onBack={() => {}} />)
  await screen.getByRole('group', { name: '成就分类' }).getByText('社交成就').click()
  await expect.element(screen.getByRole('button', { name: /社交达人/ })).toBeVisible()
  await expect.element(screen.getByRole('button', { name: /连胜王者/ })).not.toBeInTheDocument()
  await expect.element(screen.getByRole('button', { name: /挑战成就.*0\/4/ })).toBeVisible()
})

const UNLOCKED = { achievementId: 'first_game', achievementName: '初次体验', icon: 'star', points: 5, rewards: [] }

test('the popup has no heading for rewards if there are none', async () => {
  const screen = await render(<AchievementUnlockedPopup data={UNLOCKED} onClose={() => {}} />)
  await expect.element(screen.getByText('+5 成就点数')).toBeVisible()
  expect(screen.container.textContent).not.toContain('获得奖励')
})

test('closes the popup after three seconds, and restarts the time for another achievement', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const onClose = vi.fn()
  const show = (achievementName: string) => (
    <AchievementUnlockedPopup data={{ ...UNLOCKED, achievementName }} onClose={onClose} />
  )
  const screen = await render(show('初次体验'))
  vi.advanceTimersByTime(1000)
  await screen.rerender(show('高分达人'))
  vi.advanceTimersByTime(2999)
  expect(onClose).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(onClose).toHaveBeenCalledOnce()
})
