/** The rules of 2048. */

import { pickAtRandom } from '@/utils/random'

export const GAME2048_DIFFICULTIES = {
  easy: { size: 4, label: '简单', winTarget: 512 },
  medium: { size: 5, label: '中等', winTarget: 2048 },
  hard: { size: 6, label: '困难', winTarget: 4096 },
} as const
export type Game2048Difficulty = keyof typeof GAME2048_DIFFICULTIES

/** Rows from the top, each from the left. An empty cell is 0. */
export type Game2048Board = readonly (readonly number[])[]

export type Game2048State = {
  grid: Game2048Board
  /** The sum of all tiles that merges have made. */
  score: number
  gameOver: boolean
  won: boolean
  /** At least one move was made. */
  moved: boolean
}

/** The step of a tile to the next column and row. */
export const DIRECTION_STEPS = { up: [0, -1], down: [0, 1], left: [-1, 0], right: [1, 0] } as const
export type Game2048Direction = keyof typeof DIRECTION_STEPS

/** How many columns and rows a tile has moved. */
type Displacement = { dx: number; dy: number }

/** The data for the animation of a move. Cells are named by row and column: "0-3". */
export type Game2048Motion = {
  movedCells: Readonly<Record<string, Displacement>>
  mergedCells: Readonly<Record<string, true>>
  /** How strongly the board shakes, from 0 to 1. */
  impact: number
}

export type Game2048MoveResult = {
  board: Game2048Board
  points: number
  moved: boolean
  /** A merge has created the tile that wins the game. */
  reached: boolean
  motion: Game2048Motion
}

/** How strongly each moved and each merged tile shakes the board. */
const IMPACT_OF_MOVE = 0.08
const IMPACT_OF_MERGE = 0.22

export const nameCell = (row: number, col: number) => `${row}-${col}`
const getDistance = ({ dx, dy }: Displacement) => Math.abs(dx) + Math.abs(dy)

export function move2048Board(
  before: Game2048Board,
  direction: Game2048Direction,
  size: number,
  winTarget: number,
): Game2048MoveResult {
  const board = before.map((row) => [...row])
  const movedCells: Record<string, Displacement> = {}
  const mergedCells: Record<string, true> = {}
  const [stepX, stepY] = DIRECTION_STEPS[direction]
  let points = 0
  let reached = false

  /** Of two tiles that merge, records the one that has moved further. */
  const recordDisplacement = (row: number, col: number, displacement: Displacement) => {
    const cell = nameCell(row, col)
    const earlier = movedCells[cell]
    if (!earlier || getDistance(displacement) >= getDistance(earlier)) movedCells[cell] = displacement
  }
  const slide = (startRow: number, startCol: number) => {
    const value = board[startRow]![startCol]!
    let [row, col] = [startRow, startCol]
    while (board[row + stepY]?.[col + stepX] === 0) {
      row += stepY
      col += stepX
    }
    const next = nameCell(row + stepY, col + stepX)
    const canMerge = board[row + stepY]?.[col + stepX] === value && !mergedCells[next]
    if (canMerge) {
      row += stepY
      col += stepX
      mergedCells[next] = true
      points += 2 * value
      reached ||= 2 * value >= winTarget
    }
    if (row === startRow && col === startCol) return
    board[startRow]![startCol] = 0
    board[row]![col] = canMerge ? 2 * value : value
    recordDisplacement(row, col, { dx: col - startCol, dy: row - startRow })
  }

  // Slides the tiles that are nearest to the target edge first.
  const order = Array.from({ length: size }, (_, index) => index)
  const rows = direction === 'down' ? order.toReversed() : order
  const columns = direction === 'right' ? order.toReversed() : order
  for (const row of rows) {
    for (const col of columns) if (board[row]![col] !== 0) slide(row, col)
  }
  const movedCount = Object.keys(movedCells).length
  const impact = IMPACT_OF_MOVE * movedCount + IMPACT_OF_MERGE * Object.keys(mergedCells).length
  return {
    board,
    points,
    moved: movedCount > 0,
    reached,
    motion: { movedCells, mergedCells, impact: Math.min(1, impact) },
  }
}

const SHARE_OF_TWOS = 0.9

export function spawn2048Tile(game: Game2048State, random = Math.random): Game2048State {
  const emptyCells = game.grid.flatMap((cells, row) =>
    cells.flatMap((value, col) => (value === 0 ? [nameCell(row, col)] : [])),
  )
  if (emptyCells.length === 0) return game
  const chosen = pickAtRandom(emptyCells, random)
  const value = random() < SHARE_OF_TWOS ? 2 : 4
  const grid = game.grid.map((cells, row) =>
    cells.map((current, col) => (nameCell(row, col) === chosen ? value : current)),
  )
  return { ...game, grid }
}

export function new2048Game(size: number, random = Math.random): Game2048State {
  const grid = Array.from({ length: size }, () => Array.from({ length: size }, () => 0))
  const empty = { grid, score: 0, gameOver: false, won: false, moved: false }
  return spawn2048Tile(spawn2048Tile(empty, random), random)
}

export const has2048NoMoves = (board: Game2048Board): boolean =>
  board.every((cells, row) =>
    cells.every((value, col) => value !== 0 && value !== cells[col + 1] && value !== board[row + 1]?.[col]),
  )
