import { endGame } from './endGame'
import { type GameProgression, gameProgression } from './gameProgression'

/** The person's level in a game, or in all of them. */
export type GameLevel = { level: number; levelName: string; totalPoints: number }
export const FIRST_GAME_LEVEL: GameLevel = { level: 1, levelName: '新手', totalPoints: 0 }

type FinishedGame = {
  gameId: string
  playedMs: number
  /** Sends the game's events, in its own order; `duration` are the whole seconds of play. */
  report: (duration: number) => void
  /** Gets what the person has reached, with this game in it. */
  show: (progression: GameProgression) => void
}

/** Counts a finished game. Only the change of state that ends it calls this, since each call counts. */
export function endArcadeGame({ gameId, playedMs, report, show }: FinishedGame) {
  const duration = Math.max(0, Math.floor(playedMs / 1000))
  void endGame({
    gameId,
    playedMs: duration * 1000,
    report: () => report(duration),
    show: () => show(gameProgression.getSnapshot()),
  })
}
