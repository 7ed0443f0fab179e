/** State and actions of a game in which the user plays white: moves, undo, the result and its record. */

import { endGame } from '@/services/games/endGame'
import type { GameClock } from '@/services/games/gameClock'
import { createRecordId } from '@/services/games/gameRecords'
import { beginTurns, createTurns, type TurnState } from '@/services/games/turns'
import { observable } from '@/utils/observable'
import { type ChessDifficulty, chessMatches, loadChessSave, savedChessGame } from './games'
import type { ChessOpponent } from './opponent'
import { type ChessEnd, findChessEnd, listChessTargets, playChessMove, START_FEN, turnOf } from './rules'
import type { ChessMove } from './search'

export const CHESS_USER_MOVE_SECONDS = 60
export const CHESS_USER_TOTAL_SECONDS = 300
const CHESS_AI_MOVE_SECONDS = 30
const LIMITS = {
  userMove: CHESS_USER_MOVE_SECONDS,
  userTotal: CHESS_USER_TOTAL_SECONDS,
  aiMove: CHESS_AI_MOVE_SECONDS,
}

export type ChessGame = TurnState & {
  fen: string
  /** The position after each move of either side. */
  history: readonly string[]
  difficulty: ChessDifficulty
  /** The user's last move. */
  lastMove?: ChessMove
  end?: ChessEnd
  /** Whether the engine failed in this game. */
  isOffline: boolean
  recorded: boolean
}

export const isUserToMove = ({ fen }: ChessGame) => turnOf(fen) === 'w'
/** Once the total time is used up, the game would be lost again a second later. */
export const canUndo = (game: ChessGame) =>
  isUserToMove(game) &&
  game.history.length > 0 &&
  game.thinking !== 'move' &&
  game.userTotalUsed < CHESS_USER_TOTAL_SECONDS
export const canAskForHint = (game: ChessGame) => isUserToMove(game) && !game.thinking && !game.end

const FRESH_GAME = {
  ...beginTurns(LIMITS),
  fen: START_FEN,
  history: [],
  lastMove: undefined,
  end: undefined,
  isOffline: false,
  recorded: false,
} satisfies Partial<ChessGame>

/** Resumes the saved game. One lost on time continues, but isn't recorded again. */
function resume(): ChessGame {
  const { fen, history, recorded } = loadChessSave()
  const end = findChessEnd(fen, history)
  return { ...FRESH_GAME, fen, history, end, difficulty: 'medium', recorded: !!recorded || !!end }
}

type ControllerParts = { clock: GameClock; opponent: ChessOpponent; onNoHint: () => void }

export function createChessController({ clock, opponent, onNoHint }: ControllerParts) {
  const game = observable(resume())
  const { read, subscribe } = game
  const turns = createTurns({
    clock,
    game,
    limits: LIMITS,
    async ask(isHint) {
      const { fen, history, difficulty } = read()
      const { move, isOffline } = await opponent.ask({ fen, history, difficulty, isHint })
      return { move, changes: isOffline ? { isOffline } : {} }
    },
    stopAsking: opponent.stop,
    play: (move: ChessMove) => make(move),
    onNoHint,
    onTimeout(reason) {
      update({ end: { winner: reason === 'ai_move_timeout' ? 'w' : 'b', reason } })
      proceed()
    },
  })

  const update = (changes: Partial<ChessGame>) => {
    game.change((current) => ({ ...current, ...changes }))
    const { fen, history, recorded } = read()
    if (!changes.history && !changes.recorded) return
    void savedChessGame.write({ version: 1, fen, history: [...history], recorded: recorded || undefined })
  }

  /** Called whenever the turn may have changed. */
  const proceed = () => {
    if (read().end) finish()
    else turns.start({ isUser: isUserToMove(read()), hasUserMoved: read().history.length > 0 })
  }

  /** Returns `false` if the move is illegal. */
  const make = (move: ChessMove): boolean => {
    const { fen, history, lastMove } = read()
    const played = playChessMove(fen, move)
    if (!played) return false
    const isOwn = turnOf(fen) === 'w'
    const next = [...history, played.fen]
    update({ fen: played.fen, history: next, lastMove: isOwn ? played : lastMove, end: findChessEnd(played.fen, next) })
    proceed()
    return true
  }
  const finish = () => {
    turns.stop()
    if (read().recorded) return
    update({ recorded: true })
    void endGame({ record: () => chessMatches.add(toMatch(read())) })
  }

  return {
    read,
    subscribe,
    /** Starts or resumes the game. Returns a function that pauses it. */
    open() {
      opponent.start()
      proceed()
      return () => {
        turns.stop()
        opponent.stop()
      }
    },
    /** The user's move. Returns a message for the user if it is illegal or not their turn. */
    play(from: string, to: string): string | undefined {
      const { fen, end, thinking } = read()
      if (end) return
      if (thinking === 'move') return 'AI 思考中，请稍等'
      if (turnOf(fen) !== 'w') return '轮到 AI 走棋'
      if (make({ from, to, promotion: 'q' })) return
      const targets = listChessTargets(fen, from)
      return targets.length > 0 ? `非法走法：从 ${from} 可走 ${targets.join('、')}` : '该棋子当前无合法走法'
    },
    askForHint() {
      if (canAskForHint(read())) turns.askForHint()
    },
    /** Undoes the opponent's reply and the user's move before it. */
    undo() {
      if (!canUndo(read())) return
      const history = read().history.slice(0, -2)
      update({ fen: history.at(-1) ?? START_FEN, history, lastMove: undefined, end: undefined, isOffline: false })
      proceed()
    },
    /** Returns a function that restores the previous game. */
    restart() {
      const left = read()
      update(FRESH_GAME)
      proceed()
      return () => {
        update(left)
        proceed()
      }
    },
    setDifficulty: (difficulty: ChessDifficulty) => update({ difficulty }),
  }
}

const toMatch = ({ fen, history, difficulty, end, isOffline, userTotalUsed, aiTotalUsed }: ChessGame) => ({
  id: createRecordId(),
  createdAt: Date.now(),
  difficulty,
  userColor: 'w',
  offlineMode: isOffline,
  winner: end?.winner ?? '',
  reason: end?.reason ?? 'other',
  stats: {
    moves: history.length,
    durationMs: (userTotalUsed + aiTotalUsed) * 1000,
    userTotalUsed,
    aiTotalUsed,
  },
  fen,
})
