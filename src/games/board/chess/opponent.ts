/** The opponent in chess: the user's AI model or the engine. */

import type { Engine } from '@/services/games/engine'
import type { Opponent } from '@/services/games/turns'
import type { ChessEngineReply, ChessEngineRequest } from '@/workers/chessWorker'
import { getFallbackMove } from './rules'
import type { ChessDifficulty } from './savedGame'
import type { ChessMove } from './search'

export type ChessQuestion = {
  fen: string
  history: readonly string[]
  difficulty: ChessDifficulty
  isHint: boolean
}
export type ChessAnswer = {
  /** `undefined` if no hint was found. */
  move?: ChessMove
  /** Whether the engine failed, so that `move` is just any legal move. */
  hasEngineFailed?: boolean
}
export type ChessOpponent = Opponent<ChessQuestion, ChessAnswer>

const DEPTHS = { easy: 1, medium: 2, hard: 3 }
const REPLY_TIMEOUT_MS = 5000
/** How many centipawns an easy move may be worse than the best one: less than a knight. */
const EASY_LEEWAY = 250

/** With `askModel`, the user plays against their AI model, and the engine stands in if the model returns no move. */
export function createChessOpponent(
  engine: Engine<ChessEngineRequest, ChessEngineReply>,
  askModel?: (question: ChessQuestion) => Promise<ChessMove | undefined>,
): ChessOpponent {
  const askEngine = async ({ fen, history, difficulty, isHint }: ChessQuestion): Promise<ChessAnswer> => {
    const leeway = difficulty === 'easy' && !isHint ? EASY_LEEWAY : undefined
    try {
      const { move } = await engine.ask({ fen, history, depth: DEPTHS[difficulty], leeway }, REPLY_TIMEOUT_MS)
      return { move }
    } catch (error) {
      console.warn('The chess engine failed:', error)
      return isHint ? {} : { move: getFallbackMove(fen), hasEngineFailed: true }
    }
  }
  const { start, stop } = engine
  if (!askModel) return { start, stop, ask: askEngine }
  return {
    start,
    stop,
    // Without `hasEngineFailed`, even if the engine fails as the stand-in.
    ask: async (question) => ({ move: (await askModel(question)) ?? (await askEngine(question)).move }),
  }
}
