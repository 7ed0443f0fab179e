/** Generates puzzles with one solution, and with the number of empty cells of their difficulty. */

import { shuffle } from '@/utils/random'
import { SUDOKU_DIGITS, type SudokuGrid } from './rules'

export type SudokuDifficulty = 'easy' | 'medium' | 'hard'
export type SudokuPuzzle = {
  /** The given digits. */
  initial: SudokuGrid
  solution: SudokuGrid
  difficulty: SudokuDifficulty
}

const HOLE_TARGETS = { easy: 40, medium: 50, hard: 55 }

/** The solver works on a flat list of the 81 cells. Sets of digits are bit masks. */
type Cells = readonly number[]
const CELL_COUNT = 81
const ALL_DIGITS = 0b111111111
const DIGIT_COUNTS = Array.from(
  { length: ALL_DIGITS + 1 },
  (_, digits) => digits.toString(2).replaceAll('0', '').length,
)

const rowOf = (cell: number) => Math.floor(cell / 9)
/** Indices of a cell's row, column and box in a list of all 27 units: rows, columns, then boxes. */
const UNITS_OF = Array.from({ length: CELL_COUNT }, (_, cell) => {
  const [row, col] = [rowOf(cell), cell % 9]
  return [row, 9 + col, 18 + 3 * Math.floor(row / 3) + Math.floor(col / 3)] as const
})

/**
 * Finds the first `limit` solutions by backtracking. Filling the cell with the fewest candidates next keeps the search
 * short.
 */
function solve(puzzle: Cells, limit: number, orderDigits: () => readonly number[] = () => SUDOKU_DIGITS): Cells[] {
  const cells = [...puzzle]
  /** The digits in each unit. */
  const usedDigits = Array<number>(27).fill(0)
  const toggle = (cell: number, digit: number) => {
    for (const unit of UNITS_OF[cell]!) usedDigits[unit]! ^= 1 << (digit - 1)
  }
  for (const [cell, digit] of cells.entries()) if (digit) toggle(cell, digit)

  const solutions: Cells[] = []
  const fill = () => {
    let next = -1
    let candidates = 0
    let fewest = 10
    for (let cell = 0; cell < CELL_COUNT && fewest > 1; cell++) {
      if (cells[cell]) continue
      const [row, col, box] = UNITS_OF[cell]!
      const digits = ALL_DIGITS & ~(usedDigits[row]! | usedDigits[col]! | usedDigits[box]!)
      if (DIGIT_COUNTS[digits]! >= fewest) continue
      next = cell
      candidates = digits
      fewest = DIGIT_COUNTS[digits]!
    }
    if (next < 0) {
      solutions.push([...cells])
      return
    }
    for (const digit of orderDigits()) {
      if (!(candidates & (1 << (digit - 1)))) continue
      cells[next] = digit
      toggle(next, digit)
      fill()
      toggle(next, digit)
      cells[next] = 0
      if (solutions.length === limit) return
    }
  }
  fill()
  return solutions
}

const toGrid = (cells: Cells): SudokuGrid => Array.from({ length: 9 }, (_, row) => cells.slice(9 * row, 9 * row + 9))

/** Takes the 81 cells as a flat list. */
export const hasUniqueSolution = (cells: Cells) => solve(cells, 2).length === 1

export function generateSudokuPuzzle(difficulty: SudokuDifficulty, random = Math.random): SudokuPuzzle {
  const solution = solve(Array(CELL_COUNT).fill(0), 1, () => shuffle(SUDOKU_DIGITS, random))[0]!
  const cells = [...solution]
  let holes = 0
  for (const cell of shuffle([...cells.keys()], random)) {
    cells[cell] = 0
    if (!hasUniqueSolution(cells)) {
      cells[cell] = solution[cell]!
      continue
    }
    holes++
    if (holes === HOLE_TARGETS[difficulty]) return { initial: toGrid(cells), solution: toGrid(solution), difficulty }
  }
  // Some grids need more digits than that to stay unique.
  return generateSudokuPuzzle(difficulty, random)
}
