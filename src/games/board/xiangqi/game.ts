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

/** A game at one moment: its position, what is left of each side's time, and how it is kept. */

const XIANGQI_USER_MOVE_SECONDS = 60
const XIANGQI_USER_TOTAL_SECONDS = 300
export const XIANGQI_AI_MOVE_SECONDS = 30
const SECOND = 1000

/** A piece was captured at this point a moment ago. */
export type CaptureEffect = { id: string; idx: number }

/** `isKept` once its record lies on the device. */
type GameEnd = { userWon: boolean; durationMs: number; isKept?: boolean }

export type XiangqiGame = {
  position: XiangqiState
  userColor: XiangqiColor
  difficulty: XiangqiDifficulty
  undosUsed: number
  /** The seconds that each side has thought, and has left now. */
  userTotalUsed: number
  aiTotalUsed: number
  userMoveLeft: number
  aiMoveLeft: number
  gameStartAt: number | null
  /** The same moment on the clock of play. */
  playedFrom: number
  /** Who won because the other's time ran out. */
  timeWinner?: XiangqiColor
  end?: GameEnd
  recorded: boolean
  /** What the engine looks for. */
  thinking?: 'move' | 'hint'
  /** Whether the engine failed, so that its move was one by chance. */
  isOffline: boolean
  /** What the engine thinks of the position, from red's side. */
  redEval: number
  topMoves: readonly EngineTopMove[]
  captureEffects: readonly CaptureEffect[]
}

export const isUserToMove = ({ position, userColor }: XiangqiGame) => position.turn === userColor
/** The person's clock stands until their first move. */
export const hasUserBegun = ({ position, userColor, userTotalUsed }: XiangqiGame) =>
  userTotalUsed > 0 || position.history.some(({ moved }) => sideOf(moved) === SIDES[userColor])
export const getWinner = ({ position, timeWinner }: XiangqiGame) => timeWinner ?? position.result?.winner
/** Without time left, a game that goes on would be lost again at once. */
export const canUndo = ({ thinking, undosUsed, userTotalUsed, position }: XiangqiGame) =>
  !thinking && undosUsed < UNDO_LIMIT && userTotalUsed < XIANGQI_USER_TOTAL_SECONDS && position.history.length > 0
export const canAskForHint = (game: XiangqiGame) => !game.thinking && !getWinner(game) && isUserToMove(game)

export const beginXiangqiGame = (userColor: XiangqiColor, difficulty: XiangqiDifficulty): XiangqiGame => ({
  position: createInitialXiangqiState(),
  userColor,
  difficulty,
  undosUsed: 0,
  userTotalUsed: 0,
  aiTotalUsed: 0,
  userMoveLeft: XIANGQI_USER_MOVE_SECONDS,
  aiMoveLeft: XIANGQI_AI_MOVE_SECONDS,
  gameStartAt: null,
  playedFrom: 0,
  timeWinner: undefined,
  end: undefined,
  recorded: false,
  thinking: undefined,
  isOffline: false,
  redEval: 0,
  topMoves: [],
  captureEffects: [],
})

/** A side that runs out of time has lost. */
export function spendSecond(game: XiangqiGame): Partial<XiangqiGame> {
  const { userColor } = game
  if (!isUserToMove(game)) {
    const aiMoveLeft = game.aiMoveLeft - 1
    const isOut = aiMoveLeft <= 0
    return { aiMoveLeft, aiTotalUsed: game.aiTotalUsed + 1, timeWinner: isOut ? userColor : undefined }
  }
  const userMoveLeft = game.userMoveLeft - 1
  const isOut = userMoveLeft <= 0
  return {
    userMoveLeft,
    userTotalUsed: game.userTotalUsed + 1,
    timeWinner: isOut ? opponentOfColor(userColor) : undefined,
  }
}

/** The last move has only what is left of the whole game's time. */
export const getTimeForMove = ({ userTotalUsed }: XiangqiGame) =>
  Math.min(XIANGQI_USER_MOVE_SECONDS, XIANGQI_USER_TOTAL_SECONDS - userTotalUsed)

/** Of a game from another day only the time counts in which it was played. */
export function resumeXiangqiGame(save: XiangqiResumeSave, now: number): XiangqiGame {
  const { userColor, difficulty, undosUsed, userTotalUsed, aiTotalUsed, gameStartAt, recorded = false } = save
  const sinceStart = gameStartAt === null ? 0 : Math.max(0, Date.now() - gameStartAt)
  return {
    ...beginXiangqiGame(userColor, difficulty),
    position: decodeXiangqiSave(save.state) ?? createInitialXiangqiState(),
    undosUsed,
    userTotalUsed,
    aiTotalUsed,
    gameStartAt,
    playedFrom: now - Math.min(sinceStart, (userTotalUsed + aiTotalUsed) * SECOND),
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
