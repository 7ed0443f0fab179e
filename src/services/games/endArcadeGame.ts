import { SECOND_MS } from '@/utils/days'
import { endGame } from './endGame'
import { type GameProgression, gameProgression } from './gameProgression'

type FinishedGame = {
  gameId: string
  playedMs: number
  /** Emits the game's events. `duration` is the play time in whole seconds. */
  report: (duration: number) => void
  /** Called with the user's points and levels, which include this game. */
  show: (progression: GameProgression) => void
}

/** Records a finished game. Call it exactly once per game: every call counts as another game. */
export function endArcadeGame({ gameId, playedMs, report, show }: FinishedGame) {
  const duration = Math.max(0, Math.floor(playedMs / SECOND_MS))
  void endGame({
    gameId,
    // Rounded down, too, so that the total play time is the sum of the reported durations.
    playedMs: duration * SECOND_MS,
    report: () => report(duration),
    show: () => show(gameProgression.getSnapshot()),
  })
}
