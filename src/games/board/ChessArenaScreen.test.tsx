import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Notices } from '@/ui/notices'
import { ChessArenaScreen } from './ChessArenaScreen'

test('removes the undo offer for a new game when the user switches to another tab', async () => {
  const screen = await render(
    <>
      <ChessArenaScreen onBack={() => {}} />
      <Notices />
    </>,
  )
  await screen.getByRole('tab', { name: '国际象棋' }).click()
  await screen.getByRole('button', { name: 'e2，白兵' }).click()
  await screen.getByRole('button', { name: 'e4，空' }).click()
  await screen.getByRole('button', { name: '新的一局' }).click()
  const undo = screen.getByRole('button', { name: '撤销' })
  await expect.element(undo).toBeVisible()
  await screen.getByRole('tab', { name: '中国象棋' }).click()
  expect(undo.query()).toBeNull()
})

test('moves pieces by tap and by drag, gets replies, and keeps the game while the other tab is open', async () => {
  const screen = await render(<ChessArenaScreen onBack={() => {}} />)
  await screen.getByRole('tab', { name: '国际象棋' }).click()
  const square = (name: string) => screen.getByRole('button', { name })
  await square('e2，白兵').click()
  await square('e4，空').click()
  await expect.element(square('e4，白兵')).toBeInTheDocument()
  const undo = screen.getByRole('button', { name: '悔棋' })
  // Enabled once the opponent has replied.
  await expect.element(undo).toBeEnabled()

  await undo.click()
  await expect.element(square('e2，白兵')).toBeInTheDocument()
  await userEvent.dragAndDrop(square('g1，白马'), square('f3，空'))
  await expect.element(square('f3，白马')).toBeInTheDocument()
  await expect.element(undo).toBeEnabled()

  await screen.getByRole('tab', { name: '中国象棋' }).click()
  await screen.getByRole('tab', { name: '国际象棋' }).click()
  await expect.element(square('f3，白马')).toBeInTheDocument()
})
