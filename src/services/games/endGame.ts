import { GameRecordsStore } from './gameRecords'

type GameEnd = {
  /** Keeps the record of the game, and answers whether it was kept. */
  record?: () => Promise<boolean>
  /** The game to which the time of play is added, and how much. */
  gameId?: string
  playedMs?: number
  statistics?: () => void
  /** Sends the events that this game has, in its own order. */
  report?: () => void
  /** Opens the view of the result, when all of the above can be read. */
  show?: () => void
}

/** Ends a game, step by step: one that fails takes nothing from the others. Answers whether the record was kept. */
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
