/** Statistics of the finished games, for the hub and its pages. */

import { achievementManager } from '@/services/games/achievementManager'
import { DEFAULT_USER_ID } from '@/services/games/eventBus'
import { TRACKED_GAME_IDS } from '@/services/games/gameLevels'
import { type GameProgression, gameProgression } from '@/services/games/gameProgression'
import {
  favoriteGames,
  type GameTimeTotals,
  type GomokuRecord,
  gameTime,
  gomokuRecords,
  RECORD_LIMITS,
  type SudokuRecord,
  sudokuRecords,
  type XiangqiMatchRecord,
  xiangqiMatches,
} from '@/services/games/gameRecords'
import { formatPlayTime } from '@/services/games/playTime'
import { useStored } from '@/ui/hooks/useStored'
import { sum } from '@/utils/numbers'
import { getXiangqiDuration, isXiangqiWin } from '../xiangqiRecords'

export const RECORDED_GAMES = [
  { id: 'xiangqi', title: '象棋对战' },
  { id: 'gomoku', title: '五子棋对战' },
  { id: 'sudoku', title: '数独挑战' },
] as const
export type RecordedGameId = (typeof RECORDED_GAMES)[number]['id']

export type GameRecords = {
  xiangqi: readonly XiangqiMatchRecord[]
  gomoku: readonly GomokuRecord[]
  /** Each of them is a solved puzzle. */
  sudoku: readonly SudokuRecord[]
}
type GameFigures = { total: number; won: number; winRate: number; timeMs: number }

/** The other games that count towards the total play time. */
const ARCADE_GAMES = TRACKED_GAME_IDS.filter((id) => RECORDED_GAMES.every((game) => game.id !== id))

const toPercent = (won: number, total: number) => (total > 0 ? Math.round((won / total) * 100) : 0)

export function computeGamesHubStats(
  records: GameRecords,
  totalsMs: GameTimeTotals['totalsMs'],
  progress?: GameProgression['perGame'],
) {
  const { xiangqi, gomoku, sudoku } = records
  /** A full list has dropped its oldest games, which the progression still counts. */
  const countGames = (id: RecordedGameId, won: number, total: number) => {
    const allTime = progress?.[id]
    const hasOlderGames = allTime && total >= RECORD_LIMITS[id] && allTime.totalGames > total
    return hasOlderGames ? { total: allTime.totalGames, won: allTime.wins } : { total, won }
  }
  /** There is one duration for each record. Without a stored total, the play time is their sum. */
  const computeFigures = (id: RecordedGameId, wonRecords: number, durations: number[]): GameFigures => {
    const { total, won } = countGames(id, wonRecords, durations.length)
    return { total, won, winRate: toPercent(won, total), timeMs: totalsMs[id] || sum(durations) }
  }
  const perGame: Record<RecordedGameId, GameFigures> = {
    xiangqi: computeFigures('xiangqi', xiangqi.filter(isXiangqiWin).length, xiangqi.map(getXiangqiDuration)),
    gomoku: computeFigures(
      'gomoku',
      gomoku.filter(({ result }) => result === 'win').length,
      gomoku.map(({ durationSec = 0 }) => durationSec * 1000),
    ),
    sudoku: computeFigures(
      'sudoku',
      sudoku.length,
      sudoku.map(({ timeSeconds = 0 }) => timeSeconds * 1000),
    ),
  }
  const figures = Object.values(perGame)
  const totalPlayed = sum(figures.map(({ total }) => total))
  const most = Math.max(...figures.map(({ total }) => total))
  const mostPlayed = most > 0 ? RECORDED_GAMES.find(({ id }) => perGame[id].total === most) : undefined
  const timeMs = sum([...figures.map((game) => game.timeMs), ...ARCADE_GAMES.map((id) => totalsMs[id] ?? 0)])
  return {
    overview: {
      totalPlayed,
      winRate: toPercent(sum(figures.map(({ won }) => won)), totalPlayed),
      totalTimeText: formatPlayTime(timeMs),
      /** The most played game. The user's starred ones are in `favoriteGames`. */
      favoriteGame: mostPlayed?.title ?? '暂无记录',
    },
    perGame,
    records,
  }
}

/** The current statistics; re-renders when they change. */
export function useGamesHubStats() {
  const xiangqi = useStored(xiangqiMatches)
  const gomoku = useStored(gomokuRecords)
  const sudoku = useStored(sudokuRecords)
  const { totalsMs } = useStored(gameTime)
  const { perGame } = useStored(gameProgression.snapshotOf(DEFAULT_USER_ID))
  return computeGamesHubStats({ xiangqi, gomoku, sudoku }, totalsMs, perGame)
}

export const useFavoriteGames = () => useStored(favoriteGames)

const achievements = {
  read: () => achievementManager.getUserData(DEFAULT_USER_ID),
  subscribe: achievementManager.subscribe,
}
export const useAchievements = () => useStored(achievements)
