import { type ChessMove, findChessMove } from '@/games/board/chess/search'
import { handleRequests } from './handleRequests'

export type ChessEngineRequest = {
  fen: string
  depth: number
  /** The positions of the game so far. */
  history?: readonly string[]
  /** How much worse than the best its move may be. */
  leeway?: number
}
/** There is no move when the side to move has none. */
export type ChessEngineReply = { move?: ChessMove }

handleRequests(
  ({ fen, depth, history, leeway }: ChessEngineRequest): ChessEngineReply => ({
    move: findChessMove(fen, depth, history, Math.random, leeway),
  }),
)
