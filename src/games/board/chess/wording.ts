import type { ChessDifficulty } from './savedGame'

type Names = { choice: string; fact: string; record: string }

/** The names of each difficulty: as a choice, in the facts below the board, and in the history. */
export const DIFFICULTY_NAMES: Readonly<Record<ChessDifficulty, Names>> = {
  easy: { choice: '入门', fact: 'Easy', record: '简单' },
  medium: { choice: '中等', fact: 'Medium', record: '中等' },
  hard: { choice: '大师', fact: 'Hard', record: '困难' },
}
