import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { favoriteGames, GameRecordsStore } from '@/services/games/gameRecords'
import { GamesHubScreen } from './GamesHubScreen'
import { HUB_GAMES } from './hub/hubEntries'

test('a tap on a star adds a favourite, a tap beside it opens the game', async () => {
  const open = vi.fn()
  await render(<GamesHubScreen onNavigateToGame={open} onOpenOverlay={vi.fn()} />)
  // Gomoku is one of the games that the hub shows before it is expanded.
  const gomoku = HUB_GAMES.findIndex(({ id }) => id === 'gomoku')
  await page.getByRole('button', { name: '收藏游戏' }).nth(gomoku).click()
  await expect.element(page.getByRole('button', { name: '取消收藏' })).toBeVisible()
  expect(favoriteGames.read()).toMatchObject([{ id: 'gomoku', title: '五子棋对战' }])
  expect(open).not.toHaveBeenCalled()

  await page.getByRole('button', { name: /^五子棋对战/ }).click()
  expect(open.mock.calls).toEqual([['gomoku']])
})

test('updates the statistics when a game is recorded', async () => {
  await render(<GamesHubScreen onNavigateToGame={vi.fn()} onOpenOverlay={vi.fn()} />)
  await expect.element(page.getByRole('button', { name: '0% 胜率', exact: true })).toBeVisible()
  void GameRecordsStore.saveGomokuRecord({ id: 'a', createdAt: 1, result: 'win' })
  await expect.element(page.getByRole('button', { name: '100% 胜率' })).toBeVisible()
})
