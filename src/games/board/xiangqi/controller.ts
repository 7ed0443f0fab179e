/** The actions of a game of xiangqi: moves, hints, undo and restart; and the record of its end. */

import type { GameClock } from '@/services/games/gameClock'
import { createTurns } from '@/services/games/turns'
import { SECOND_MS } from '@/utils/days'
import { observable } from '@/utils/observable'
import {
  canAskForHint,
  canUndo,
  createXiangqiGame,
  getWinner,
  hasUserMoved,
  isUserToMove,
  resumeXiangqiGame,
  toXiangqiSave,
  XIANGQI_LIMITS,
  type XiangqiGame,
} from './game'
import { recordXiangqiMatch } from './matches'
import type { XiangqiOpponent } from './opponent'
import { applyXiangqiMove, opponentOfColor, undoXiangqiMove, type XiangqiColor, type XiangqiMove } from './rules'
import { savedXiangqiGame, type XiangqiDifficulty } from './savedGame'

/** Longer than the animation of the mark. */
const CAPTURE_MARK_MS = 780
/** Lets the result appear before the record is saved and achievements pop up. */
const RECORD_DELAY_MS = 500

type ControllerOptions = {
  clock: GameClock
  opponent: XiangqiOpponent
  onNoHint: () => void
}

export function createXiangqiController({ clock, opponent, onNoHint }: ControllerOptions) {
  const game = observable(resumeXiangqiGame(savedXiangqiGame.read(), clock.now()))
  /** Whether the last save succeeded. A failed one is retried with the next move, not every second. */
  let wasSaved = true
  let cancelRecord: (() => void) | undefined

  const turns = createTurns({
    clock,
    game,
    limits: XIANGQI_LIMITS,
    async ask(isHint) {
      change({ hasEngineFailed: false, topMoves: [] })
      const { position, difficulty } = game.read()
      const answer = await opponent.ask({ position, difficulty, isHint })
      const { move, hasEngineFailed = false, redEval = game.read().redEval, topMoves = [] } = answer
      return { move, changes: { hasEngineFailed, redEval, topMoves } }
    },
    stopAsking: opponent.stop,
    play: (move: XiangqiMove) => makeMove(move),
    onNoHint,
    onSecond() {
      if (wasSaved) save()
    },
    onTimeout(reason) {
      const { userColor } = game.read()
      change({ timeWinner: reason === 'ai_move_timeout' ? userColor : opponentOfColor(userColor) })
      finish()
    },
  })

  const change = (changes: Partial<XiangqiGame>) => game.change((current) => ({ ...current, ...changes }))
  const save = () =>
    void savedXiangqiGame.write(toXiangqiSave(game.read())).then((isSaved) => {
      wasSaved = isSaved
    })

  /** Called whenever the turn may have changed. */
  const proceed = () => {
    save()
    const current = game.read()
    if (getWinner(current)) finish()
    else turns.start({ isUser: isUserToMove(current), hasUserMoved: hasUserMoved(current) })
  }

  const makeMove = (move: XiangqiMove) => {
    const { position, gameStartAt } = game.read()
    const next = applyXiangqiMove(position, move, Date.now())
    if (next === position) return
    if (gameStartAt === null) change({ gameStartAt: Date.now(), playedFrom: clock.now() })
    change({ position: next })
    if (next.history.at(-1)?.captured) markCapture(move.to)
    proceed()
  }

  const markCapture = (idx: number) => {
    // The id is only the React key of the mark.
    const mark = { id: `${Date.now()}-${idx}`, idx }
    change({ captureEffects: [...game.read().captureEffects, mark] })
    clock.after(CAPTURE_MARK_MS, () =>
      change({ captureEffects: game.read().captureEffects.filter((other) => other !== mark) }),
    )
  }

  const finish = () => {
    turns.stop()
    const { end, recorded, userColor, userTotalUsed, aiTotalUsed, gameStartAt, playedFrom } = game.read()
    if (end) return
    const durationMs = gameStartAt === null ? (userTotalUsed + aiTotalUsed) * SECOND_MS : clock.now() - playedFrom
    change({ end: { userWon: getWinner(game.read()) === userColor, durationMs } })
    if (!recorded) cancelRecord = clock.after(RECORD_DELAY_MS, record)
  }

  /** Records a finished game: after `RECORD_DELAY_MS`, or at once if something is about to change the game. */
  const record = () => {
    if (!cancelRecord) return
    cancelRecord()
    cancelRecord = undefined
    change({ recorded: true })
    save()
    const { end } = game.read()
    void recordXiangqiMatch(game.read()).then((isSaved) => {
      // An undo or a restart may have removed the end.
      if (end && end === game.read().end) change({ end: { ...end, isSaved } })
    })
  }

  return {
    read: game.read,
    subscribe: game.subscribe,
    /** Starts or resumes the game. Returns a function that pauses it. */
    open() {
      opponent.start()
      proceed()
      return () => {
        record()
        turns.stop()
        opponent.stop()
      }
    },
    play(move: XiangqiMove) {
      if (getWinner(game.read()) || !isUserToMove(game.read())) return
      change({ topMoves: [] })
      makeMove(move)
    },
    askForHint() {
      if (canAskForHint(game.read())) turns.askForHint()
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
      const [previous, leftAt] = [game.read(), clock.now()]
      // Whether a failed engine works again shows only when it is asked the next time.
      change({
        ...createXiangqiGame(previous.userColor, previous.difficulty),
        hasEngineFailed: previous.hasEngineFailed,
      })
      proceed()
      return () => {
        change({ ...previous, playedFrom: previous.playedFrom + clock.now() - leftAt, captureEffects: [] })
        proceed()
      }
    },
    setDifficulty(difficulty: XiangqiDifficulty) {
      change({ difficulty })
      save()
    },
    setUserColor(userColor: XiangqiColor) {
      record()
      change({ userColor })
      proceed()
    },
  }
}
