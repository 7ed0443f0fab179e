import { GameRecordsStore } from './gameRecords'

type GameEnd = {
  /** Saves the record of the game; resolves to `false` if that fails. */
  record?: () => Promise<boolean>
  /** If given, `playedMs` is added to the total play time of this game. */
  gameId?: string
  playedMs?: number
  statistics?: () => void
  /** Emits the game's events. */
  report?: () => void
  /** Shows the result. Called last, as the result may read what the other steps have changed. */
  show?: () => void
}

/** Runs the steps that end a game, even if some of them fail. Resolves to `true` if the record was saved. */
export async function endGame({ record, gameId, playedMs = 0, statistics, report, show }: GameEnd): Promise<boolean> {
  const recorded = attempt(record)
  if (gameId) attempt(() => GameRecordsStore.addGameTime(gameId, playedMs))
  for (const step of [statistics, report, show]) attempt(step)
  try {
    return (await recorded) ?? false
  } catch (error) {
    logFailure(error)
    return false
  }
}

function attempt<T>(step: (() => T) | undefined): T | undefined {
  try {
    return step?.()
  } catch (error) {
    logFailure(error)
  }
}

const logFailure = (error: unknown) => console.error('A step at the end of a game failed:', error)
