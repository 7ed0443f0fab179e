import { BoardPoints } from '@/blocks/games/BoardPoints'
import type { GomokuCells, GomokuColour, GomokuMove } from './rules'

type GomokuBoardProps = {
  board: GomokuCells
  onMove: (row: number, col: number) => void
  currentPlayer: GomokuColour
  playerColor: GomokuColour
  gameOver: boolean
  aiThinking: boolean
  lastMove?: GomokuMove
}

/** In pixels, whatever the size of the board. */
const GOMOKU_GRID_LINE_WIDTH = 1.2
/** Diameter of a stone, relative to the distance between two lines. */
const GOMOKU_STONE_SCALE = 0.85
/** Only the smallest board has star points. */
const STARS: Readonly<Record<number, readonly (readonly [row: number, col: number])[]>> = {
  15: [
    [3, 3],
    [3, 11],
    [7, 7],
    [11, 3],
    [11, 11],
  ],
}
const nameStone = (stone?: GomokuColour | null) => (stone ? { black: '黑子', white: '白子' }[stone] : '空')

/** The board. One SVG unit is the distance between two lines. */
export function GomokuBoard({
  board,
  onMove,
  currentPlayer,
  playerColor,
  gameOver,
  aiThinking,
  lastMove,
}: GomokuBoardProps) {
  const size = board.length
  const lines = Array.from({ length: size }, (_, index) => `M1 ${index + 1}H${size}M${index + 1} 1V${size}`).join('')
  return (
    <div className="relative mx-auto aspect-square w-full max-w-[70dvh]">
      <svg viewBox={`0 0 ${size + 1} ${size + 1}`} className="block size-full rounded-control" aria-hidden>
        <rect width={size + 1} height={size + 1} fill="var(--color-board)" />
        <path
          d={lines}
          stroke="var(--color-board-line)"
          strokeWidth={GOMOKU_GRID_LINE_WIDTH}
          strokeLinecap="square"
          opacity="0.5"
          vectorEffect="non-scaling-stroke"
        />
        {STARS[size]?.map(([row, col]) => (
          <circle key={`${row} ${col}`} cx={col + 1} cy={row + 1} r="0.11" fill="var(--color-board-line)" />
        ))}
        {board.flatMap((cells, row) =>
          cells.map(
            (stone, col) =>
              stone && (
                <circle
                  key={`${row} ${col}`}
                  cx={col + 1}
                  cy={row + 1}
                  r={GOMOKU_STONE_SCALE / 2}
                  fill={`var(--color-stone-${stone})`}
                  className="origin-center scale-100 transition-transform duration-press [transform-box:fill-box] starting:scale-50"
                />
              ),
          ),
        )}
        {lastMove && (
          <circle
            cx={lastMove.col + 1}
            cy={lastMove.row + 1}
            r="0.16"
            fill="var(--color-cinnabar)"
            className="animate-breathe"
          />
        )}
      </svg>
      <BoardPoints
        label="棋盘"
        rows={size}
        columns={size}
        describe={(row, col) => `${row + 1}行${col + 1}列，${nameStone(board[row]![col])}`}
        canChoose={(row, col) => board[row]![col] === null}
        disabled={gameOver || aiThinking || currentPlayer !== playerColor}
        onChoose={onMove}
        // Half the distance between two lines, so that each crossing is in the middle of its cell.
        style={{ inset: `${50 / (size + 1)}%` }}
      />
    </div>
  )
}
