import { Activity } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { animate2048Move } from './animateMove'
import { Game2048Board } from './Game2048Board'
import { Game2048Screen } from './Game2048Screen'
import type { Game2048Move } from './game2048Controller'
import { new2048Game } from './game2048Rules'

vi.mock(import('@/games/arcade/game2048/animateMove'), { spy: true })

const GRID = new2048Game(4).grid

test('animates each move once, even if another screen has covered the board', async () => {
  const game = (move: Game2048Move, mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <Game2048Board grid={GRID} move={move} onSwipe={() => {}} />
    </Activity>
  )
  const move: Game2048Move = { direction: 'left', movedCells: {}, mergedCells: {}, impact: 0 }
  const screen = await render(game(move, 'visible'))
  await screen.rerender(game(move, 'hidden'))
  await screen.rerender(game(move, 'visible'))
  expect(animate2048Move).toHaveBeenCalledTimes(1)
  await screen.rerender(game({ ...move }, 'visible'))
  expect(animate2048Move).toHaveBeenCalledTimes(2)
})

test('screen readers, which use swipes themselves, have buttons for the moves', async () => {
  const screen = await render(<Game2048Screen onBack={() => {}} />)
  const board = screen.getByRole('img')
  const before = board.element().ariaLabel
  // One of the two may be impossible.
  for (const name of ['上移', '下移']) (screen.getByRole('button', { name }).element() as HTMLElement).click()
  await expect.element(board).not.toHaveAttribute('aria-label', before)
})
