import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { favoriteGames, GameRecordsStore } from '@/services/games/gameRecords'
import { GamesHubScreen } from './GamesHubScreen'

test('adds a favourite without opening the game, and updates the statistics', async () => {
  const open = vi.fn()
  await render(<GamesHubScreen onNavigateToGame={open} onOpenOverlay={open} />)
  await page.getByRole('button', { name: '收藏游戏' }).nth(3).click()
  await expect.element(page.getByRole('button', { name: '取消收藏' })).toBeVisible()
  expect(favoriteGames.read()).toMatchObject([{ id: 'gomoku', title: '五子棋对战' }])
  expect(open).not.toHaveBeenCalled()

  void GameRecordsStore.saveGomokuRecord({ id: 'a', createdAt: 1, result: 'win' })
  await expect.element(page.getByRole('button', { name: '100% 胜率' })).toBeVisible()
  await page.getByRole('button', { name: /^五子棋对战/ }).click()
  expect(open.mock.calls).toEqual([['gomoku']])
})
