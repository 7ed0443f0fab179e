import { expect, test } from 'vitest'
import { RED } from './board'
import { evaluateXiangqiBoard } from './evaluation'
import { readBoard } from './notation'
import { applyXiangqiMove, createInitialXiangqiState } from './rules'
import { findBestMove } from './search'

const { board: start } = createInitialXiangqiState()

test('evaluates a position by its pieces and where they stand', () => {
  const central = applyXiangqiMove(createInitialXiangqiState(), { from: 70, to: 67 }, 0).board
  const row = '.........'
  expect(evaluateXiangqiBoard(start)).toBe(-6)
  expect(evaluateXiangqiBoard(central)).toBeCloseTo(16.5)
  expect(evaluateXiangqiBoard(central, 2)).toBeCloseTo(30)
  expect(evaluateXiangqiBoard(readBoard(`R..k.....${row.repeat(8)}....K....`))).toBeCloseTo(999.8)
  expect(evaluateXiangqiBoard(readBoard(''))).toBe(-1_000_000)
})

test.each([
  [1, 426.8, 16.5],
  [2, -73.8, -413.3],
  [3, 359, 87.3],
])('at depth %i, returns exact scores', (maxDepth, best, third) => {
  const { bestMove, evalScore, topMoves } = findBestMove(start, RED, { maxDepth, timeLimitMs: 60_000 })
  expect(bestMove).toEqual({ from: 64, to: 1 })
  expect(evalScore).toBeCloseTo(best)
  expect(topMoves[2]!.move).toEqual({ from: 64, to: 67 })
  expect(topMoves[2]!.score).toBeCloseTo(third)
})

test('returns a move even if there is no time', () => {
  expect(findBestMove(start, RED, { maxDepth: 5, timeLimitMs: -1 })).toMatchObject({
    bestMove: { from: 54, to: 45 },
    topMoves: [],
  })
})
