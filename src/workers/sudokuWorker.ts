import type { SudokuReply, SudokuRequest } from '@/games/board/sudoku/sudokuCourse'
import { generateSudokuPuzzle } from '@/games/board/sudoku/sudokuGenerator'
import { answerRequests } from './answerRequests'

answerRequests(({ difficulty }: SudokuRequest): SudokuReply => ({ puzzle: generateSudokuPuzzle(difficulty) }))
