import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { BoardPoints } from './BoardPoints'

const drawBoard = async (onChoose: (row: number, column: number) => void) => {
  await render(
    <div style={{ position: 'relative', width: 130, height: 130 }}>
      <BoardPoints
        label="棋盘"
        rows={10}
        columns={10}
        describe={(row, column) => `${row},${column}`}
        canChoose={(row) => row !== 5}
        onChoose={onChoose}
        style={{ inset: 0 }}
      />
    </div>,
  )
  return page.getByRole('group', { name: '棋盘' }).element()
}

test('chooses the point where the finger lifts, unless it is occupied or off the board', async () => {
  const choose = vi.fn()
  const board = await drawBoard(choose)
  const { left, top } = board.getBoundingClientRect()
  vi.spyOn(board, 'setPointerCapture').mockImplementation(() => {})
  vi.spyOn(board, 'hasPointerCapture').mockReturnValue(true)
  const send = (type: string, x: number, y: number) =>
    board.children[0]!.dispatchEvent(
      new PointerEvent(type, { bubbles: true, isPrimary: true, pointerId: 1, clientX: left + x, clientY: top + y }),
    )
  send('pointerdown', 30, 30)
  expect(choose).not.toHaveBeenCalled()
  send('pointermove', 44, 38)
  send('pointerup', 44, 38)
  send('pointerdown', 30, 70)
  send('pointerup', 30, 70)
  send('pointerdown', 30, 30)
  send('pointerup', 30, 200)
  expect(choose.mock.calls).toEqual([[2, 3]])
})

test('arrow keys move the focus over the board, and Enter chooses a point', async () => {
  const choose = vi.fn()
  await drawBoard(choose)
  await userEvent.keyboard('{Tab}{ArrowUp}{ArrowUp}{ArrowRight}{Enter}')
  expect(choose.mock.calls).toEqual([[3, 6]])
})
