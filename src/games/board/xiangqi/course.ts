import type { GameClock } from '@/services/games/gameClock'
import { latestRequest } from '@/utils/latestRequest'
import { observable } from '@/utils/observable'
import {
  beginXiangqiGame,
  canAskForHint,
  canUndo,
  getTimeForMove,
  getWinner,
  hasUserBegun,
  isUserToMove,
  resumeXiangqiGame,
  spendSecond,
  toXiangqiSave,
  XIANGQI_AI_MOVE_SECONDS,
  type XiangqiGame,
} from './game'
import { recordXiangqiMatch } from './matches'
import type { XiangqiOpponent } from './opponent'
import { applyXiangqiMove, undoXiangqiMove, type XiangqiColor, type XiangqiMove } from './rules'
import { savedXiangqiGame, type XiangqiDifficulty } from './savedGame'

/** State and actions of a game against the engine: turns, clocks, undo, the result and its record. */

const CAPTURE_MARK_MS = 780
const RECORD_DELAY_MS = 500
const SECOND = 1000

type CourseOptions = {
  clock: GameClock
  opponent: XiangqiOpponent
  onNoHint: () => void
}

export function createXiangqiCourse({ clock, opponent, onNoHint }: CourseOptions) {
  const game = observable(resumeXiangqiGame(savedXiangqiGame.read(), clock.now()))
  const request = latestRequest()
  let stopClock = () => {}
  /** Whether the last save succeeded. A failed one is retried with the next move, not every second. */
  let isKept = true
  let cancelRecord: (() => void) | undefined

  const change = (changes: Partial<XiangqiGame>) => game.change((current) => ({ ...current, ...changes }))
  const save = () =>
    void savedXiangqiGame.write(toXiangqiSave(game.read())).then((kept) => {
      isKept = kept
    })

  /** Called whenever the turn may have changed. */
  const proceed = () => {
    stopClock()
    save()
    const current = game.read()
    if (getWinner(current)) return finish()
    const isUser = isUserToMove(current)
    change(isUser ? { userMoveLeft: getTimeForMove(current) } : { aiMoveLeft: XIANGQI_AI_MOVE_SECONDS })
    if (!isUser || hasUserBegun(current)) countSeconds(clock.now() + SECOND)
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

  /** Cancels the engine's search, so that it doesn't delay the next one. */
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
    const { end, recorded, userColor, userTotalUsed, aiTotalUsed, gameStartAt, playedFrom } = game.read()
    if (end) return
    const durationMs = gameStartAt === null ? (userTotalUsed + aiTotalUsed) * SECOND : clock.now() - playedFrom
    change({ end: { userWon: getWinner(game.read()) === userColor, durationMs } })
    if (!recorded) cancelRecord = clock.after(RECORD_DELAY_MS, record)
  }

  /** Records a finished game, at the latest before anything changes it. */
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
    /** Starts or resumes the game. Returns a function that pauses it. */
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
    /** Returns a function that restores the previous game. */
    restart() {
      record()
      stopThinking()
      const left = game.read()
      change({ ...beginXiangqiGame(left.userColor, left.difficulty), isOffline: left.isOffline })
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
