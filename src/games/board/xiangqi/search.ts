import {
  type Board,
  forEachPiece,
  fromOf,
  generateLegalMoves,
  type Move,
  opponentOf,
  RED,
  type Side,
  toOf,
} from './board'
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
export type SearchResult = { bestMove?: XiangqiMove; evalScore: number; topMoves: ScoredMove[] }

const TOP_MOVES_LIMIT = 6
const CLOCK_EVERY = 256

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

  const findings = createFindings()
  const end = performance.now() + timeLimitMs
  let looks = 0

  /** The score of the board for the side to move, exact where it lies between `alpha` and `beta`. */
  function rate(mover: Side, depth: number, alpha: number, beta: number, ply: number): number {
    if (looks++ % CLOCK_EVERY === 0 && performance.now() > end) throw new TimeIsUp()
    const key = hashXiangqiBoard(board, mover)
    const known = findings.get(key)
    let low = alpha
    let high = beta
    if (known && known.depth >= depth) {
      if (known.bound === 'exact') return known.score
      if (known.bound === 'lower') low = Math.max(low, known.score)
      else high = Math.min(high, known.score)
      if (low >= high) return known.score
    }
    const replies = generateLegalMoves(board, mover, depth === 0 ? 1 : undefined)
    if (replies.length === 0) return ply - MATE_SCORE
    if (depth === 0) return mover === RED ? evaluateXiangqiBoard(board) : -evaluateXiangqiBoard(board)

    let best = Number.NEGATIVE_INFINITY
    let bestMove = known?.bestMove
    orderMoves(replies, board, bestMove)
    for (const move of replies) {
      const score = rateMove(move, mover, depth, low, high, ply)
      if (score > best) {
        best = score
        bestMove = move
      }
      low = Math.max(low, best)
      if (low >= high) break
    }
    findings.set(key, {
      depth,
      score: best,
      bound: best <= alpha ? 'upper' : best >= high ? 'lower' : 'exact',
      bestMove,
    })
    return best
  }

  function rateMove(move: Move, mover: Side, depth: number, low: number, high: number, ply: number): number {
    const from = fromOf(move)
    const to = toOf(move)
    const captured = board[to]!
    board[to] = board[from]!
    board[from] = 0
    const score = -rate(opponentOf(mover), depth - 1, -high, -low, ply + 1)
    board[from] = board[to]!
    board[to] = captured
    return score
  }

  let ranking = moves.map((move) => ({ move, score: Number.NEGATIVE_INFINITY }))
  let isRanked = false
  try {
    for (let depth = 1; depth <= maxDepth; depth++) {
      const next = ranking.map(({ move }) => ({
        move,
        score: rateMove(move, side, depth, Number.NEGATIVE_INFINITY, Number.POSITIVE_INFINITY, 0),
      }))
      ranking = next.sort((a, b) => b.score - a.score)
      isRanked = true
    }
  } catch (error) {
    if (!(error instanceof TimeIsUp)) throw error
  }
  const told = ranking.map(({ move, score }) => ({ move: { from: fromOf(move), to: toOf(move) }, score }))
  return {
    bestMove: told[0]!.move,
    evalScore: told[0]!.score,
    topMoves: isRanked ? told.slice(0, Math.min(topN, TOP_MOVES_LIMIT)) : [],
  }
}

/** Sorts promising moves first, so that alpha-beta prunes more: the earlier best move, then the best captures. */
export function orderMoves(moves: Move[], board: Board, bestBefore?: Move) {
  const promises = moves.map((move) => {
    const captured = board[toOf(move)]!
    const gain = captured && 100_000 + VALUES[captured]! - VALUES[board[fromOf(move)]!]!
    return move === bestBefore ? gain + 10_000_000 : gain
  })
  // Insertion sort: most moves are no captures and stay in their order.
  for (let at = 1; at < moves.length; at++) {
    const promise = promises[at]!
    const move = moves[at]!
    let place = at
    for (; place > 0 && promises[place - 1]! < promise; place--) {
      promises[place] = promises[place - 1]!
      moves[place] = moves[place - 1]!
    }
    promises[place] = promise
    moves[place] = move
  }
}

const VALUES = forEachPiece((kind) => XIANGQI_PIECE_VALUES[kind]!)

/** A 32-bit hash of a position. Collisions are so rare that the search ignores them. */
export function hashXiangqiBoard(board: Board, mover: Side): number {
  let key = mover === RED ? 7 : 13
  for (let index = 0; index < board.length; index++) {
    const piece = board[index]!
    if (piece !== 0) key = (Math.imul(key, 131) + (index + 1) * HASHES[piece]!) | 0
  }
  return key >>> 0
}

const HASHES = forEachPiece((kind, side) => 3 * kind + (side === RED ? 1 : 2))

// --- transposition table ------------------------------------------------------------------------------------------

type Finding = { depth: number; score: number; bound: 'exact' | 'lower' | 'upper'; bestMove?: Move }

const FINDINGS_LIMIT = 8000

/** Search results by position hash; when the table is full, the oldest position is removed. */
function createFindings() {
  const findings = new Map<number, Finding>()
  // The iterator of a map also returns keys that were added later, so it always continues with the oldest one.
  const oldest = findings.keys()
  return {
    get: (key: number) => findings.get(key),
    set(key: number, finding: Finding) {
      if (findings.size >= FINDINGS_LIMIT && !findings.has(key)) findings.delete(oldest.next().value!)
      findings.set(key, finding)
    },
  }
}
