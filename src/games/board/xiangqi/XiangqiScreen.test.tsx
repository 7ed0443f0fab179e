import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { readPoint } from './testMoves'
import { XiangqiScreen } from './XiangqiScreen'

test('plays against the engine, and resumes the game after a remount', async () => {
  const screen = await render(<XiangqiScreen />)
  const board = screen.getByRole('group', { name: '棋盘' })
  await board.getByRole('button', { name: '红炮' }).nth(1).click()
  await board.getByRole('button').nth(readPoint('e7')).click()
  await expect.element(screen.getByText('1. 红炮 h7→e7')).toBeVisible()
  await expect.element(screen.getByText('步数：2')).toBeVisible()
  await screen.unmount()

  const again = await render(<XiangqiScreen />)
  await expect.element(again.getByText('步数：2')).toBeVisible()
  await expect.element(again.getByText('红方行棋')).toBeVisible()
})

test("plays a hint as the user's move, and clears the selection", async () => {
  const screen = await render(<XiangqiScreen />)
  // An empty point can be tapped only while a piece is selected.
  const emptyPoint = screen.getByRole('group', { name: '棋盘' }).getByRole('button').nth(readPoint('e4'))
  await screen.getByRole('button', { name: '红马' }).first().click()
  await expect.element(emptyPoint).toHaveAttribute('aria-disabled', 'false')
  const secondMove = screen.getByText('步数：2')
  // On a busy machine the search can time out, so the hint is requested again.
  const askForHint = async () => {
    if (!secondMove.query()) await screen.getByRole('button', { name: 'AI 提示' }).click()
    await expect.element(secondMove, { timeout: 6000 }).toBeVisible()
  }
  await vi.waitFor(askForHint, { timeout: 30_000 })
  await expect.element(screen.getByText('，你走了1. 红')).toBeInTheDocument()
  await expect.element(emptyPoint).toHaveAttribute('aria-disabled', 'true')
})
