/** The actions of a game of chess: moves, hints, undo and restart. */

import type { GameClock } from '@/services/games/gameClock'
import { createTurns } from '@/services/games/turns'
import { observable } from '@/utils/observable'
import {
  CHESS_LIMITS,
  type ChessGame,
  canAskForHint,
  canUndo,
  isUserToMove,
  NEW_CHESS_GAME,
  resumeChessGame,
} from './game'
import { recordChessMatch } from './matches'
import type { ChessOpponent } from './opponent'
import { type ChessEnd, findChessEnd, listChessTargets, playChessMove, START_FEN, turnOf } from './rules'
import { type ChessDifficulty, migrateOlderChessSave, savedChessGame } from './savedGame'
import type { ChessMove } from './search'

type ControllerParts = { clock: GameClock; opponent: ChessOpponent; onNoHint: () => void }

export function createChessController({ clock, opponent, onNoHint }: ControllerParts) {
  migrateOlderChessSave()
  const game = observable(resumeChessGame(savedChessGame.read()))
  const { read, subscribe } = game
  const turns = createTurns({
    clock,
    game,
    limits: CHESS_LIMITS,
    async ask(isHint) {
      const { fen, history, difficulty } = read()
      const { move, hasEngineFailed } = await opponent.ask({ fen, history, difficulty, isHint })
      return { move, changes: hasEngineFailed ? { hasEngineFailed } : {} }
    },
    stopAsking: opponent.stop,
    play: (move: ChessMove) => makeMove(move),
    onNoHint,
    onTimeout(reason) {
      update({ end: { winner: reason === 'ai_move_timeout' ? 'w' : 'b', reason } })
      proceed()
    },
  })

  /** Also saves the game, if its moves change or its end is recorded. */
  const update = (changes: Partial<ChessGame>) => {
    game.change((current) => ({ ...current, ...changes }))
    const { fen, history, recorded } = read()
    if (!changes.history && !changes.recorded) return
    void savedChessGame.write({ version: 1, fen, history: [...history], recorded: recorded || undefined })
  }

  /** Called whenever the turn may have changed. */
  const proceed = () => {
    const { end } = read()
    if (end) finish(end)
    else turns.start({ isUser: isUserToMove(read()), hasUserMoved: read().history.length > 0 })
  }

  /** Returns `false` if the move is illegal. */
  const makeMove = (move: ChessMove): boolean => {
    const { fen, history, lastMove } = read()
    const played = playChessMove(fen, move)
    if (!played) return false
    const isUserMove = turnOf(fen) === 'w'
    const next = [...history, played.fen]
    update({
      fen: played.fen,
      history: next,
      lastMove: isUserMove ? played : lastMove,
      reply: isUserMove ? undefined : played,
      end: findChessEnd(played.fen, next),
    })
    proceed()
    return true
  }
  const finish = (end: ChessEnd) => {
    turns.stop()
    if (read().recorded) return
    update({ recorded: true })
    void recordChessMatch(read(), end)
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
      // A pawn on the last rank always becomes a queen.
      if (makeMove({ from, to, promotion: 'q' })) return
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
      const fen = history.at(-1) ?? START_FEN
      update({ fen, history, lastMove: undefined, reply: undefined, end: undefined, hasEngineFailed: false })
      proceed()
    },
    /** Returns a function that restores the previous game. */
    restart() {
      const previous = read()
      update(NEW_CHESS_GAME)
      proceed()
      return () => {
        update(previous)
        proceed()
      }
    },
    setDifficulty: (difficulty: ChessDifficulty) => update({ difficulty }),
  }
}
