import { type ReactNode, useLayoutEffect, useRef } from 'react'
import { SquareBoard } from '@/blocks/games/SquareBoard'
import { useSwipe } from '@/ui/hooks/useSwipe'
import { animate2048Move } from './animateMove'
import type { Game2048Move } from './game2048Controller'
import { type Game2048Board as Board, type Game2048Direction, nameCell } from './game2048Rules'

const DARK = '#1e293b'
const LIGHT = '#ffffff'
const TILES: Readonly<Record<number, readonly [tile: string, number: string]>> = {
  2: ['#e2e8f0', DARK],
  4: ['#cbd5e1', DARK],
  8: ['#ea580c', LIGHT],
  16: ['#c2410c', LIGHT],
  32: ['#9a3412', LIGHT],
  64: ['#dc2626', LIGHT],
  128: ['#fef08a', DARK],
  256: ['#fde047', DARK],
  512: ['#facc15', DARK],
  1024: ['#fbbf24', DARK],
  2048: ['#f59e0b', DARK],
  4096: ['#9333ea', LIGHT],
  8192: ['#7e22ce', LIGHT],
}
const LARGEST = ['#db2777', LIGHT] as const

/** The font size of a number, relative to its tile. */
const getShare = (value: number) => (value < 100 ? 0.44 : value < 1000 ? 0.36 : 0.28)

type Game2048BoardProps = {
  grid: Board
  move?: Game2048Move
  onSwipe: (direction: Game2048Direction) => void
  panel?: ReactNode
}

export function Game2048Board({ grid, move, onSwipe, panel }: Game2048BoardProps) {
  const board = useRef<HTMLDivElement>(null)
  const size = grid.length
  const swipes = useSwipe({ minSwipeDistance: 40, maxSwipeTime: 400, onSwipe })
  useLayoutEffect(() => {
    if (move && board.current) animate2048Move(board.current, size, move)
  }, [move, size])
  return (
    // `touchAction` keeps two thumbs on the board from zooming the page.
    <SquareBoard {...swipes} className="select-none" style={{ touchAction: 'pan-x pan-y' }} panel={panel}>
      <div
        ref={board}
        role="img"
        aria-label={grid.map((row) => row.map((value) => value || '空').join(' ')).join('，')}
        className={`grid size-full rounded-panel border border-line bg-surface text-[length:min(100cqw,100cqh)] ${size === 4 ? 'gap-2 p-2' : 'gap-1 p-1'}`}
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
  const [background, color] = value ? (TILES[value] ?? LARGEST) : ['#04090b80']
  return (
    <div
      data-cell={cell}
      className="grid min-w-0 place-items-center rounded-control font-semibold leading-none"
      style={{
        background,
        color,
        // Relative to the width of the board, which can't grow with the user's text size.
        fontSize: `calc(${getShare(value) / size}em / var(--text-zoom))`,
      }}
    >
      {value || ''}
    </div>
  )
}
