/** The state of a game of chess, in which the user plays white. */

import { createTurnState, type TurnState } from '@/services/games/turns'
import { type ChessEnd, findChessEnd, type PlayedChessMove, START_FEN, turnOf } from './rules'
import type { ChessDifficulty, ChessSave } from './savedGame'

export const CHESS_USER_MOVE_SECONDS = 60
export const CHESS_USER_TOTAL_SECONDS = 300
const CHESS_AI_MOVE_SECONDS = 30
export const CHESS_LIMITS = {
  userMove: CHESS_USER_MOVE_SECONDS,
  userTotal: CHESS_USER_TOTAL_SECONDS,
  aiMove: CHESS_AI_MOVE_SECONDS,
}

export type ChessGame = TurnState & {
  fen: string
  /** The position after each move of either side. */
  history: readonly string[]
  difficulty: ChessDifficulty
  /** The user's last move, which stays marked on the board. The opponent's is only animated. */
  lastMove?: PlayedChessMove
  /** The opponent's last move, until the user has moved; for screen readers. */
  reply?: PlayedChessMove
  end?: ChessEnd
  /** Whether the engine, as the opponent, failed in this game. */
  hasEngineFailed: boolean
  /** Stays `true` if the end is undone, so that no game is recorded twice. */
  recorded: boolean
}

export const isUserToMove = ({ fen }: ChessGame) => turnOf(fen) === 'w'
/** Once the total time is used up, the game would be lost again a second later. */
export const canUndo = (game: ChessGame) =>
  isUserToMove(game) &&
  game.history.length > 0 &&
  game.thinking !== 'move' &&
  game.userTotalUsed < CHESS_USER_TOTAL_SECONDS
export const canAskForHint = (game: ChessGame) => isUserToMove(game) && !game.thinking && !game.end

export const NEW_CHESS_GAME = {
  ...createTurnState(CHESS_LIMITS),
  fen: START_FEN,
  history: [],
  lastMove: undefined,
  reply: undefined,
  end: undefined,
  hasEngineFailed: false,
  recorded: false,
} satisfies Partial<ChessGame>

/** A game lost on time continues, but isn't recorded again. The difficulty isn't saved, and is medium again. */
export function resumeChessGame({ fen, history, recorded }: ChessSave): ChessGame {
  const end = findChessEnd(fen, history)
  // Older saves don't have `recorded`, but a finished game was recorded when it ended.
  return { ...NEW_CHESS_GAME, fen, history, end, difficulty: 'medium', recorded: !!recorded || !!end }
}
