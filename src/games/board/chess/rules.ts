/** The rules of chess, computed by chess.js. Positions are FEN strings. */

import { Chess, DEFAULT_POSITION, type Square, validateFen } from 'chess.js'
import type { Timeout } from '@/services/games/turns'
import type { ChessMove } from './search'

export type ChessColor = 'w' | 'b'
export type ChessEnd = {
  /** Empty for a draw. */
  winner: ChessColor | ''
  reason: Timeout | 'checkmate' | 'draw'
}

export const START_FEN = DEFAULT_POSITION
export const isFen = (text: string) => validateFen(text).ok
export const turnOf = (fen: string) => fen.split(' ')[1] as ChessColor

export type PlayedChessMove = ChessMove & {
  /** The position after the move. */
  fen: string
  /** As in FEN: capitals are white. */
  piece: string
  captured?: string
}

/** Plays a move, given by its squares or in notation such as Nf3. `undefined` if it is illegal. */
export function playChessMove(fen: string, move: ChessMove | string): PlayedChessMove | undefined {
  try {
    const { from, to, promotion, after, color, piece, captured } = new Chess(fen).move(move)
    return { from, to, promotion, fen: after, piece: color === 'w' ? piece.toUpperCase() : piece, captured }
  } catch {
    return undefined
  }
}

export const isInCheck = (fen: string) => new Chess(fen).isCheck()

export const listChessTargets = (fen: string, square: string): string[] => [
  ...new Set(new Chess(fen).moves({ square: square as Square, verbose: true }).map(({ to }) => to)),
]

/** The first legal move; `undefined` if there is none. */
export function getFallbackMove(fen: string): ChessMove | undefined {
  if (!isFen(fen)) return undefined
  const [move] = new Chess(fen).moves({ verbose: true })
  return move && { from: move.from, to: move.to, promotion: move.promotion }
}

/** The FEN without its move counters, to compare positions. */
const withoutMoveCounters = (fen: string) => fen.split(' ').slice(0, 4).join(' ')

/**
 * Checkmate or a draw, also by threefold repetition; `undefined` while the game goes on. `history` has the position
 * after each move, the last of which is `fen`.
 */
export function findChessEnd(fen: string, history: readonly string[]): ChessEnd | undefined {
  const game = new Chess(fen)
  if (game.isCheckmate()) return { winner: game.turn() === 'w' ? 'b' : 'w', reason: 'checkmate' }
  const repeated = [START_FEN, ...history].filter(
    (earlier) => withoutMoveCounters(earlier) === withoutMoveCounters(fen),
  )
  return game.isDraw() || repeated.length >= 3 ? { winner: '', reason: 'draw' } : undefined
}
