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
import { findMoveInText } from './modelMoves'
import { readBoard } from './notation'
import { applyXiangqiMove, createInitialXiangqiState, getLegalMoves, undoXiangqiMove, type XiangqiState } from './rules'
import { decodeXiangqiSave, encodeXiangqiSave } from './savedGame'
import { readMove } from './testMoves'

/** Reads FEN rows: black's side first, digits for empty points. */
const readRows = (rows: string): Board =>
  readBoard(rows.replaceAll('/', '').replace(/\d/g, (count) => '.'.repeat(Number(count))))
/** Red is to move. */
const place = (rows: string): XiangqiState => ({ board: readRows(rows), turn: 'r', history: [] })

/** Perft: the number of move sequences of this length. */
function countGames(board: Board, side: Side, moves: number): number {
  const legal = generateLegalMoves(board, side)
  if (moves === 1) return legal.length
  return legal.reduce((count, move) => {
    const next = movePiece(board, fromOf(move), toOf(move))
    return count + countGames(next, opponentOf(side), moves - 1)
  }, 0)
}

test.each([
  ['rnbakabnr/9/1c5c1/p1p1p1p1p/9/9/P1P1P1P1P/1C5C1/9/RNBAKABNR', [44, 1920, 79666]],
  ['r1ba1a3/4kn3/2n1b4/pNp1p1p1p/4c4/6P2/P1P2R2P/1CcC5/9/2BAKAB2', [38, 1128, 43929]],
  ['1cbak4/9/n2a5/2p1p3p/5cp2/2n2N3/6PCP/3AB4/2C6/3A1K1N1', [7, 281, 8620]],
  ['5a3/3k5/3aR4/9/5r3/5n3/9/3A1A3/5K3/2BC2B2', [25, 424, 9850]],
])('matches the known perft results of %s', (rows, counts) => {
  expect(counts.map((_, index) => countGames(readRows(rows), RED, index + 1))).toEqual(counts)
})

test('a side without a legal move loses, in check or not, until the last move is undone', () => {
  const state = place('4k4/R8/9/9/9/8R/9/9/9/3K5')
  expect(applyXiangqiMove(state, readMove('a1f1'), 1).result).toEqual({ winner: 'r', reason: 'stalemate' })
  const mated = applyXiangqiMove(state, readMove('i5i0'), 1)
  expect(mated.result).toEqual({ winner: 'r', reason: 'checkmate' })
  expect(getLegalMoves(mated)).toEqual([])
  expect(undoXiangqiMove(mated)).toEqual(state)
})

test('ignores an illegal move, such as one after which the generals face each other', () => {
  const state = place('4k4/9/9/9/9/9/9/9/9/3K5')
  expect(applyXiangqiMove(state, readMove('d9e9'), 1)).toBe(state)
})

test('restores a saved game completely, and the valid parts of an invalid one', () => {
  const moves = ['b7b0', 'a0b0'].map(readMove)
  const state = moves.reduce((now, move) => applyXiangqiMove(now, move, 5), createInitialXiangqiState())
  const save = encodeXiangqiSave(state)
  expect(decodeXiangqiSave(JSON.parse(JSON.stringify(save)))).toEqual(state)

  const [first] = save.history
  // Only the third entry can be repaired; the others are dropped.
  const repairable = { ...first, from: String(first!.from), ts: undefined }
  const history = [{ ...first, moved: '?' }, { ...first, to: POINT_COUNT }, repairable, null]
  const repaired = decodeXiangqiSave({ ...save, turn: 'x', history, result: { winner: 'white' } })
  expect(repaired).toEqual({ ...state, turn: 'r', history: [{ ...state.history[0], ts: 0 }], result: undefined })
  expect(decodeXiangqiSave({ ...save, board: `${save.board}.` })).toBeUndefined()
  expect(decodeXiangqiSave(null)).toBeUndefined()
})

test('finds a move by its Chinese notation', () => {
  const start = createInitialXiangqiState()
  expect(findMoveInText(start, '{"move": "炮二平五", "fen": ""}')).toEqual(readMove('h7e7'))
  expect(findMoveInText(start, '马八进七')).toEqual(readMove('b9c7'))
  expect(findMoveInText({ ...start, turn: 'b' }, '炮8平5')).toEqual(readMove('h2e2'))
  // A soldier is in the way.
  expect(findMoveInText(start, '车一进五')).toBeUndefined()
})

test('with two cannons on one file, their notation must say which of them moves', () => {
  const twoOnFile = place('4k4/9/9/9/9/C8/9/C8/9/3K5')
  expect(findMoveInText(twoOnFile, '后炮平五')).toEqual(readMove('a7e7'))
  expect(findMoveInText(twoOnFile, '炮九平五')).toBeUndefined()
})
