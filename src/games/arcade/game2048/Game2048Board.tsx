import { type ReactNode, useRef } from 'react'
import { SquareBoard } from '@/blocks/games/SquareBoard'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { useSwipe } from '@/ui/hooks/useSwipe'
import { animate2048Move } from './animateMove'
import type { Game2048Move } from './game2048Controller'
import { type Game2048Board as Board, type Game2048Direction, nameCell } from './game2048Rules'

const DARK_TEXT = '#1e293b'
const LIGHT_TEXT = '#ffffff'
const TILE_COLORS: Readonly<Record<number, readonly [tile: string, number: string]>> = {
  2: ['#e2e8f0', DARK_TEXT],
  4: ['#cbd5e1', DARK_TEXT],
  8: ['#ea580c', LIGHT_TEXT],
  16: ['#c2410c', LIGHT_TEXT],
  32: ['#9a3412', LIGHT_TEXT],
  64: ['#dc2626', LIGHT_TEXT],
  128: ['#fef08a', DARK_TEXT],
  256: ['#fde047', DARK_TEXT],
  512: ['#facc15', DARK_TEXT],
  1024: ['#fbbf24', DARK_TEXT],
  2048: ['#f59e0b', DARK_TEXT],
  4096: ['#9333ea', LIGHT_TEXT],
  8192: ['#7e22ce', LIGHT_TEXT],
}
const LARGEST_TILE_COLORS = ['#db2777', LIGHT_TEXT] as const
const EMPTY_CELL_COLORS = ['#04090b80']

/** The font size of a number, relative to its tile. */
function getFontShare(value: number) {
  if (value < 100) return 0.44
  return value < 1000 ? 0.36 : 0.28
}

type Game2048BoardProps = {
  grid: Board
  move?: Game2048Move
  onSwipe: (direction: Game2048Direction) => void
  panel?: ReactNode
}

export function Game2048Board({ grid, move, onSwipe, panel }: Game2048BoardProps) {
  const board = useRef<HTMLDivElement>(null)
  const size = grid.length
  const swipes = useSwipe({ minSwipeDistance: 40, maxSwipeTime: 400, preventDefault: true, onSwipe })
  useOnChange(move, () => {
    if (move && board.current) animate2048Move(board.current, size, move)
  })
  return (
    <SquareBoard {...swipes} className="select-none" panel={panel}>
      <div
        ref={board}
        role="img"
        aria-label={grid.map((row) => row.map((value) => value || '空').join(' ')).join('，')}
        className={`grid size-full rounded-panel border border-line bg-surface text-(length:--board-size) ${size === 4 ? 'gap-2 p-2' : 'gap-1 p-1'}`}
        style={{ gridTemplateColumns: `repeat(${size}, 1fr)`, gridTemplateRows: `repeat(${size}, 1fr)` }}
      >
        {grid.flatMap((row, rowIndex) =>
          row.map((value, column) => (
            <Tile key={nameCell(rowIndex, column)} cell={nameCell(rowIndex, column)} value={value} size={size} />
          )),
        )}
      </div>
    </SquareBoard>
  )
}

function Tile({ cell, value, size }: { cell: string; value: number; size: number }) {
  const [background, color] = value ? (TILE_COLORS[value] ?? LARGEST_TILE_COLORS) : EMPTY_CELL_COLORS
  return (
    <div
      data-cell={cell}
      className="grid min-w-0 place-items-center rounded-control font-semibold leading-none"
      style={{
        background,
        color,
        // Relative to the width of the board, which can't grow with the user's text size.
        fontSize: `calc(${getFontShare(value) / size}em / var(--text-zoom))`,
      }}
    >
      {value || ''}
    </div>
  )
}
