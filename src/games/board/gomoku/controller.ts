/** State and actions of a game of gomoku: turns, the computer's moves, the result and its record. */

import { endGame } from '@/services/games/endGame'
import type { Engine } from '@/services/games/engine'
import { gameEvents } from '@/services/games/eventBus'
import type { GameClock } from '@/services/games/gameClock'
import { type GameStats, gameProgression } from '@/services/games/gameProgression'
import { createRecordId, GameRecordsStore } from '@/services/games/gameRecords'
import { latestRequest } from '@/utils/latestRequest'
import { observable } from '@/utils/observable'
import {
  createGomokuGame,
  type GomokuCells,
  type GomokuColour,
  type GomokuDifficulty,
  type GomokuGameState,
  type GomokuPosition,
  playGomokuStone,
  undoGomokuMoves,
} from './rules'
import { pickGomokuMove } from './search'
import { addGomokuGame, type GomokuOutcome, getGomokuLevel, gomokuStats, scoreGomokuGame } from './stats'

export type GomokuRequest = { board: GomokuCells; difficulty: GomokuDifficulty; colour: GomokuColour }
export type GomokuReply = { move: GomokuPosition }

export type GomokuEnd = {
  result: GomokuOutcome['result']
  /** With the level that every game has by its points; the title of `getGomokuLevel` exists only in gomoku. */
  progress: GameStats
}

export type GomokuPlay = GomokuGameState & {
  difficulty: GomokuDifficulty
  playerColor: GomokuColour
  aiThinking: boolean
  hasUndone: boolean
  /** Times of the first move and of the end, on the `GameClock`. */
  startedAt?: number
  endedAt?: number
  end?: GomokuEnd
}

/** Later games take their size from the difficulty. */
const FIRST_BOARD_SIZE = 15
export const GOMOKU_BOARD_SIZES = { easy: 16, medium: 20, hard: 24 }
const REPLY_TIMEOUT_MS = 3000
/** The computer waits before it moves, as if it were thinking. */
const MIN_THINKING_MS = 500
const MAX_EXTRA_THINKING_MS = 1000

/** Whole seconds since the first stone. `now` matters only while the game is running. */
export const getGomokuTime = ({ startedAt, endedAt }: GomokuPlay, now: number) =>
  startedAt === undefined ? 0 : Math.floor(((endedAt ?? now) - startedAt) / 1000)

export const canUndoGomoku = ({ gameOver, aiThinking, moveHistory }: GomokuPlay) =>
  !gameOver && !aiThinking && moveHistory.length >= 2

type ControllerParts = { clock: GameClock; engine: Engine<GomokuRequest, GomokuReply>; random?: () => number }

export function createGomokuController({ clock, engine, random = Math.random }: ControllerParts) {
  const { read, change, subscribe } = observable<GomokuPlay>({
    ...createGomokuGame(FIRST_BOARD_SIZE),
    difficulty: 'medium',
    playerColor: 'black',
    aiThinking: false,
    hasUndone: false,
  })
  const request = latestRequest()

  /** Changes the game, ignores the computer's pending move, and requests a new one if it is the computer's turn. */
  const proceed = (apply: (play: GomokuPlay) => GomokuPlay) => {
    request.cancel()
    change((play) => ({ ...apply(play), aiThinking: false }))
    const { gameOver, currentPlayer, playerColor } = read()
    if (gameOver || currentPlayer === playerColor) return
    change((play) => ({ ...play, aiThinking: true }))
    const isLatest = request.begin()
    clock.after(MIN_THINKING_MS + random() * MAX_EXTRA_THINKING_MS, async () => {
      if (!isLatest()) return
      const move = await findMove()
      if (isLatest()) place(move)
    })
  }
  const findMove = async () => {
    const { board, difficulty, currentPlayer: colour } = read()
    try {
      return (await engine.ask({ board, difficulty, colour }, REPLY_TIMEOUT_MS)).move
    } catch (error) {
      console.warn('The gomoku engine failed, searching on the main thread:', error)
      return pickGomokuMove(board, difficulty, colour, random)
    }
  }
  const place = (position: GomokuPosition) => {
    proceed((play) => {
      const next = playGomokuStone({ ...play, startedAt: play.startedAt ?? clock.now() }, position)
      return next.gameOver ? { ...next, endedAt: clock.now() } : next
    })
    if (read().gameOver) finishGomokuGame(read(), showEnd)
  }
  const showEnd = (end: GomokuEnd) => change((play) => ({ ...play, end }))

  return {
    read,
    subscribe,
    /** The user's move. */
    play(position: GomokuPosition) {
      const { board, gameOver, currentPlayer, playerColor } = read()
      const isUserToMove = !gameOver && currentPlayer === playerColor
      if (isUserToMove && board[position.row]?.[position.col] === null) place(position)
    },
    undo() {
      if (canUndoGomoku(read())) proceed((play) => ({ ...undoGomokuMoves(play), hasUndone: true }))
    },
    /** Returns a function that restores the previous game. */
    startNewGame() {
      const [previous, leftAt] = [read(), clock.now()]
      proceed(({ difficulty, playerColor }) => ({
        ...createGomokuGame(GOMOKU_BOARD_SIZES[difficulty]),
        difficulty,
        playerColor,
        aiThinking: false,
        hasUndone: false,
      }))
      return () => {
        const startedAt = previous.startedAt === undefined ? undefined : previous.startedAt + clock.now() - leftAt
        proceed(() => ({ ...previous, startedAt }))
      }
    },
    setDifficulty: (difficulty: GomokuDifficulty) => change((play) => ({ ...play, difficulty })),
    setPlayerColor: (playerColor: GomokuColour) => proceed((play) => ({ ...play, playerColor })),
    /** Starts or resumes the game. Returns a function that pauses it. */
    open() {
      engine.start()
      proceed((play) => play)
      return () => {
        request.cancel()
        engine.stop()
      }
    },
  }
}

function getResult({ winner, playerColor }: GomokuPlay): GomokuOutcome['result'] {
  if (!winner) return 'draw'
  return winner === playerColor ? 'win' : 'loss'
}

function finishGomokuGame(play: GomokuPlay, showEnd: (end: GomokuEnd) => void) {
  const { playerColor, difficulty, moveCount, hasUndone } = play
  const result = getResult(play)
  const duration = getGomokuTime(play, 0)
  const outcome: GomokuOutcome = { result, difficulty, gameTime: duration, moveCount, hasUndone }
  const score = scoreGomokuGame(outcome)
  // Before `statistics` adds the score of this game.
  const title = getGomokuLevel(gomokuStats.read().totalScore)
  void endGame({
    record: () =>
      GameRecordsStore.saveGomokuRecord({
        id: createRecordId(),
        createdAt: Date.now(),
        difficulty,
        playerColor,
        result,
        durationSec: duration,
        moveCount,
        playerLevel: title,
      }),
    gameId: 'gomoku',
    playedMs: duration * 1000,
    statistics: () => void gomokuStats.change((stats) => addGomokuGame(stats, outcome)),
    report: () => {
      if (result === 'win') gameEvents.gameWon({ difficulty, score, gameType: 'gomoku' })
      const isWin = result === 'win' || undefined
      gameEvents.gameCompleted({ gameId: 'gomoku', result, isWin, difficulty, score, duration })
    },
    show: () => showEnd({ result, progress: gameProgression.getSnapshot().perGame.gomoku }),
  })
}
