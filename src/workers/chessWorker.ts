import '@/utils/polyfills'
import { type ChessMove, findChessMove } from '@/games/board/chess/search'
import { handleRequests } from './handleRequests'

export type ChessEngineRequest = {
  fen: string
  depth: number
  /** The positions of the game so far. */
  history?: readonly string[]
  /** In centipawns: picks a random move among those at most that much worse than the best. */
  leeway?: number
}
/** `move` is `undefined` if there is no legal one. */
export type ChessEngineReply = { move?: ChessMove }

handleRequests(
  ({ fen, depth, history, leeway }: ChessEngineRequest): ChessEngineReply => ({
    move: findChessMove(fen, depth, history, Math.random, leeway),
  }),
)
