import { generateSudokuPuzzle } from './generator'

export const benchmarks = {
  'hard sudokus': { operations: 1, run: () => generateSudokuPuzzle('hard') },
}
