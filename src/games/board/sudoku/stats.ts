/** The user's sudoku score and rank. Harder levels unlock by points, or by solved puzzles of the level before. */

import { fallback, object, pipe, transform } from 'valibot'
import { storedValue } from '@/platform/storedValue'
import { CountSchema } from '@/services/games/gameLevels'
import type { SudokuDifficulty } from './generator'

export const SUDOKU_DIFFICULTIES = [
  { id: 'easy', label: '简单', from: 0 },
  { id: 'medium', label: '一般', from: 200 },
  { id: 'hard', label: '困难', from: 800 },
] as const satisfies readonly { id: SudokuDifficulty; label: string; from: number }[]

const SCORE_BASES = { easy: 100, medium: 200, hard: 300 }

/** Each whole second takes a point. */
export const scoreSudoku = (difficulty: SudokuDifficulty, timeSeconds: number) =>
  Math.max(0, SCORE_BASES[difficulty] - Math.floor(timeSeconds))

const SUDOKU_RANKS = [
  ['青铜', 0],
  ['白银', 200],
  ['黄金', 800],
  ['铂金', 2000],
  ['钻石', 5000],
  ['王者', 10000],
] as const

export const getSudokuRank = (totalScore: number) => SUDOKU_RANKS.findLast(([, from]) => totalScore >= from)![0]

export type SudokuProfile = {
  totalScore: number
  /** Solved puzzles. */
  completed: Readonly<Record<SudokuDifficulty, number>>
  rank: string
}

const ENOUGH_SOLVED = 4

/** Slow players earn few points, so solved puzzles unlock a level, too. */
export function isSudokuLevelOpen({ totalScore, completed }: SudokuProfile, difficulty: SudokuDifficulty): boolean {
  const level = SUDOKU_DIFFICULTIES.findIndex(({ id }) => id === difficulty)
  const before = SUDOKU_DIFFICULTIES[level - 1]
  return totalScore >= SUDOKU_DIFFICULTIES[level]!.from || (!!before && completed[before.id] >= ENOUGH_SOLVED)
}

const NONE_COMPLETED = { easy: 0, medium: 0, hard: 0 }
const SudokuProfileSchema = pipe(
  object({
    totalScore: CountSchema,
    completed: fallback(object({ easy: CountSchema, medium: CountSchema, hard: CountSchema }), NONE_COMPLETED),
  }),
  transform((profile): SudokuProfile => ({ ...profile, rank: getSudokuRank(profile.totalScore) })),
)

export const sudokuProfile = storedValue<SudokuProfile>('solvane_sudoku_profile_v1', SudokuProfileSchema, () => ({
  totalScore: 0,
  completed: NONE_COMPLETED,
  rank: getSudokuRank(0),
}))

export function addSudokuScore(
  { totalScore, completed }: SudokuProfile,
  difficulty: SudokuDifficulty,
  score: number,
): SudokuProfile {
  const total = totalScore + score
  return {
    totalScore: total,
    completed: { ...completed, [difficulty]: completed[difficulty] + 1 },
    rank: getSudokuRank(total),
  }
}
