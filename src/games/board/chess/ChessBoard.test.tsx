import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { ChessBoard } from './ChessBoard'

const BEFORE = '4k3/8/8/4p3/3P4/8/8/4K3 b - - 0 1'
const AFTER_CAPTURE = '4k3/8/8/8/3p4/8/8/4K3 w - - 0 2'

test.each([
  ['moves a dragged piece', BEFORE, 1, [['d4', 'd5']]],
  ['ignores the drag of a piece that was captured meanwhile', AFTER_CAPTURE, 0, []],
])('%s', async (_, fenOnRelease, draggedPieces, moves) => {
  const onMove = vi.fn()
  const screen = await render(<ChessBoard fen={BEFORE} onMove={onMove} />)
  const board = screen.getByRole('group', { name: '棋盘' }).element()
  vi.spyOn(board, 'setPointerCapture').mockImplementation(() => {})
  vi.spyOn(board, 'hasPointerCapture').mockReturnValue(true)
  const { left, top, width } = board.getBoundingClientRect()
  const send = (type: string, row: number, column: number) => {
    const clientX = left + ((column + 0.5) * width) / 8
    const clientY = top + ((row + 0.5) * width) / 8
    board.dispatchEvent(new PointerEvent(type, { bubbles: true, isPrimary: true, pointerId: 1, clientX, clientY }))
  }
  send('pointerdown', 4, 3)
  send('pointermove', 3, 3)
  await screen.rerender(<ChessBoard fen={fenOnRelease} onMove={onMove} />)
  // Only the pieces that don't follow the finger are animated.
  const dragged = () => screen.container.querySelectorAll('svg path[stroke-linejoin]:not(.transition-transform)')
  expect(dragged()).toHaveLength(draggedPieces)
  send('pointerup', 3, 3)
  expect(onMove.mock.calls).toEqual(moves)
})

test('names the selected piece and its targets for screen readers', async () => {
  const screen = await render(<ChessBoard fen={AFTER_CAPTURE} onMove={() => {}} />)
  await screen.getByRole('button', { name: 'e1，白王' }).click()
  await expect.element(screen.getByRole('button', { name: 'e1，白王，已选中' })).toBeVisible()
  await expect.element(screen.getByRole('button', { name: 'e2，空，可走' })).toBeVisible()
  expect(screen.getByRole('button', { name: '可走' }).elements()).toHaveLength(5)
})
