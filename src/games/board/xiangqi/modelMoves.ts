/** Moves of the user's AI model, which names them in Chinese notation. */

import { askListening } from '@/services/prompts/answers'
import { askForXiangqiMove } from '@/services/prompts/xiangqiMove'
import { ADVISOR, type Board, ELEPHANT, HORSE, kindOf, type Piece, RED, sideOf, toPoint } from './board'
import { pieceToLetter, XIANGQI_PIECE_NAMES } from './notation'
import type { XiangqiQuestion } from './opponent'
import { getLegalMoves, repeatsPosition, type XiangqiMove, type XiangqiState } from './rules'
import type { XiangqiDifficulty } from './savedGame'

const MODEL_PATIENCE_MS: Readonly<Record<XiangqiDifficulty, number>> = { easy: 2000, medium: 3000, hard: 3000 }

/** Rejects if the model fails, times out, or names no suitable move. */
export async function askModelForXiangqiMove(question: XiangqiQuestion): Promise<XiangqiMove> {
  const { position, difficulty, isHint } = question
  const { board, turn, history } = position
  const pieces = Array.from(board, (piece) =>
    piece
      ? {
          color: sideOf(piece) === RED ? ('r' as const) : ('b' as const),
          type: pieceToLetter(kindOf(piece)).toLowerCase(),
        }
      : null,
  )
  const signal = AbortSignal.timeout(MODEL_PATIENCE_MS[difficulty])
  const request = { difficulty, board: pieces, turn, moveCount: history.length }
  const answer = await askListening({ signal }, () => askForXiangqiMove(request))
  const move = findMoveInText(position, answer)
  if (!move) throw new Error(`The model names no legal move: ${answer}`)
  if (!isHint && repeatsPosition(position, move)) throw new Error(`The model repeats a position: ${answer}`)
  return move
}

// --- Chinese notation, such as 炮二平五: piece, file, direction, and the distance or the target file ---------------

/** Characters that mean the same; texts are compared by the first of each group. */
const SAME = [
  '1一１',
  '2二２',
  '3三３',
  '4四４',
  '5五５',
  '6六６',
  '7七７',
  '8八８',
  '9九９',
  '帅将',
  '相象',
  '仕士',
  '兵卒',
]
const plain = (text: string) =>
  Array.from(text, (sign) => SAME.find((group) => group.includes(sign))?.[0] ?? sign).join('')

const SPOKEN = /(?:[前中后][帅车炮马相仕兵]|[帅车炮马相仕兵][1-9])[平进退][1-9]/
const GOES_ASLANT = [HORSE, ELEPHANT, ADVISOR]

/** The first move in a text; `undefined` if it is illegal or ambiguous. */
export function findMoveInText(state: XiangqiState, text: string): XiangqiMove | undefined {
  const [spoken] = SPOKEN.exec(plain(text)) ?? []
  const moves = getLegalMoves(state).filter((move) => spoken && speak(state.board, move).includes(spoken))
  return moves.length === 1 ? moves[0] : undefined
}

/** All notations of a move: by the piece's file and, if it shares that with others of its kind, by 前, 中 or 后. */
function speak(board: Board, { from, to }: XiangqiMove): string[] {
  const piece = board[from]!
  const isRed = sideOf(piece) === RED
  const [start, end] = [toPoint(from), toPoint(to)]
  // Each side counts the files from its own right.
  const fileOf = (x: number) => (isRed ? 9 - x : x + 1)
  const advance = isRed ? start.y - end.y : end.y - start.y
  const way = advance === 0 ? '平' : advance > 0 ? '进' : '退'
  const byFile = advance === 0 || GOES_ASLANT.includes(kindOf(piece))
  const course = way + (byFile ? fileOf(end.x) : Math.abs(advance))
  const name = plain(XIANGQI_PIECE_NAMES[piece]!)
  return [name + fileOf(start.x) + course, ...findRanks(board, piece, from).map((rank) => rank + name + course)]
}

function findRanks(board: Board, piece: Piece, index: number): string[] {
  const onFile = Array.from({ length: 10 }, (_, y) => (index % 9) + y * 9).filter((point) => board[point] === piece)
  if (sideOf(piece) !== RED) onFile.reverse()
  const place = onFile.indexOf(index)
  if (onFile.length < 2) return []
  return [place === 0 ? '前' : place === onFile.length - 1 ? '后' : '中']
}
