/** Pieces, boards and points as text. The kind of a piece is its index in these strings. */

import { BLACK, type Board, kindOf, mapPieces, type Piece, POINT_COUNT, RED, sideOf, toPoint } from './board'

const RED_NAMES = '　帅车炮马相仕兵'
const BLACK_NAMES = '　将车炮马象士卒'
const LETTERS = '.krcnbap'

/** The character on each piece. */
export const XIANGQI_PIECE_NAMES = mapPieces((kind, side) => (side === RED ? RED_NAMES : BLACK_NAMES)[kind]!)

/** The letter in saved games: uppercase for red, lowercase for black, "." for an empty point. */
export function pieceToLetter(piece: Piece): string {
  const letter = LETTERS[kindOf(piece)]!
  return sideOf(piece) === RED ? letter.toUpperCase() : letter
}

/** Returns an empty point for unknown text, too. */
export function pieceFromLetter(text: string): Piece {
  const lowercase = text.toLowerCase()
  const kind = text.length === 1 ? LETTERS.indexOf(lowercase) : 0
  if (kind <= 0) return 0
  return kind | (text === lowercase ? BLACK : RED)
}

export const writeBoard = (board: Board) => Array.from(board, pieceToLetter).join('')
export const readBoard = (text: string): Board =>
  Uint8Array.from({ length: POINT_COUNT }, (_, index) => pieceFromLetter(text[index] ?? ''))

/** Such as e7: file a to i, and row 0 to 9 from black's back row. */
export function formatXiangqiSquare(index: number): string {
  const { x, y } = toPoint(index)
  return `${'abcdefghi'[x]}${y}`
}

/** 红炮, or 空 for an empty point. */
export const describePiece = (piece: Piece) =>
  piece ? (sideOf(piece) === RED ? '红' : '黑') + XIANGQI_PIECE_NAMES[piece] : '空'
