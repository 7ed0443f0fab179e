/** Computes the points for a finished game, and the level for a total of points. */

import { fallback, pipe, transform, unknown } from 'valibot'
import { clamp } from '@/utils/numbers'
import type { GameCompletedData, GameResult } from './eventBus'

export const TRACKED_GAME_IDS = [
  'xiangqi',
  'gomoku',
  'sudoku',
  'snake',
  'game2048',
  'aircraft_battle',
  'cyber_cricket',
] as const
export type TrackedGameId = (typeof TRACKED_GAME_IDS)[number]

/** One title for every four levels; the last is also for all higher ones. */
export const GAME_LEVEL_NAMES = ['新手', '进阶', '熟练', '专家', '大师', '宗师', '传奇'] as const
const LEVELS_PER_NAME = 4

/** A user's level with the points that they have earned, in one game or in all games together. */
export type PlayerLevel = { level: number; levelName: string; totalPoints: number }
export const FIRST_PLAYER_LEVEL: PlayerLevel = { level: 1, levelName: GAME_LEVEL_NAMES[0], totalPoints: 0 }

/** The level that a total of points belongs to. */
export type GameLevelInfo = {
  level: number
  name: string
  /** Progress towards the next level, from 0 to 1. */
  progress: number
}

const GAME_ID_ALIASES: Readonly<Record<string, TrackedGameId>> = { chess_arena: 'xiangqi', chess: 'xiangqi' }

const POINTS_PER_GAME = 20
const POINTS_PER_WIN = 30
const POINTS_PER_DRAW = 10
const DIFFICULTY_POINTS: Readonly<Record<string, number>> = { hard: 35, medium: 15, normal: 15 }
/** A game earns a point for this much score, and another for this many seconds. */
const SCORE_PER_POINT = 45
const SECONDS_PER_POINT = 15
const MAX_SCORE_POINTS = 220
const MAX_TIME_POINTS = 80

export function normalizeGameId({ gameId, gameType }: GameCompletedData): TrackedGameId | undefined {
  const id = (gameId ?? gameType ?? '').trim()
  return TRACKED_GAME_IDS.find((tracked) => tracked === id) ?? GAME_ID_ALIASES[id]
}

/** Rounds a value down to a whole number. Negative and invalid values become 0. */
export function toCount(value: unknown): number {
  const count = Math.floor(Number(value))
  return Number.isFinite(count) ? Math.max(0, count) : 0
}

/** `toCount` for stored records. */
export const CountSchema = fallback(pipe(unknown(), transform(toCount)), 0)

/** A game without a result that was not won counts as lost. */
export function classifyGameResult({ result, isWin }: GameCompletedData): GameResult {
  if (result === 'draw' || result === 'terminated') return result
  if (result === 'win' || isWin) return 'win'
  return result === 'completed' ? 'completed' : 'loss'
}

export function computeGamePoints({ score, duration, result, isWin, difficulty }: GameCompletedData): number {
  const scorePoints = Math.min(MAX_SCORE_POINTS, Math.floor(toCount(score) / SCORE_PER_POINT))
  const timePoints = Math.min(MAX_TIME_POINTS, Math.floor(toCount(duration) / SECONDS_PER_POINT))
  const drawPoints = result === 'draw' ? POINTS_PER_DRAW : 0
  // Unlike in `classifyGameResult`, `isWin` always counts as a win.
  const resultPoints = isWin || result === 'win' ? POINTS_PER_WIN : drawPoints
  const difficultyPoints = DIFFICULTY_POINTS[difficulty?.toLowerCase() ?? ''] ?? 0
  return POINTS_PER_GAME + scorePoints + timePoints + resultPoints + difficultyPoints
}

/** The total points at which a level starts. Level 1 takes 120 points, and each next level 60 more. */
const levelStart = (level: number) => 30 * (level - 1) * (level + 2)

export function computeGameLevel(totalPoints: number): GameLevelInfo {
  const points = toCount(totalPoints)
  // The inverse of `levelStart`.
  const level = Math.floor((Math.sqrt(9 + points / 7.5) - 1) / 2)
  const start = levelStart(level)
  return {
    level,
    name: GAME_LEVEL_NAMES[Math.floor((level - 1) / LEVELS_PER_NAME)] ?? GAME_LEVEL_NAMES.at(-1)!,
    progress: clamp((points - start) / (levelStart(level + 1) - start), 0, 1),
  }
}
