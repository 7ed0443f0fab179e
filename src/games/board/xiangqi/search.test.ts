import { expect, test } from 'vitest'
import {
  type Board,
  fromOf,
  generateLegalMoves,
  movePiece,
  opponentOf,
  POINT_COUNT,
  RED,
  type Side,
  toOf,
} from './board'
import { evaluateXiangqiBoard, MATE_SCORE } from './evaluation'
import { readBoard, writeBoard } from './notation'
import { applyXiangqiMove, createInitialXiangqiState, getLegalMoves } from './rules'
import { findBestMove, type ScoredMove } from './search'
import { readMove, readPoint } from './testMoves'

const { board: start } = createInitialXiangqiState()

/** Reads pieces with their points: `Ra5` is a red chariot on file a, row 5. Row 0 is black's back row. */
function place(pieces: string): Board {
  const points = Array<string>(POINT_COUNT).fill('.')
  for (const piece of pieces.split(' ')) points[readPoint(piece.slice(1))] = piece[0]!
  return readBoard(points.join(''))
}
const GENERALS = 'kd0 Ke9'

test.each([
  ['a chariot', 'Ra5', 'a cannon', 'Ca5'],
  ['a cannon', 'Ca5', 'a horse', 'Na5'],
  ['a soldier across the river', 'Pa4', 'one that has not crossed it', 'Pa5'],
  ['a soldier near the middle', 'Pe4', 'one at the edge', 'Pa4'],
  ['two soldiers side by side', 'Pa4 Pb4', 'two apart', 'Pa4 Pc4'],
  ['a chariot across the river', 'Ra4', 'a more central one that has not crossed it', 'Rb5'],
  ['a chariot beside the general', 'Ra0', 'one that attacks nothing', 'Ra1'],
  ['a horse next to the general', 'Nc2', 'one in the middle', 'Ne4'],
])('scores %s (%s) higher than %s (%s)', (_, better, __, worse) => {
  const [higher, lower] = [better, worse].map((pieces) => evaluateXiangqiBoard(place(`${GENERALS} ${pieces}`)))
  expect(higher).toBeGreaterThan(lower!)
})

test('scores red and black by the same rules', () => {
  // Only horses near the middle score slightly differently for red and black.
  expect(Math.abs(evaluateXiangqiBoard(start))).toBeLessThan(10)
  const board = place(`${GENERALS} Ad9 Bc9 Rd2 Ca0 Pb4 Pc4 Pg6 ae1 bc0 bg0 re6 pa3 pa6`)
  const rows = writeBoard(board).match(/.{9}/g)!.reverse().join('')
  const swapped = rows.replace(/[a-z]/gi, (piece) => (piece < 'a' ? piece.toLowerCase() : piece.toUpperCase()))
  expect(evaluateXiangqiBoard(readBoard(swapped))).toBeCloseTo(-evaluateXiangqiBoard(board))
})

test('scores a cannon in the centre higher, the more so the higher `activityScale` is', () => {
  const central = applyXiangqiMove(createInitialXiangqiState(), readMove('h7e7'), 0).board
  expect(evaluateXiangqiBoard(central)).toBeGreaterThan(evaluateXiangqiBoard(start))
  expect(evaluateXiangqiBoard(central, 2)).toBeGreaterThan(evaluateXiangqiBoard(central))
})

test('a general stands best in the middle of its palace, and a side without one has lost', () => {
  expect(evaluateXiangqiBoard(place('kd0 Ke9'))).toBeGreaterThan(evaluateXiangqiBoard(place('kd0 Kf9')))
  expect(evaluateXiangqiBoard(place('Ke9'))).toBe(MATE_SCORE)
  expect(evaluateXiangqiBoard(place('kd0 Ra0'))).toBe(-MATE_SCORE)
})

/** Plain minimax: all legal moves with their scores, best first. */
function scoreMoves(board: Board, side: Side, depth: number): ScoredMove[] {
  const scored = generateLegalMoves(board, side).map((legal) => {
    const move = { from: fromOf(legal), to: toOf(legal) }
    const next = movePiece(board, move.from, move.to)
    const ownScore = evaluateXiangqiBoard(next) * (side === RED ? 1 : -1)
    return { move, score: depth === 1 ? ownScore : -scoreMoves(next, opponentOf(side), depth - 1)[0]!.score }
  })
  return scored.sort((a, b) => b.score - a.score)
}

test.each([1, 2, 3])('at depth %i, scores moves like a search without pruning', (maxDepth) => {
  const { bestMove, evalScore, topMoves } = findBestMove(start, RED, { maxDepth, timeLimitMs: 60_000, topN: 6 })
  expect(topMoves).toEqual(scoreMoves(start, RED, maxDepth).slice(0, 6))
  expect(topMoves[0]).toEqual({ move: bestMove, score: evalScore })
})

test('returns a legal move even if there is no time', () => {
  const { bestMove, topMoves } = findBestMove(start, RED, { maxDepth: 5, timeLimitMs: -1 })
  expect(getLegalMoves(createInitialXiangqiState())).toContainEqual(bestMove)
  expect(topMoves).toEqual([])
})
