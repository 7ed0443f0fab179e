import type { Engine } from '@/services/games/engine'
import type { ChessEngineReply, ChessEngineRequest } from '@/workers/chessWorker'
import type { ChessDifficulty } from './games'
import { getFallbackMove } from './rules'
import type { ChessMove } from './search'

/** Who plays the other side, and finds a hint for the person's. */

export type ChessQuestion = {
  fen: string
  history: readonly string[]
  difficulty: ChessDifficulty
  isHint: boolean
}
export type ChessAnswer = {
  /** Absent where no hint was found. */
  move?: ChessMove
  /** Whether the engine failed, so that the move is just a legal one. */
  isOffline?: boolean
}
export type ChessOpponent = {
  start: () => void
  stop: () => void
  /** Never fails, and has a move for its own side as long as there is one. */
  ask: (question: ChessQuestion) => Promise<ChessAnswer>
}

const DEPTHS = { easy: 1, medium: 2, hard: 3 }
const PATIENCE_MS = 5000
/** Beginners meet a player who overlooks what is worth less than a knight. */
const EASY_LEEWAY = 250

/** With a model, the engine plays only where that has no legal move. */
export const createChessOpponent = (
  engine: Engine<ChessEngineRequest, ChessEngineReply>,
  askModel?: (question: ChessQuestion) => Promise<ChessMove | undefined>,
): ChessOpponent => ({
  start: engine.start,
  stop: engine.stop,
  async ask(question) {
    const { fen, history, difficulty, isHint } = question
    const told = await askModel?.(question)
    if (told) return { move: told }
    try {
      const leeway = difficulty === 'easy' && !isHint ? EASY_LEEWAY : undefined
      const { move } = await engine.ask({ fen, history, depth: DEPTHS[difficulty], leeway }, PATIENCE_MS)
      return { move }
    } catch (error) {
      console.warn('The chess engine gives no move:', error)
      return isHint ? {} : { move: getFallbackMove(fen), isOffline: !askModel }
    }
  },
})
