import { endGame } from '@/services/games/endGame'
import type { GameClock } from '@/services/games/gameClock'
import { createRecordId } from '@/services/games/gameRecords'
import { latestRequest } from '@/utils/latestRequest'
import { observable } from '@/utils/observable'
import { type ChessDifficulty, chessMatches, savedChessGame, takeUpChessGame } from './games'
import type { ChessOpponent } from './opponent'
import { type ChessEnd, findChessEnd, listChessTargets, playChessMove, START_FEN, turnOf } from './rules'
import type { ChessMove } from './search'

/** State and actions of a game in which the user plays white: turns, clocks, undo, the result and its record. */

export const CHESS_USER_MOVE_SECONDS = 60
export const CHESS_USER_TOTAL_SECONDS = 300
const CHESS_AI_MOVE_SECONDS = 30
const SECOND = 1000

export type ChessGame = {
  fen: string
  /** The position after each move of either side. */
  history: readonly string[]
  difficulty: ChessDifficulty
  /** The user's last move. */
  lastMove?: ChessMove
  end?: ChessEnd
  /** What the opponent is computing. */
  thinking?: 'move' | 'hint'
  /** Whether the engine failed in this game. */
  isOffline: boolean
  /** Seconds that each side has left for this move, and has used in total. */
  userMoveLeft: number
  aiMoveLeft: number
  userTotalUsed: number
  aiTotalUsed: number
  recorded: boolean
}

export const isUserToMove = ({ fen }: ChessGame) => turnOf(fen) === 'w'
/** The user's clock doesn't run before their first move. */
const hasBegun = ({ history, userTotalUsed }: ChessGame) => history.length > 0 || userTotalUsed > 0
/** Once the total time is used up, the game would be lost again a second later. */
export const canUndo = (game: ChessGame) =>
  isUserToMove(game) &&
  game.history.length > 0 &&
  game.thinking !== 'move' &&
  game.userTotalUsed < CHESS_USER_TOTAL_SECONDS
export const canAskForHint = (game: ChessGame) => isUserToMove(game) && !game.thinking && !game.end

const FRESH_GAME = {
  fen: START_FEN,
  history: [],
  lastMove: undefined,
  end: undefined,
  thinking: undefined,
  isOffline: false,
  userMoveLeft: CHESS_USER_MOVE_SECONDS,
  aiMoveLeft: CHESS_AI_MOVE_SECONDS,
  userTotalUsed: 0,
  aiTotalUsed: 0,
  recorded: false,
} satisfies Partial<ChessGame>

/** Resumes the saved game. One lost on time continues, but isn't recorded again. */
function resume(): ChessGame {
  const { fen, history, recorded } = takeUpChessGame()
  const end = findChessEnd(fen, history)
  return { ...FRESH_GAME, fen, history, end, difficulty: 'medium', recorded: !!recorded || !!end }
}

type CourseParts = { clock: GameClock; opponent: ChessOpponent; onNoHint: () => void }

export function createChessCourse({ clock, opponent, onNoHint }: CourseParts) {
  const { read, change, subscribe } = observable(resume())
  const request = latestRequest()
  let stopClock = () => {}

  const update = (changes: Partial<ChessGame>) => {
    change((game) => ({ ...game, ...changes }))
    const { fen, history, recorded } = read()
    if (!changes.history && !changes.recorded) return
    void savedChessGame.write({ version: 1, fen, history: [...history], recorded: recorded || undefined })
  }

  /** Called whenever the turn may have changed. */
  const proceed = () => {
    stopClock()
    if (read().end) return
    update(isUserToMove(read()) ? { userMoveLeft: CHESS_USER_MOVE_SECONDS } : { aiMoveLeft: CHESS_AI_MOVE_SECONDS })
    if (hasBegun(read())) countSeconds(clock.now() + SECOND)
    if (!isUserToMove(read())) void ask('move')
  }
  const countSeconds = (next: number) => {
    stopClock = clock.after(next - clock.now(), () => {
      update(spendSecond(read()))
      if (read().end) finish()
      else countSeconds(next + SECOND)
    })
  }

  const ask = async (kind: 'move' | 'hint') => {
    const counts = request.begin()
    update({ thinking: kind })
    const { fen, history, difficulty } = read()
    const { move, isOffline } = await opponent.ask({ fen, history, difficulty, isHint: kind === 'hint' })
    if (!counts()) return
    update({ thinking: undefined, isOffline: isOffline || read().isOffline })
    if (move) make(move)
    else if (kind === 'hint') onNoHint()
  }
  /** Cancels the opponent's search, so that it doesn't delay the next one. */
  const stopThinking = () => {
    if (!read().thinking) return
    request.cancel()
    opponent.stop()
    update({ thinking: undefined })
  }

  const make = (move: ChessMove): boolean => {
    const { fen, history, lastMove } = read()
    const played = playChessMove(fen, move)
    if (!played) return false
    const isOwn = turnOf(fen) === 'w'
    const next = [...history, played.fen]
    update({ fen: played.fen, history: next, lastMove: isOwn ? played : lastMove, end: findChessEnd(played.fen, next) })
    if (read().end) finish()
    else proceed()
    return true
  }
  const finish = () => {
    stopClock()
    stopThinking()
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
        stopClock()
        stopThinking()
        opponent.stop()
      }
    },
    /** The user's move. Returns a message for the user if it is illegal or not their turn. */
    play(from: string, to: string): string | undefined {
      const { fen, end, thinking } = read()
      if (end) return
      if (thinking === 'move') return 'AI 思考中，请稍等'
      if (turnOf(fen) !== 'w') return '轮到 AI 走棋'
      if (playChessMove(fen, { from, to, promotion: 'q' })) {
        stopThinking()
        make({ from, to, promotion: 'q' })
        return
      }
      const targets = listChessTargets(fen, from)
      return targets.length > 0 ? `非法走法：从 ${from} 可走 ${targets.join('、')}` : '该棋子当前无合法走法'
    },
    askForHint() {
      if (canAskForHint(read())) void ask('hint')
    },
    /** Undoes the opponent's reply and the user's move before it. */
    undo() {
      if (!canUndo(read())) return
      stopThinking()
      const history = read().history.slice(0, -2)
      update({ fen: history.at(-1) ?? START_FEN, history, lastMove: undefined, end: undefined, isOffline: false })
      proceed()
    },
    /** Returns a function that restores the previous game. */
    restart() {
      stopThinking()
      const left = read()
      update(FRESH_GAME)
      proceed()
      return () => {
        stopThinking()
        update(left)
        proceed()
      }
    },
    setDifficulty: (difficulty: ChessDifficulty) => update({ difficulty }),
  }
}

/** A side that runs out of time has lost. */
function spendSecond(game: ChessGame): Partial<ChessGame> {
  if (!isUserToMove(game)) {
    const aiMoveLeft = game.aiMoveLeft - 1
    const end: ChessEnd | undefined = aiMoveLeft > 0 ? undefined : { winner: 'w', reason: 'ai_move_timeout' }
    return { aiMoveLeft, aiTotalUsed: game.aiTotalUsed + 1, end }
  }
  const userMoveLeft = game.userMoveLeft - 1
  const userTotalUsed = game.userTotalUsed + 1
  const isTotalUsed = userTotalUsed >= CHESS_USER_TOTAL_SECONDS
  const reason = isTotalUsed ? 'user_total_timeout' : 'user_move_timeout'
  const end: ChessEnd | undefined = isTotalUsed || userMoveLeft <= 0 ? { winner: 'b', reason } : undefined
  return { userMoveLeft, userTotalUsed, end }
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
    durationMs: (userTotalUsed + aiTotalUsed) * SECOND,
    userTotalUsed,
    aiTotalUsed,
  },
  fen,
})
