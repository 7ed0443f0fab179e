import { isInCheck } from './board'
import { getWinner, type XiangqiGame } from './game'
import { describePiece, formatXiangqiSquare, XIANGQI_PIECE_NAMES } from './notation'
import { SIDES, type XiangqiColor, type XiangqiMoveEntry, type XiangqiResult } from './rules'

export const COLOR_NAMES: Readonly<Record<XiangqiColor, string>> = { r: '红', b: '黑' }

const REASON_NAMES = { capture_general: '擒王', checkmate: '将死', stalemate: '困毙' }
export const describeReason = ({ reason }: XiangqiResult) => (reason ? REASON_NAMES[reason] : '结束')

const OFFLINE_NOTE = '离线模式：本地走子（不计入战力评估）'

/** A little more than a soldier. */
const SMALLEST_LEAD = 120

/** Which side is ahead, and by how much. Each caller shows the lead on a scale of its own: `shownLead`, at least 0. */
export const describeEval = (redEval: number, shownLead: number, smallestLead = SMALLEST_LEAD) =>
  Math.abs(redEval) < smallestLead ? '均势' : `${redEval > 0 ? '红优' : '黑优'} ${Math.round(shownLead)}`

export function describeStatus(game: XiangqiGame): string {
  const { position, timeWinner, end, thinking, hasEngineFailed } = game
  if (hasEngineFailed && !getWinner(game)) return OFFLINE_NOTE
  if (timeWinner) return end?.userWon ? 'AI 超时 · 你获胜' : '你超时 · AI 获胜'
  if (position.result) return `${COLOR_NAMES[position.result.winner]}方胜 · ${describeReason(position.result)}`
  if (thinking) return 'AI 思考中…'
  const isChecked = isInCheck(position.board, SIDES[position.turn])
  return `${COLOR_NAMES[position.turn]}方行棋${isChecked ? ' · 将军' : ''}`
}

/**
 * The opponent's reply, for screen readers. Before it the user's move, if its index is `hintedAt`: a hint played it.
 */
export function describeLastMoves({ position: { history, turn }, userColor }: XiangqiGame, hintedAt?: number): string {
  const describe = (mover: string, index: number) => {
    const move = history[index]
    return move ? `，${mover}走了${describeMove(move, index + 1)}` : ''
  }
  const hasReplied = turn === userColor
  const userIndex = history.length - (hasReplied ? 2 : 1)
  const userMove = userIndex === hintedAt ? describe('你', userIndex) : ''
  return hasReplied ? userMove + describe('AI ', history.length - 1) : userMove
}

/** 1. 红炮 b7→e7 吃卒 */
export function describeMove({ from, to, moved, captured }: XiangqiMoveEntry, number: number): string {
  const course = `${formatXiangqiSquare(from)}→${formatXiangqiSquare(to)}`
  return `${number}. ${describePiece(moved)} ${course}${captured ? ` 吃${XIANGQI_PIECE_NAMES[captured]}` : ''}`
}
