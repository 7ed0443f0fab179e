import '@/utils/polyfills'
import { RED } from '@/games/board/xiangqi/board'
import { findCasualMove } from '@/games/board/xiangqi/casualMove'
import { readBoard } from '@/games/board/xiangqi/notation'
import { SIDES, type XiangqiColor, type XiangqiMove } from '@/games/board/xiangqi/rules'
import { findBestMove, type SearchOptions } from '@/games/board/xiangqi/search'
import { handleRequests } from './handleRequests'

/** `board` has the format of saved games. */
export type XiangqiEngineRequest = SearchOptions & {
  board: string
  turn: XiangqiColor
  /** Picks a weaker move, for the easy level. */
  isCasual?: boolean
}
/** Evaluations are positive if red is ahead. */
export type EngineTopMove = { move: XiangqiMove; redEval: number }
export type XiangqiEngineReply = { bestMove?: XiangqiMove; redEval: number; topMoves: EngineTopMove[] }

handleRequests(({ board, turn, isCasual, ...options }: XiangqiEngineRequest): XiangqiEngineReply => {
  const side = SIDES[turn]
  const forRed = (score: number) => (side === RED ? score : -score)
  const findMove = isCasual ? findCasualMove : findBestMove
  const { bestMove, evalScore, topMoves } = findMove(readBoard(board), side, options)
  return {
    bestMove,
    redEval: forRed(evalScore),
    topMoves: topMoves.map(({ move, score }) => ({ move, redEval: forRed(score) })),
  }
})
