import { Chess, DEFAULT_POSITION } from 'chess.js'
import { RED } from '../xiangqi/board'
import { createInitialXiangqiState } from '../xiangqi/rules'
import { findBestMove } from '../xiangqi/search'
import { pickRandomScoredChessMove, pickScoredChessMove } from './movePickers'

const TOOLS = {
  startFen: DEFAULT_POSITION,
  pickChessMove: pickScoredChessMove,
  pickLocalChessMove: () => pickRandomScoredChessMove(new Chess().moves({ verbose: true })),
  createXiangqiState: createInitialXiangqiState,
  findXiangqiMove: (limits: { maxDepth: number; timeLimitMs: number }) =>
    findBestMove(createInitialXiangqiState().board, RED, limits),
}

/** Exposes the functions for `ai-validation.js` on `window`, until the returned function is called. */
export function offerToConsole() {
  Object.assign(window, { solvaneAiTools: TOOLS })
  return () => void Reflect.deleteProperty(window, 'solvaneAiTools')
}
