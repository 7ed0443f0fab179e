/** Adds up the points of finished games, and computes the user's levels in each game and in total. */

import {
  array,
  fallback,
  type InferOutput,
  is,
  number,
  object,
  optional,
  picklist,
  pipe,
  record,
  string,
  transform,
  unknown,
} from 'valibot'
import { type StoredValue, storedValue } from '@/platform/storedValue'
import { randomCharacters } from '@/utils/ids'
import { DEFAULT_USER_ID, GAME_EVENTS, type GameCompletedData, gameEventBus } from './eventBus'
import {
  CountSchema,
  classifyGameResult,
  computeGameLevel,
  computeGamePoints,
  type GameLevelInfo,
  normalizeGameId,
  TRACKED_GAME_IDS,
  type TrackedGameId,
  toCount,
} from './gameLevels'

export const GAME_PROGRESSION_KEY = 'solvane_game_progression_v1'
export const MAX_RECENT_GAME_RECORDS = 120

const GameRecordSchema = object({
  id: string(),
  gameId: picklist(TRACKED_GAME_IDS),
  createdAt: number(),
  score: number(),
  points: number(),
  durationSec: number(),
  result: picklist(['win', 'loss', 'draw', 'completed', 'terminated']),
  difficulty: optional(string()),
})
export type GameRecord = InferOutput<typeof GameRecordSchema>

const GameTotalsSchema = object({
  totalGames: CountSchema,
  totalScore: CountSchema,
  totalPoints: CountSchema,
  totalDurationSec: CountSchema,
  /** Won or completed. */
  wins: CountSchema,
  /** Lost or terminated. */
  losses: CountSchema,
  draws: CountSchema,
  highScore: CountSchema,
})
type GameTotals = InferOutput<typeof GameTotalsSchema>
const NO_GAMES: GameTotals = {
  totalGames: 0,
  totalScore: 0,
  totalPoints: 0,
  totalDurationSec: 0,
  wins: 0,
  losses: 0,
  draws: 0,
  highScore: 0,
}

/** Only the sums are read from the store; the levels are computed from them. */
const StoredProgressionSchema = object({
  updatedAt: fallback(number(), () => Date.now()),
  totalPoints: CountSchema,
  perGame: fallback(record(string(), fallback(GameTotalsSchema, NO_GAMES)), {}),
  recentRecords: fallback(
    pipe(
      array(unknown()),
      transform((records) => records.filter((item) => is(GameRecordSchema, item))),
    ),
    [],
  ),
})
type ProgressionSums = InferOutput<typeof StoredProgressionSchema>

export type GameStats = GameTotals & {
  gameId: TrackedGameId
  level: number
  levelName: string
  levelProgress: number
}
export type GameProgression = {
  version: 1
  updatedAt: number
  userId: string
  totalPoints: number
  totalLevel: number
  totalLevelName: string
  totalLevelProgress: number
  perGame: Record<TrackedGameId, GameStats>
  /** Newest first. */
  recentRecords: GameRecord[]
}

function createGameStats(gameId: TrackedGameId, totals: GameTotals = NO_GAMES): GameStats {
  const { level, name, progress } = computeGameLevel(totals.totalPoints)
  return { ...totals, gameId, level, levelName: name, levelProgress: progress }
}

function createProgression(userId: string, { updatedAt, totalPoints, perGame, recentRecords }: ProgressionSums) {
  const { level, name, progress } = computeGameLevel(totalPoints)
  const stats = TRACKED_GAME_IDS.map((gameId) => [gameId, createGameStats(gameId, perGame[gameId])])
  return {
    version: 1,
    updatedAt,
    userId,
    totalPoints,
    totalLevel: level,
    totalLevelName: name,
    totalLevelProgress: progress,
    // Has a key for each tracked game, which the type of `fromEntries` doesn't show.
    perGame: Object.fromEntries(stats),
    recentRecords: recentRecords.slice(0, MAX_RECENT_GAME_RECORDS),
  } as GameProgression
}

export const createEmptyProgression = (userId: string): GameProgression =>
  createProgression(userId, { updatedAt: Date.now(), totalPoints: 0, perGame: {}, recentRecords: [] })

function createGameRecord(gameId: TrackedGameId, data: GameCompletedData): GameRecord {
  const createdAt = Date.now()
  return {
    id: `${createdAt}-${randomCharacters(7)}`,
    gameId,
    createdAt,
    score: toCount(data.score),
    points: computeGamePoints(data),
    durationSec: toCount(data.duration),
    result: classifyGameResult(data),
    difficulty: data.difficulty,
  }
}

const addGame = (totals: GameTotals, { score, points, durationSec, result }: GameRecord): GameTotals => ({
  totalGames: totals.totalGames + 1,
  totalScore: totals.totalScore + score,
  totalPoints: totals.totalPoints + points,
  totalDurationSec: totals.totalDurationSec + durationSec,
  wins: totals.wins + (result === 'win' || result === 'completed' ? 1 : 0),
  losses: totals.losses + (result === 'loss' || result === 'terminated' ? 1 : 0),
  draws: totals.draws + (result === 'draw' ? 1 : 0),
  highScore: Math.max(totals.highScore, score),
})

export class GameProgressionRecorder {
  private stored = new Map<string, StoredValue<GameProgression>>()
  private unsubscribe?: () => void

  init() {
    this.unsubscribe ??= gameEventBus.on(GAME_EVENTS.GAME_COMPLETED, ({ userId, data }) =>
      this.recordFromGameCompleted(userId, data),
    )
  }

  destroy() {
    this.unsubscribe?.()
    this.unsubscribe = undefined
  }

  keyOf(userId: string): string {
    return `${GAME_PROGRESSION_KEY}_${userId}`
  }

  /** Returns a user's progression as a stored value, for `useStored`. */
  snapshotOf(userId: string): StoredValue<GameProgression> {
    const cached = this.stored.get(userId)
    if (cached) return cached
    const schema = pipe(
      StoredProgressionSchema,
      transform((sums) => createProgression(userId, sums)),
    )
    const created = storedValue(this.keyOf(userId), schema, () => createEmptyProgression(userId))
    this.stored.set(userId, created)
    return created
  }

  getSnapshot(userId = DEFAULT_USER_ID): GameProgression {
    return this.snapshotOf(userId).read()
  }

  getLevelInfo(totalPoints: number): GameLevelInfo {
    return computeGameLevel(totalPoints)
  }

  saveSnapshot(snapshot: GameProgression): Promise<boolean> {
    return this.snapshotOf(snapshot.userId).write(snapshot)
  }

  recordFromGameCompleted(userId: string, data: GameCompletedData) {
    const gameId = normalizeGameId(data)
    if (!gameId) return
    const game = createGameRecord(gameId, data)
    void this.snapshotOf(userId).change(({ totalPoints, perGame, recentRecords }) =>
      createProgression(userId, {
        updatedAt: game.createdAt,
        totalPoints: totalPoints + game.points,
        perGame: { ...perGame, [gameId]: addGame(perGame[gameId], game) },
        recentRecords: [game, ...recentRecords],
      }),
    )
  }
}

export const gameProgression = new GameProgressionRecorder()
