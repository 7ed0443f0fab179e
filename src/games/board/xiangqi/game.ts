/** The state of a game of xiangqi: its position, its clocks, and what is saved of it. */

import { createTurnState, type TurnState } from '@/services/games/turns'
import { SECOND_MS } from '@/utils/days'
import type { EngineTopMove } from '@/workers/xiangqiWorker'
import { sideOf } from './board'
import { createInitialXiangqiState, opponentOfColor, SIDES, type XiangqiColor, type XiangqiState } from './rules'
import {
  decodeXiangqiSave,
  encodeXiangqiSave,
  UNDO_LIMIT,
  type XiangqiDifficulty,
  type XiangqiResumeSave,
} from './savedGame'

const XIANGQI_USER_MOVE_SECONDS = 60
const XIANGQI_USER_TOTAL_SECONDS = 300
const XIANGQI_AI_MOVE_SECONDS = 30
export const XIANGQI_LIMITS = {
  userMove: XIANGQI_USER_MOVE_SECONDS,
  userTotal: XIANGQI_USER_TOTAL_SECONDS,
  aiMove: XIANGQI_AI_MOVE_SECONDS,
}

/** A piece was captured at the point `idx` a moment ago. */
export type CaptureEffect = { id: string; idx: number }

type GameEnd = {
  userWon: boolean
  durationMs: number
  /** Whether the record was saved; `undefined` until then. */
  isSaved?: boolean
}

export type XiangqiGame = TurnState & {
  position: XiangqiState
  userColor: XiangqiColor
  difficulty: XiangqiDifficulty
  undosUsed: number
  /** Time of the first move; `null` before it. */
  gameStartAt: number | null
  /** `gameStartAt` on the `GameClock`, which leaves out the time between sessions. */
  playedFrom: number
  /** The winner if the other side ran out of time. */
  timeWinner?: XiangqiColor
  end?: GameEnd
  /** Stays `true` if the end is undone, so that no game is recorded twice. */
  recorded: boolean
  /** Whether the engine failed at the last request. Always `false` on phones, as in `XiangqiAnswer`. */
  hasEngineFailed: boolean
  /** The engine's evaluation, positive if red is ahead. */
  redEval: number
  /** The best moves that the last hint found. */
  topMoves: readonly EngineTopMove[]
  captureEffects: readonly CaptureEffect[]
}

export const isUserToMove = ({ position, userColor }: XiangqiGame) => position.turn === userColor
export const hasUserMoved = ({ position, userColor }: XiangqiGame) =>
  position.history.some(({ moved }) => sideOf(moved) === SIDES[userColor])
export const getWinner = ({ position, timeWinner }: XiangqiGame) => timeWinner ?? position.result?.winner
/**
 * Once the total time is used up, the game would be lost again a second later. Playing black, the user can also undo
 * the engine's opening alone; the engine then opens again.
 */
export function canUndo({ thinking, undosUsed, userTotalUsed, position }: XiangqiGame): boolean {
  if (thinking || position.history.length === 0) return false
  return undosUsed < UNDO_LIMIT && userTotalUsed < XIANGQI_USER_TOTAL_SECONDS
}
export const canAskForHint = (game: XiangqiGame) => !game.thinking && !getWinner(game) && isUserToMove(game)

export const createXiangqiGame = (userColor: XiangqiColor, difficulty: XiangqiDifficulty): XiangqiGame => ({
  ...createTurnState(XIANGQI_LIMITS),
  position: createInitialXiangqiState(),
  userColor,
  difficulty,
  undosUsed: 0,
  gameStartAt: null,
  playedFrom: 0,
  timeWinner: undefined,
  end: undefined,
  recorded: false,
  hasEngineFailed: false,
  redEval: 0,
  topMoves: [],
  captureEffects: [],
})

/** Resumes a saved game. The time between sessions doesn't count. */
export function resumeXiangqiGame(save: XiangqiResumeSave, now: number): XiangqiGame {
  const { userColor, difficulty, undosUsed, userTotalUsed, aiTotalUsed, gameStartAt, recorded = false } = save
  const sinceStart = gameStartAt === null ? 0 : Math.max(0, Date.now() - gameStartAt)
  return {
    ...createXiangqiGame(userColor, difficulty),
    position: decodeXiangqiSave(save.state) ?? createInitialXiangqiState(),
    undosUsed,
    userTotalUsed,
    aiTotalUsed,
    gameStartAt,
    // Each can be too long: `sinceStart` by the time between sessions, the used time by that before the first move.
    playedFrom: now - Math.min(sinceStart, (userTotalUsed + aiTotalUsed) * SECOND_MS),
    timeWinner: userTotalUsed >= XIANGQI_USER_TOTAL_SECONDS ? opponentOfColor(userColor) : undefined,
    recorded,
  }
}

export const toXiangqiSave = (game: XiangqiGame): XiangqiResumeSave => ({
  version: 1,
  state: encodeXiangqiSave(game.position),
  userColor: game.userColor,
  difficulty: game.difficulty,
  undosUsed: game.undosUsed,
  userTotalUsed: game.userTotalUsed,
  aiTotalUsed: game.aiTotalUsed,
  gameStartAt: game.gameStartAt,
  recorded: game.recorded || undefined,
})
