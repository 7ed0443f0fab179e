import type { GameClock } from '@/services/games/gameClock'
import { gameState } from '@/services/games/gameState'
import { latestRequest } from '@/services/games/latestRequest'
import type { EngineTopMove } from '@/workers/xiangqiWorker'
import { recordXiangqiMatch } from './matches'
import type { XiangqiOpponent } from './opponent'
import {
  applyXiangqiMove,
  createInitialXiangqiState,
  opponentOfColor,
  undoXiangqiMove,
  type XiangqiColor,
  type XiangqiMove,
  type XiangqiState,
} from './rules'
import {
  decodeXiangqiSave,
  encodeXiangqiSave,
  savedXiangqiGame,
  type XiangqiDifficulty,
  type XiangqiResumeSave,
} from './savedGame'

/** The course of a game between the person and the engine: turns, clocks, take-backs, the end and its record. */

export const UNDO_LIMIT = 3
export const XIANGQI_USER_MOVE_SECONDS = 60
export const XIANGQI_USER_TOTAL_SECONDS = 300
export const XIANGQI_AI_MOVE_SECONDS = 30
const CAPTURE_MARK_MS = 780
const RECORD_DELAY_MS = 500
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
export const getWinner = ({ position, timeWinner }: XiangqiGame) => timeWinner ?? position.result?.winner
/** Without time left, a game that goes on would be lost again at once. */
export const canUndo = ({ thinking, undosUsed, userTotalUsed, position }: XiangqiGame) =>
  !thinking && undosUsed < UNDO_LIMIT && userTotalUsed < XIANGQI_USER_TOTAL_SECONDS && position.history.length > 0
export const canAskForHint = (game: XiangqiGame) => !game.thinking && !getWinner(game) && isUserToMove(game)

type CourseOptions = {
  clock: GameClock
  opponent: XiangqiOpponent
  onNoHint: () => void
}

export type XiangqiCourse = ReturnType<typeof createXiangqiCourse>

export function createXiangqiCourse({ clock, opponent, onNoHint }: CourseOptions) {
  const game = gameState(resume(savedXiangqiGame.read(), clock.now()))
  const request = latestRequest()
  let stopClock = () => {}
  /** A full disk is asked again, and complained of, with the next move and not with each second. */
  let isKept = true
  let cancelRecord: (() => void) | undefined

  const change = (changes: Partial<XiangqiGame>) => game.change((current) => ({ ...current, ...changes }))
  const save = () =>
    void savedXiangqiGame.write(toSave(game.read())).then((kept) => {
      isKept = kept
    })

  /** Goes on after anything that may have changed whose turn it is. */
  const proceed = () => {
    stopClock()
    save()
    const current = game.read()
    if (getWinner(current)) return finish()
    const isUser = isUserToMove(current)
    change(isUser ? { userMoveLeft: getTimeForMove(current) } : { aiMoveLeft: XIANGQI_AI_MOVE_SECONDS })
    countSeconds(clock.now() + SECOND)
    if (!isUser) void ask('move')
  }

  const countSeconds = (next: number) => {
    stopClock = clock.after(next - clock.now(), () => {
      change(spendSecond(game.read()))
      if (isKept) save()
      if (getWinner(game.read())) finish()
      else countSeconds(next + SECOND)
    })
  }

  const ask = async (kind: 'move' | 'hint') => {
    const counts = request.begin()
    change({ thinking: kind, isOffline: false, topMoves: [] })
    const { position, difficulty } = game.read()
    const answer = await opponent.ask({ position, difficulty, isHint: kind === 'hint' })
    if (!counts()) return
    const { move, isOffline = false, redEval = game.read().redEval, topMoves = [] } = answer
    change({ thinking: undefined, isOffline, redEval, topMoves })
    if (move) make(move)
    else if (kind === 'hint') onNoHint()
  }

  /** What the engine was asked no longer matters, and must not hold up the next question. */
  const stopThinking = () => {
    if (!game.read().thinking) return
    request.cancel()
    opponent.close()
    opponent.open()
    change({ thinking: undefined })
  }

  const make = (move: XiangqiMove) => {
    const { position, gameStartAt } = game.read()
    const next = applyXiangqiMove(position, move, Date.now())
    if (next === position) return
    if (gameStartAt === null) change({ gameStartAt: Date.now(), playedFrom: clock.now() })
    change({ position: next })
    if (next.history.at(-1)?.captured) markCapture(move.to)
    proceed()
  }

  const markCapture = (idx: number) => {
    const mark = { id: `${Date.now()}-${idx}`, idx }
    change({ captureEffects: [...game.read().captureEffects, mark] })
    clock.after(CAPTURE_MARK_MS, () =>
      change({ captureEffects: game.read().captureEffects.filter((other) => other !== mark) }),
    )
  }

  const finish = () => {
    stopThinking()
    const { end, recorded, userColor, gameStartAt, playedFrom } = game.read()
    if (end) return
    const durationMs = gameStartAt === null ? 0 : clock.now() - playedFrom
    change({ end: { userWon: getWinner(game.read()) === userColor, durationMs } })
    if (!recorded) cancelRecord = clock.after(RECORD_DELAY_MS, record)
  }

  /** Whatever would change the finished game records it first. */
  const record = () => {
    if (!cancelRecord) return
    cancelRecord()
    cancelRecord = undefined
    change({ recorded: true })
    save()
    const { end } = game.read()
    void recordXiangqiMatch(game.read()).then((isKept) => {
      if (end && end === game.read().end) change({ end: { ...end, isKept } })
    })
  }

  return {
    read: game.read,
    subscribe: game.subscribe,
    /** Lets the game go on while its screen is in view. */
    open() {
      opponent.open()
      proceed()
      return () => {
        record()
        stopClock()
        request.cancel()
        opponent.close()
        change({ thinking: undefined })
      }
    },
    play(move: XiangqiMove) {
      if (getWinner(game.read()) || !isUserToMove(game.read())) return
      stopThinking()
      change({ topMoves: [] })
      make(move)
    },
    askForHint() {
      if (canAskForHint(game.read())) void ask('hint')
    },
    undo() {
      const { position, undosUsed, userColor } = game.read()
      if (!canUndo(game.read())) return
      record()
      const before = undoXiangqiMove(position)
      change({
        position: before.turn === userColor ? before : undoXiangqiMove(before),
        undosUsed: undosUsed + 1,
        timeWinner: undefined,
        end: undefined,
        topMoves: [],
        captureEffects: [],
      })
      proceed()
    },
    /** Answers how the game that was left can go on. */
    restart() {
      record()
      stopThinking()
      const left = game.read()
      change({ ...begin(left.userColor, left.difficulty), isOffline: left.isOffline })
      proceed()
      return () => {
        stopThinking()
        change({ ...left, captureEffects: [] })
        proceed()
      }
    },
    setDifficulty(difficulty: XiangqiDifficulty) {
      change({ difficulty })
      save()
    },
    setUserColor(userColor: XiangqiColor) {
      record()
      stopThinking()
      change({ userColor })
      proceed()
    },
  }
}

const begin = (userColor: XiangqiColor, difficulty: XiangqiDifficulty): XiangqiGame => ({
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
function spendSecond(game: XiangqiGame): Partial<XiangqiGame> {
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
const getTimeForMove = ({ userTotalUsed }: XiangqiGame) =>
  Math.min(XIANGQI_USER_MOVE_SECONDS, XIANGQI_USER_TOTAL_SECONDS - userTotalUsed)

/** Of a game from another day only the time counts in which it was played. */
function resume(save: XiangqiResumeSave, now: number): XiangqiGame {
  const { userColor, difficulty, undosUsed, userTotalUsed, aiTotalUsed, gameStartAt, recorded = false } = save
  const sinceStart = gameStartAt === null ? 0 : Math.max(0, Date.now() - gameStartAt)
  return {
    ...begin(userColor, difficulty),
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

const toSave = (game: XiangqiGame): XiangqiResumeSave => ({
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
