import '@/utils/polyfills'
import type { SudokuReply, SudokuRequest } from '@/games/board/sudoku/controller'
import { generateSudokuPuzzle } from '@/games/board/sudoku/generator'
import { handleRequests } from './handleRequests'

handleRequests(({ difficulty }: SudokuRequest): SudokuReply => ({ puzzle: generateSudokuPuzzle(difficulty) }))
