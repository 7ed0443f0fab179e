import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { BoardPoints } from './BoardPoints'

const CELLS = 10
const CELL_PX = 13

/** A board of 10 × 10 points. All points in row 5 are occupied. */
const drawBoard = async (onChoose: (row: number, column: number) => void) => {
  await render(
    <div style={{ position: 'relative', width: CELLS * CELL_PX, height: CELLS * CELL_PX }}>
      <BoardPoints
        label="棋盘"
        rows={CELLS}
        columns={CELLS}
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
  // Browsers capture only a pointer that is really pressed.
  vi.spyOn(board, 'setPointerCapture').mockImplementation(() => {})
  vi.spyOn(board, 'hasPointerCapture').mockReturnValue(true)
  const send = (type: string, row: number, column: number) => {
    const clientX = left + (column + 0.5) * CELL_PX
    const clientY = top + (row + 0.5) * CELL_PX
    board.children[0]!.dispatchEvent(
      new PointerEvent(type, { bubbles: true, isPrimary: true, pointerId: 1, clientX, clientY }),
    )
  }
  send('pointerdown', 2, 2)
  expect(choose).not.toHaveBeenCalled()
  send('pointermove', 2, 3)
  send('pointerup', 2, 3)
  // Occupied.
  send('pointerdown', 5, 2)
  send('pointerup', 5, 2)
  // Lifted below the board.
  send('pointerdown', 2, 2)
  send('pointerup', CELLS + 1, 2)
  expect(choose.mock.calls).toEqual([[2, 3]])
})

test('arrow keys move the focus from the middle of the board, and Enter chooses a point', async () => {
  const choose = vi.fn()
  await drawBoard(choose)
  await userEvent.keyboard('{Tab}{ArrowUp}{ArrowUp}{ArrowRight}{Enter}')
  expect(choose.mock.calls).toEqual([[3, 6]])
})
