import '@/utils/polyfills'
import type { SudokuReply, SudokuRequest } from '@/games/board/sudoku/sudokuController'
import { generateSudokuPuzzle } from '@/games/board/sudoku/sudokuGenerator'
import { handleRequests } from './handleRequests'

handleRequests(({ difficulty }: SudokuRequest): SudokuReply => ({ puzzle: generateSudokuPuzzle(difficulty) }))
