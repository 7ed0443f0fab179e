/** The rules of xiangqi. Positions are immutable: every move returns a new one. */

import {
  BLACK,
  type Board,
  fromOf,
  GENERAL,
  generateLegalMoves,
  isInCheck,
  kindOf,
  movePiece,
  type Piece,
  RED,
  toOf,
} from './board'
import { readBoard, writeBoard } from './notation'

/** The sides as saved games and records name them. */
export type XiangqiColor = 'r' | 'b'
export const SIDES = { r: RED, b: BLACK } as const
export const opponentOfColor = (color: XiangqiColor): XiangqiColor => (color === 'r' ? 'b' : 'r')

export type XiangqiMove = { from: number; to: number }
/** A move that was made, with the piece that it captured, or 0. */
export type XiangqiMoveEntry = XiangqiMove & { ts: number; moved: Piece; captured: Piece }
/** A saved game may lack the reason. */
export type XiangqiResult = { winner: XiangqiColor; reason?: 'capture_general' | 'checkmate' | 'stalemate' }
export type XiangqiState = {
  board: Board
  turn: XiangqiColor
  /** Oldest first. */
  history: readonly XiangqiMoveEntry[]
  result?: XiangqiResult
}

const EMPTY_ROW = '.........'
const START = [
  'rnbakabnr',
  EMPTY_ROW,
  '.c.....c.',
  'p.p.p.p.p',
  EMPTY_ROW,
  EMPTY_ROW,
  'P.P.P.P.P',
  '.C.....C.',
  EMPTY_ROW,
  'RNBAKABNR',
].join('')

export const createInitialXiangqiState = (): XiangqiState => ({ board: readBoard(START), turn: 'r', history: [] })

/** The moves of the side to move; empty once the game has a result. */
export const getLegalMoves = ({ board, turn, result }: XiangqiState): XiangqiMove[] =>
  result ? [] : generateLegalMoves(board, SIDES[turn]).map((move) => ({ from: fromOf(move), to: toOf(move) }))

/** Returns `state` itself if the move is illegal. */
export function applyXiangqiMove(state: XiangqiState, { from, to }: XiangqiMove, ts: number): XiangqiState {
  if (!getLegalMoves(state).some((move) => move.from === from && move.to === to)) return state
  const moved = state.board[from]!
  const captured = state.board[to]!
  const board = movePiece(state.board, from, to)
  const turn = opponentOfColor(state.turn)
  return {
    board,
    turn,
    history: [...state.history, { from, to, ts, moved, captured }],
    result: computeXiangqiResult(board, turn, captured),
  }
}

/** A side without a legal move loses, in check or not. Only in a loaded position can a general be captured. */
export function computeXiangqiResult(board: Board, turn: XiangqiColor, captured: Piece): XiangqiResult | undefined {
  const winner = opponentOfColor(turn)
  if (kindOf(captured) === GENERAL) return { winner, reason: 'capture_general' }
  if (generateLegalMoves(board, SIDES[turn], 1).length > 0) return undefined
  return { winner, reason: isInCheck(board, SIDES[turn]) ? 'checkmate' : 'stalemate' }
}

/** Undoes the last move; a finished game goes on. */
export function undoXiangqiMove(state: XiangqiState): XiangqiState {
  const last = state.history.at(-1)
  if (!last) return state
  return {
    board: state.board.with(last.from, last.moved).with(last.to, last.captured),
    turn: opponentOfColor(state.turn),
    history: state.history.slice(0, -1),
  }
}

/** Whether a move repeats an earlier position. Perpetual check, for example, would never let the other side win. */
export function repeatsPosition(position: XiangqiState, { from, to }: XiangqiMove): boolean {
  const next = writeBoard(movePiece(position.board, from, to))
  const turn = opponentOfColor(position.turn)
  let earlier = position
  while (earlier.history.length > 0) {
    earlier = undoXiangqiMove(earlier)
    if (earlier.turn === turn && writeBoard(earlier.board) === next) return true
  }
  return false
}
