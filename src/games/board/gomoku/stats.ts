/** The user's gomoku statistics: wins, streaks, a title and eight achievements that only gomoku has. */

import { boolean, fallback, number, object, optional, pipe, record, string, transform } from 'valibot'
import { storedValue } from '@/platform/storedValue'
import { CountSchema } from '@/services/games/gameLevels'
import type { GomokuDifficulty } from './rules'

export const GOMOKU_DIFFICULTIES = [
  { id: 'easy', name: '初级', scoreMultiplier: 1 },
  { id: 'medium', name: '中级', scoreMultiplier: 2 },
  { id: 'hard', name: '高级', scoreMultiplier: 3 },
] as const satisfies readonly { id: GomokuDifficulty; name: string; scoreMultiplier: number }[]

export const findGomokuDifficulty = (difficulty: GomokuDifficulty) =>
  GOMOKU_DIFFICULTIES.find(({ id }) => id === difficulty)!

const GOMOKU_LEVELS = [
  ['新手', 0],
  ['入门', 100],
  ['熟手', 500],
  ['高手', 1000],
  ['大师', 2000],
  ['宗师', 5000],
] as const

export const getGomokuLevel = (totalScore: number) => GOMOKU_LEVELS.findLast(([, from]) => totalScore >= from)![0]

/** The data of a finished game for the statistics. */
export type GomokuOutcome = {
  result: 'win' | 'loss' | 'draw'
  difficulty: GomokuDifficulty
  /** Whole seconds. */
  gameTime: number
  moveCount: number
  hasUndone: boolean
}

type GomokuAchievement = {
  id: string
  name: string
  description: string
  icon: string
  /** Called after a win, with the updated statistics. */
  isReached: (stats: GomokuStats, win: GomokuOutcome) => boolean
}

export const GOMOKU_ACHIEVEMENTS: readonly GomokuAchievement[] = [
  {
    id: 'first_win',
    name: '初露锋芒',
    description: '首次赢得五子棋游戏',
    icon: '🏆',
    isReached: ({ wins }) => wins === 1,
  },
  {
    id: 'three_streak',
    name: '三连胜',
    description: '连续赢得3场游戏',
    icon: '🔥',
    isReached: ({ currentStreak }) => currentStreak >= 3,
  },
  {
    id: 'five_streak',
    name: '五连胜',
    description: '连续赢得5场游戏',
    icon: '⚡',
    isReached: ({ currentStreak }) => currentStreak >= 5,
  },
  {
    id: 'ten_streak',
    name: '十连胜',
    description: '连续赢得10场游戏',
    icon: '🌟',
    isReached: ({ currentStreak }) => currentStreak >= 10,
  },
  {
    id: 'beat_hard',
    name: '挑战高难度',
    description: '击败高级AI',
    icon: '💪',
    isReached: (_, { difficulty }) => difficulty === 'hard',
  },
  {
    id: 'quick_win',
    name: '速战速决',
    description: '在20步内获胜',
    icon: '⚡',
    isReached: (_, { moveCount }) => moveCount <= 20,
  },
  {
    id: 'perfect_win',
    name: '完美胜利',
    description: '无失误获胜',
    icon: '✨',
    isReached: (_, { hasUndone }) => !hasUndone,
  },
  {
    id: 'long_game',
    name: '持久战',
    description: '游戏时长超过10分钟',
    icon: '⏰',
    isReached: (_, { gameTime }) => gameTime >= 600,
  },
]

type AchievementState = { unlocked: boolean; unlockDate?: number }
export type GomokuStats = {
  totalGames: number
  wins: number
  losses: number
  totalScore: number
  /** Wins since the last loss. */
  currentStreak: number
  bestStreak: number
  achievements: Readonly<Record<string, AchievementState>>
}

const LOCKED: AchievementState = { unlocked: false }
/** Adds the achievements that a saved record lacks, and drops unknown ones. */
const addMissingAchievements = (saved: Record<string, AchievementState>) =>
  Object.fromEntries(GOMOKU_ACHIEVEMENTS.map(({ id }) => [id, saved[id] ?? LOCKED]))

const AchievementSchema = object({ unlocked: boolean(), unlockDate: fallback(optional(number()), undefined) })
const GomokuStatsSchema = object({
  totalGames: CountSchema,
  wins: CountSchema,
  losses: CountSchema,
  totalScore: CountSchema,
  currentStreak: CountSchema,
  bestStreak: CountSchema,
  achievements: pipe(
    fallback(record(string(), fallback(AchievementSchema, LOCKED)), {}),
    transform(addMissingAchievements),
  ),
})

export const gomokuStats = storedValue<GomokuStats>('solvane_gomoku_stats_v1', GomokuStatsSchema, () => ({
  totalGames: 0,
  wins: 0,
  losses: 0,
  totalScore: 0,
  currentStreak: 0,
  bestStreak: 0,
  achievements: addMissingAchievements({}),
}))

const WIN_POINTS = 10
/** A win that takes longer, or needs more stones, gets no extra points for it. */
const FAST_WIN_SECONDS = 300
const SHORT_WIN_MOVES = 50
const SECONDS_PER_POINT = 10
const MOVES_PER_POINT = 5

/** Only a win scores: for its difficulty, its speed and few moves. */
export function scoreGomokuGame({ result, difficulty, gameTime, moveCount }: GomokuOutcome): number {
  if (result !== 'win') return 0
  const { scoreMultiplier } = findGomokuDifficulty(difficulty)
  const speedPoints = Math.max(0, FAST_WIN_SECONDS - gameTime) / SECONDS_PER_POINT
  const brevityPoints = Math.max(0, SHORT_WIN_MOVES - moveCount) / MOVES_PER_POINT
  return Math.floor(WIN_POINTS * scoreMultiplier + speedPoints + brevityPoints)
}

export function addGomokuGame(stats: GomokuStats, game: GomokuOutcome, now = Date.now()): GomokuStats {
  const totalGames = stats.totalGames + 1
  if (game.result === 'draw') return { ...stats, totalGames }
  if (game.result === 'loss') return { ...stats, totalGames, losses: stats.losses + 1, currentStreak: 0 }
  const currentStreak = stats.currentStreak + 1
  const won = {
    ...stats,
    totalGames,
    wins: stats.wins + 1,
    totalScore: stats.totalScore + scoreGomokuGame(game),
    currentStreak,
    bestStreak: Math.max(stats.bestStreak, currentStreak),
  }
  return { ...won, achievements: { ...stats.achievements, ...checkGomokuAchievements(won, game, now) } }
}

/** The achievements that a win unlocks. */
function checkGomokuAchievements(stats: GomokuStats, win: GomokuOutcome, now: number) {
  const reached = GOMOKU_ACHIEVEMENTS.filter(
    ({ id, isReached }) => !stats.achievements[id]?.unlocked && isReached(stats, win),
  )
  return Object.fromEntries(reached.map(({ id }) => [id, { unlocked: true, unlockDate: now }]))
}
