/** Moves of the user's AI model, which names them in Chinese notation. */

import { askListening } from '@/services/prompts/answers'
import { askForXiangqiMove } from '@/services/prompts/xiangqiMove'
import { ADVISOR, type Board, ELEPHANT, HORSE, kindOf, type Piece, RED, sideOf, toPoint } from './board'
import { pieceToLetter, XIANGQI_PIECE_NAMES } from './notation'
import type { XiangqiQuestion } from './opponent'
import { getLegalMoves, repeatsPosition, type XiangqiMove, type XiangqiState } from './rules'
import type { XiangqiDifficulty } from './savedGame'

const MODEL_TIMEOUTS_MS: Readonly<Record<XiangqiDifficulty, number>> = { easy: 2000, medium: 3000, hard: 3000 }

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
  const signal = AbortSignal.timeout(MODEL_TIMEOUTS_MS[difficulty])
  const request = { difficulty, board: pieces, turn, moveCount: history.length }
  const answer = await askListening({ signal }, () => askForXiangqiMove(request))
  const move = findMoveInText(position, answer)
  if (!move) throw new Error(`The model names no legal move: ${answer}`)
  if (!isHint && repeatsPosition(position, move)) throw new Error(`The model repeats a position: ${answer}`)
  return move
}

// --- Chinese notation, such as 炮二平五: piece, file, direction, and the distance or the target file ---------------

/** Characters that mean the same; texts are compared by the first of each group. */
const EQUAL_CHARACTERS = [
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
const normalize = (text: string) =>
  Array.from(text, (sign) => EQUAL_CHARACTERS.find((group) => group.includes(sign))?.[0] ?? sign).join('')

const NOTATION = /(?:[前中后][帅车炮马相仕兵]|[帅车炮马相仕兵][1-9])[平进退][1-9]/
const DIAGONAL_PIECES = [HORSE, ELEPHANT, ADVISOR]

/** The first move in a text; `undefined` if it is illegal or ambiguous. */
export function findMoveInText(state: XiangqiState, text: string): XiangqiMove | undefined {
  const notation = normalize(text).match(NOTATION)?.[0]
  if (!notation) return
  const moves = getLegalMoves(state).filter((move) => listNotations(state.board, move).includes(notation))
  return moves.length === 1 ? moves[0] : undefined
}

/** All notations of a move: by the piece's file and, if it shares that with others of its kind, by 前, 中 or 后. */
function listNotations(board: Board, { from, to }: XiangqiMove): string[] {
  const piece = board[from]!
  const isRed = sideOf(piece) === RED
  const [start, end] = [toPoint(from), toPoint(to)]
  // Each side counts the files from its own right.
  const fileOf = (x: number) => (isRed ? 9 - x : x + 1)
  const advance = isRed ? start.y - end.y : end.y - start.y
  const namesTargetFile = advance === 0 || DIAGONAL_PIECES.includes(kindOf(piece))
  const course = nameDirection(advance) + (namesTargetFile ? fileOf(end.x) : Math.abs(advance))
  const name = normalize(XIANGQI_PIECE_NAMES[piece]!)
  const order = findOrderOnFile(board, piece, from)
  const byFile = name + fileOf(start.x) + course
  return order ? [byFile, order + name + course] : [byFile]
}

function nameDirection(advance: number): string {
  if (advance === 0) return '平'
  return advance > 0 ? '进' : '退'
}

/** 前, 中 or 后; `undefined` if no other piece of the same side and kind is on this file. */
function findOrderOnFile(board: Board, piece: Piece, index: number): string | undefined {
  const { x } = toPoint(index)
  const onFile = [...board.keys()].filter((point) => board[point] === piece && toPoint(point).x === x)
  if (onFile.length < 2) return
  if (sideOf(piece) !== RED) onFile.reverse()
  if (index === onFile[0]) return '前'
  return index === onFile.at(-1) ? '后' : '中'
}
