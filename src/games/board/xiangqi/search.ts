/** Alpha-beta search with a transposition table. */

import { type Board, fromOf, generateLegalMoves, type Move, mapPieces, opponentOf, RED, type Side, toOf } from './board'
import { evaluateXiangqiBoard, MATE_SCORE, XIANGQI_PIECE_VALUES } from './evaluation'
import type { XiangqiMove } from './rules'

export type SearchOptions = {
  /** Search depth, counting the moves of both sides. */
  maxDepth: number
  timeLimitMs: number
  /** How many of the best moves to return. */
  topN?: number
}
/** A move with its score for the side that plays it. */
export type ScoredMove = { move: XiangqiMove; score: number }
export type SearchResult = {
  bestMove?: XiangqiMove
  /** The score of the best move; -Infinity if the time ran out before the search completed depth 1. */
  evalScore: number
  topMoves: ScoredMove[]
}

/** The upper limit of `topN`. */
export const TOP_MOVES_LIMIT = 6
const POSITIONS_PER_CLOCK_CHECK = 256

class TimeIsUp extends Error {}

/** Iterative deepening; returns the result of the last completed depth. */
export function findBestMove(
  position: Board,
  side: Side,
  { maxDepth, timeLimitMs, topN = 3 }: SearchOptions,
): SearchResult {
  const board = position.slice()
  const moves = generateLegalMoves(board, side)
  if (moves.length === 0) return { evalScore: -MATE_SCORE, topMoves: [] }

  const table = createTranspositionTable()
  const end = performance.now() + timeLimitMs
  let visited = 0

  /** The score of the board for the side to move, exact if it lies between `alpha` and `beta`. */
  function negamax(mover: Side, depth: number, alpha: number, beta: number, ply: number): number {
    if (visited++ % POSITIONS_PER_CLOCK_CHECK === 0 && performance.now() > end) throw new TimeIsUp()
    const key = hashXiangqiBoard(board, mover)
    const cached = table.get(key)
    let low = alpha
    let high = beta
    if (cached && cached.depth >= depth) {
      if (cached.bound === 'exact') return cached.score
      if (cached.bound === 'lower') low = Math.max(low, cached.score)
      else high = Math.min(high, cached.score)
      if (low >= high) return cached.score
    }
    // At depth 0, a single legal move is enough to rule out a mate.
    const replies = generateLegalMoves(board, mover, depth === 0 ? 1 : undefined)
    if (replies.length === 0) return ply - MATE_SCORE
    if (depth === 0) return mover === RED ? evaluateXiangqiBoard(board) : -evaluateXiangqiBoard(board)

    let best = Number.NEGATIVE_INFINITY
    let bestMove = cached?.bestMove
    orderMoves(replies, board, bestMove)
    for (const move of replies) {
      const score = scoreMove(move, mover, depth, low, high, ply)
      if (score > best) {
        best = score
        bestMove = move
      }
      low = Math.max(low, best)
      if (low >= high) break
    }
    let bound: TableEntry['bound'] = 'exact'
    if (best <= alpha) bound = 'upper'
    else if (best >= high) bound = 'lower'
    table.set(key, { depth, score: best, bound, bestMove })
    return best
  }

  function scoreMove(move: Move, mover: Side, depth: number, low: number, high: number, ply: number): number {
    const from = fromOf(move)
    const to = toOf(move)
    const captured = board[to]!
    board[to] = board[from]!
    board[from] = 0
    const score = -negamax(opponentOf(mover), depth - 1, -high, -low, ply + 1)
    board[from] = board[to]!
    board[to] = captured
    return score
  }

  let ranking = moves.map((move) => ({ move, score: Number.NEGATIVE_INFINITY }))
  let hasCompletedDepth = false
  try {
    for (let depth = 1; depth <= maxDepth; depth++) {
      const next = ranking.map(({ move }) => ({
        move,
        score: scoreMove(move, side, depth, Number.NEGATIVE_INFINITY, Number.POSITIVE_INFINITY, 0),
      }))
      ranking = next.sort((a, b) => b.score - a.score)
      hasCompletedDepth = true
    }
  } catch (error) {
    if (!(error instanceof TimeIsUp)) throw error
  }
  const scoredMoves = ranking.map(({ move, score }) => ({ move: { from: fromOf(move), to: toOf(move) }, score }))
  return {
    bestMove: scoredMoves[0]!.move,
    evalScore: scoredMoves[0]!.score,
    topMoves: hasCompletedDepth ? scoredMoves.slice(0, Math.min(topN, TOP_MOVES_LIMIT)) : [],
  }
}

/** High enough to sort captures before all other moves, and the earlier best move before the captures. */
const CAPTURE_PRIORITY = 100_000
const BEST_BEFORE_PRIORITY = 10_000_000

/** Sorts promising moves first, so that alpha-beta prunes more: the earlier best move, then the best captures. */
function orderMoves(moves: Move[], board: Board, bestBefore?: Move) {
  const priorities = moves.map((move) => {
    const captured = board[toOf(move)]!
    const gain = captured && CAPTURE_PRIORITY + VALUES[captured]! - VALUES[board[fromOf(move)]!]!
    return move === bestBefore ? gain + BEST_BEFORE_PRIORITY : gain
  })
  // Insertion sort: most moves are no captures and stay in their order.
  for (let at = 1; at < moves.length; at++) {
    const priority = priorities[at]!
    const move = moves[at]!
    let place = at
    for (; place > 0 && priorities[place - 1]! < priority; place--) {
      priorities[place] = priorities[place - 1]!
      moves[place] = moves[place - 1]!
    }
    priorities[place] = priority
    moves[place] = move
  }
}

const VALUES = mapPieces((kind) => XIANGQI_PIECE_VALUES[kind]!)

/** A 32-bit hash of a position. Collisions are so rare that the search ignores them. */
function hashXiangqiBoard(board: Board, mover: Side): number {
  let key = mover === RED ? 7 : 13
  for (let index = 0; index < board.length; index++) {
    const piece = board[index]!
    if (piece !== 0) key = (Math.imul(key, 131) + (index + 1) * HASHES[piece]!) | 0
  }
  return key >>> 0
}

const HASHES = mapPieces((kind, side) => 3 * kind + (side === RED ? 1 : 2))

// --- transposition table ------------------------------------------------------------------------------------------

type TableEntry = { depth: number; score: number; bound: 'exact' | 'lower' | 'upper'; bestMove?: Move }

const TABLE_LIMIT = 8000

/** Search results by position hash; when the table is full, the oldest position is removed. */
function createTranspositionTable() {
  const entries = new Map<number, TableEntry>()
  // The iterator of a map also returns keys that were added later, so it always continues with the oldest one.
  const oldest = entries.keys()
  return {
    get: (key: number) => entries.get(key),
    set(key: number, entry: TableEntry) {
      if (entries.size >= TABLE_LIMIT && !entries.has(key)) entries.delete(oldest.next().value!)
      entries.set(key, entry)
    },
  }
}
