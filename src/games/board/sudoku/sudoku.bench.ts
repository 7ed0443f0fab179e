import { generateSudokuPuzzle } from './sudokuGenerator'

export const benchmarks = {
  'hard sudokus': { operations: 1, run: () => generateSudokuPuzzle('hard') },
}
