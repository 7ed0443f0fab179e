/** The turns of a game against the computer: the clocks of both sides, and the requests for moves and hints. */

import { isClickedByScreenReader } from '@/ui/clickSource'
import { SECOND_MS } from '@/utils/days'
import { latestRequest } from '@/utils/latestRequest'
import type { Observable } from '@/utils/observable'
import type { GameClock } from './gameClock'

/** The part of a game's state that `createTurns` updates. */
export type TurnState = {
  /** What the opponent is computing. */
  thinking?: 'move' | 'hint'
  /** Seconds that each side has left for this move, and has used in total. */
  userMoveLeft: number
  aiMoveLeft: number
  userTotalUsed: number
  aiTotalUsed: number
}

/** In seconds. `userTotal` is for all moves of the user together; the computer has no such limit. */
export type TimeLimits = { userMove: number; userTotal: number; aiMove: number }
export type Timeout = 'user_move_timeout' | 'user_total_timeout' | 'ai_move_timeout'

/** The computer opponent, which also finds hints for the user. */
export type Opponent<Question, Answer> = {
  /** Prepares it, so that the first question is answered sooner. */
  start: () => void
  /** Cancels its search; the pending `ask` never resolves. The next question starts it again. */
  stop: () => void
  /** Never rejects. Finds a move for its own side if there is a legal one. */
  ask: (question: Question) => Promise<Answer>
}

type TurnParts<Game, Move> = {
  clock: GameClock
  game: Observable<Game>
  limits: TimeLimits
  /** Asks the opponent. Resolves to its move, if it found one, and to what else changes in the game. */
  ask: (isHint: boolean) => Promise<{ move?: Move; changes: Partial<Game> }>
  /** Cancels what `ask` began. */
  stopAsking: () => void
  /** Plays the opponent's move, or the hint as the user's move. */
  play: (move: Move) => void
  onNoHint: () => void
  /** Called after each second that either side has used. */
  onSecond?: () => void
  /** Called when a side has run out of time, and so has lost. */
  onTimeout: (reason: Timeout) => void
}

export const createTurnState = ({ userMove, aiMove }: TimeLimits): TurnState => ({
  thinking: undefined,
  userMoveLeft: userMove,
  aiMoveLeft: aiMove,
  userTotalUsed: 0,
  aiTotalUsed: 0,
})

export function createTurns<Game extends TurnState, Move>(parts: TurnParts<Game, Move>) {
  const { clock, game, limits } = parts
  const request = latestRequest()
  let stopClock = () => {}
  /** Not read from `thinking`, which a restart of the game resets before the search is cancelled. */
  let isAsking = false

  const change = (changes: Partial<TurnState>) => game.change((current) => ({ ...current, ...changes }))

  const stop = () => {
    stopClock()
    request.cancel()
    if (isAsking) parts.stopAsking()
    isAsking = false
    change({ thinking: undefined })
  }

  const ask = async (isHint: boolean) => {
    const isLatest = request.begin()
    isAsking = true
    change({ thinking: isHint ? 'hint' : 'move' })
    const { move, changes } = await parts.ask(isHint)
    if (!isLatest()) return
    isAsking = false
    game.change((current) => ({ ...current, ...changes, thinking: undefined }))
    if (move) parts.play(move)
    else if (isHint) parts.onNoHint()
  }

  const countSeconds = (isUser: boolean, nextSecondAt: number) => {
    stopClock = clock.after(nextSecondAt - clock.now(), () => {
      const timeout = spendSecond(isUser)
      parts.onSecond?.()
      if (!timeout) return countSeconds(isUser, nextSecondAt + SECOND_MS)
      stop()
      parts.onTimeout(timeout)
    })
  }
  const spendSecond = (isUser: boolean): Timeout | undefined => {
    if (!isUser) {
      const aiMoveLeft = game.read().aiMoveLeft - 1
      change({ aiMoveLeft, aiTotalUsed: game.read().aiTotalUsed + 1 })
      return aiMoveLeft > 0 ? undefined : 'ai_move_timeout'
    }
    const userMoveLeft = game.read().userMoveLeft - 1
    const userTotalUsed = game.read().userTotalUsed + 1
    change({ userMoveLeft, userTotalUsed })
    // `start` limits the time for a move to the rest of the total, so that the total can't run out earlier.
    if (userMoveLeft > 0) return
    return userTotalUsed >= limits.userTotal ? 'user_total_timeout' : 'user_move_timeout'
  }

  return {
    /** Ends the previous turn, starts the clock of the side to move, and asks the opponent if it is its turn. */
    start({ isUser, hasUserMoved }: { isUser: boolean; hasUserMoved: boolean }) {
      stop()
      const { userTotalUsed } = game.read()
      const userMoveLeft = Math.min(limits.userMove, limits.userTotal - userTotalUsed)
      change(isUser ? { userMoveLeft } : { aiMoveLeft: limits.aiMove })
      // The user's clock starts with their first move. Undoing all moves doesn't stop it: time has been used.
      const hasBegun = hasUserMoved || userTotalUsed > 0
      // Reading the board by ear takes longer than the time for a move.
      const isClockRunning = !isUser || (hasBegun && !isClickedByScreenReader())
      if (isClockRunning) countSeconds(isUser, clock.now() + SECOND_MS)
      if (!isUser) void ask(false)
    },
    askForHint: () => void ask(true),
    /** Stops the clock and the opponent's search. */
    stop,
  }
}
