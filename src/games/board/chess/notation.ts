import type { PlayedChessMove } from './rules'

export const nameSquare = (row: number, column: number) => `${'abcdefgh'[column]}${8 - row}`
export const isWhitePiece = (letter = '') => /[A-Z]/.test(letter)

const PIECE_NAMES: Readonly<Record<string, string>> = { k: '王', q: '后', r: '车', b: '象', n: '马', p: '兵' }
export const namePiece = (letter?: string) =>
  letter ? `${isWhitePiece(letter) ? '白' : '黑'}${PIECE_NAMES[letter.toLowerCase()]}` : '空'

/** 黑象 f8→c5 吃兵 */
export function describeChessMove({ piece, from, to, captured, promotion }: PlayedChessMove): string {
  const gain = `${captured ? ` 吃${PIECE_NAMES[captured]}` : ''}${promotion ? ` 升${PIECE_NAMES[promotion]}` : ''}`
  return `${namePiece(piece)} ${from}→${to}${gain}`
}
