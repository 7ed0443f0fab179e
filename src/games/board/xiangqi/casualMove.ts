/** The easy level: plays any move that loses less than a horse. */

import { shuffle } from '@/utils/random'
import { type Board, fromOf, generateLegalMoves, movePiece, opponentOf, type Side, toOf } from './board'
import { MATE_SCORE } from './evaluation'
import { findBestMove, type SearchResult } from './search'

/** How much worse than the best move another may score; a horse is worth 400. */
export const CASUAL_LEEWAY = 250

/**
 * Shuffles the moves that are nearly as good as the best; the others follow, best first. `evalScore` stays the score of
 * the best move, as it evaluates the position.
 */
export function findCasualMove(
  position: Board,
  side: Side,
  { maxDepth }: { maxDepth: number },
  random = Math.random,
): SearchResult {
  const moves = generateLegalMoves(position, side)
    .map((move) => {
      const [from, to] = [fromOf(move), toOf(move)]
      const next = movePiece(position, from, to)
      const replySearch = { maxDepth: maxDepth - 1, timeLimitMs: Number.POSITIVE_INFINITY }
      return { move: { from, to }, score: -findBestMove(next, opponentOf(side), replySearch).evalScore }
    })
    .sort((a, b) => b.score - a.score)
  const evalScore = moves[0]?.score ?? -MATE_SCORE
  const count = moves.filter(({ score }) => score >= evalScore - CASUAL_LEEWAY).length
  const topMoves = [...shuffle(moves.slice(0, count), random), ...moves.slice(count)]
  return { bestMove: topMoves[0]?.move, evalScore, topMoves }
}
